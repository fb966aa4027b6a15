#pragma once
#include <functional>
#include <string>

#include "engine/draw/Drawable.h"
#include "game/base/Engine.h"

namespace Orvane {

class EffLogUI;

// Creates the game's visual effects. An effect calls back exactly once, on a later frame, also when its
// template is missing (then with null). It does not call back when its parent is destroyed first: a caller
// that locks something until then has to unlock it in `destroyed`.
class EffectManager {
 public:
  enum EFFECT {
    LEVELUP,
    CLOWD,
    SIMPLETEXT,
    BATTLE_ATTACK_SCORE,
    BATTLE_ATTACK_CRITICAL,
    BATTLE_ATTACK_ASSIST,
    BATTLE_DAMAGE_HIT,
    BOSS_EMERGE,
    BOSS_CLEAR,
    BOSS_MISS,
    GET,
    EMERGE,
    VANISH,
    BATTLE_START,
    BATTLE_WIN,
    BATTLE_LOSE,
    BATTLE_CHANGE,
    TAP,
  };
  using onActionComplate = std::function<void()>;
  using OnActionOnComplete = std::function<void(Object* effect)>;
  using OnActionUIOnComplete = std::function<void(EffLogUI* banner)>;

  static EffectManager& getInstance();

  // For LEVELUP (no callback), SIMPLETEXT, and on an actor view's object EMERGE and VANISH. VANISH stays
  // until the caller destroys the returned object.
  Object* setEffect(EFFECT effectNo, Object& parent, onActionComplate callback = {},
                    const std::string& message = {});
  // For BATTLE_START.
  void SetEffect(EFFECT effectNo, Object& parent, OnActionOnComplete callback = {});
  // For the banners BOSS_CLEAR, BOSS_MISS, GET and BATTLE_WIN, which fade out, and BATTLE_LOSE, which stays
  // and is returned.
  EffLogUI* SetEffectTextUI(EFFECT effectNo, Object& parent, OnActionUIOnComplete callback = {});
  // `function` gets the effect at once, to set it up.
  Object* CreateSkillEffect(const std::string& skillEffectResouceName, Object& parent, Vec2 world,
                            float angle, float scale, const OnActionOnComplete& function = {});
  // The ripple under a finger.
  void setEffectTap(Object& parent, Vec2 world, const std::string& sortingLayerName, int order);
  // Clouds that drift over the scene; there is one such layer at most.
  void setClowd(float posX, float posY);
};

// Creates an effect from a built-in template, below the parent. When the template is missing, it returns
// null, and `instead` runs on the next frame.
Object* createEffect(const std::string& path, Object* parent, std::function<void()> instead = {});
// Gives all parts of an effect the same place in the draw order.
void setEffectSorting(Object& effect, Sorting sorting);

}  // namespace Orvane
