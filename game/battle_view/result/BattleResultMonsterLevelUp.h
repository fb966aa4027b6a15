#pragma once
#include "game/base/Engine.h"

namespace Orvane {

// The badge over a member that gains a level. It plays once and goes by itself.
class BattleResultMonsterLevelUp : public Component {
 public:
  // How a value gets from one key to the next: bent by its powers, and past its goal and back with an easing.
  struct AnimeLeap {
    float pow0 = 1, pow1 = 1, easing = 0;
    float Tick(float t) const;  // from 0 to 1
    float Calc(float t, float start, float end) const { return (end - start) * Tick(t) + start; }
  };
  struct AnimeKey {
    float time = 0, scale = 0, alpha = 0;  // what it begins with, and how long it takes to the next
    AnimeLeap scaleLeap, alphaLeap;
  };

  static void Create(Object& parent, const char* sortingLayerName, int orderInLayer);

  // Another way to show it, which the game does not use at present: it pops up, stays until somebody ends the
  // pause, and fades.
  static BattleResultMonsterLevelUp* Create(Object& parent, float scale);
  Step<> UpdateLabel();
  bool bPause = false;
};

}  // namespace Orvane
