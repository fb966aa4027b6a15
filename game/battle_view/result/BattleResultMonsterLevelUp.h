#pragma once
#include "game/base/Engine.h"

namespace Orvane {

// The badge above a member that gains a level. It plays once and removes itself.
class BattleResultMonsterLevelUp : public Component {
 public:
  // The curve between two keys. The powers bend it, `easing` lets it overshoot its goal.
  struct AnimeLeap {
    float pow0 = 1, pow1 = 1, easing = 0;
    float Tick(float t) const;  // from 0 to 1
    float Calc(float t, float start, float end) const { return (end - start) * Tick(t) + start; }
  };
  struct AnimeKey {
    float time = 0, scale = 0, alpha = 0;  // `time` is how long the step to the next key takes
    AnimeLeap scaleLeap, alphaLeap;
  };

  static void Create(Object& parent, const char* sortingLayerName, int orderInLayer);

  // A second way to show the badge: it pops up, stays until `bPause` is set to false, and fades out.
  static BattleResultMonsterLevelUp* Create(Object& parent, float scale);
  Step<> UpdateLabel();
  bool bPause = false;
};

}  // namespace Orvane
