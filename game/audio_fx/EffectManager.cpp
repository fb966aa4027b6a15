/*
 * Turns an effect number or a template name into an object in the scene. createEffect loads the
 * template and either instantiates it or schedules a fallback; the effect's own component then
 * animates it and calls back. Banners take their template and timing from a table, while skill
 * effects, taps and clouds are placed at the caller's coordinates. The manager itself keeps no
 * state between calls.
 */
#include "game/audio_fx/EffectManager.h"

#include "game/audio_fx/ActorEffects.h"
#include "game/audio_fx/ScreenEffects.h"
#include "game/core/LoadManager.h"

namespace Orvane {
namespace {

struct Banner {
  EffectManager::EFFECT kind;
  const char* name;
  float growSeconds;  // 0: it neither grows nor fades
};
// SetEffectTextUI searches this table by kind; a kind that is not listed gives null and no banner.
constexpr Banner banners[] = {
    {EffectManager::BOSS_CLEAR, "Effect_ txt_pboss_clear", 5.5f},
    {EffectManager::BOSS_MISS, "eff_ txt_pboss_miss", 5.5f},
    {EffectManager::GET, "eff_ txt_get", 9.5f},
    {EffectManager::BATTLE_WIN, "eff_ txt_win", 5.5f},
    {EffectManager::BATTLE_LOSE, "Effect_ txt_loss", 0},
};

}  // namespace

Object* createEffect(const std::string& path, Object* parent, std::function<void()> instead) {
  if (const Template prefab = LoadManager::load(path)) return &prefab.instantiate(parent);
  // The fallback waits on the parent, so with a null parent `instead` is dropped.
  if (instead && parent) after(*parent, 0, std::move(instead));
  return nullptr;
}

void setEffectSorting(Object& effect, Sorting sorting) {
  for (Drawable* drawable : effect.allInChildren<Drawable>(true)) drawable->ownSorting = sorting;
}

EffectManager& EffectManager::getInstance() {
  static EffectManager manager;
  return manager;
}

Object* EffectManager::setEffect(EFFECT effectNo, Object& parent, onActionComplate callback,
                                 const std::string& message) {
  switch (effectNo) {
    case LEVELUP:
      return createEffect("prefabs/Effect/eff_levelup", &parent);
    case SIMPLETEXT: {
      // Both calls get the callback, but just one uses it: createEffect when the template is
      // missing, initEffect when it exists.
      Object* effect = createEffect("prefabs/Effect/eff_text", &parent, callback);
      if (effect) effect->get<EffText>().initEffect(message, std::move(callback));
      return effect;
    }
    case EMERGE:
      EffEmerge::Create(parent, std::move(callback));
      return nullptr;
    case VANISH:
      return EffVanish::Create(parent, std::move(callback));
    default:
      return nullptr;
  }
}

void EffectManager::SetEffect(EFFECT effectNo, Object& parent, OnActionOnComplete callback) {
  if (effectNo == BATTLE_START) EffTwirlFade::Create(parent, std::move(callback));
}

EffLogUI* EffectManager::SetEffectTextUI(EFFECT effectNo, Object& parent, OnActionUIOnComplete callback) {
  const auto* kind = std::ranges::find(banners, effectNo, &Banner::kind);
  if (kind == std::end(banners)) return nullptr;
  EffLogUI* banner = EffLogUI::CreateLogUI(parent, kind->name, std::move(callback));
  if (!banner || kind->growSeconds == 0) return banner;
  // The fade calls Finish after 3 seconds. The growth takes 5.5 or 9.5 seconds, so it is still
  // running when the banner ends.
  banner->LogAlphaAnimation(3, true);
  banner->LogScaleAnimation(1.5f, kind->growSeconds, false);
  return nullptr;
}

Object* EffectManager::CreateSkillEffect(const std::string& skillEffectResouceName, Object& parent,
                                         Vec2 world, float angle, float scale,
                                         const OnActionOnComplete& function) {
  Object* effect = createEffect("Prefabs/Effect/Skill/" + skillEffectResouceName, nullptr);
  if (effect) {
    effect->setParent(&parent, true);
    effect->setAngle(angle);
    effect->setWorldPosition(world);
    // Multiplies the scale that the effect already has: 2 and a `scale` of 0.5 give 1.
    effect->setScale(effect->scale() * scale);
    effect->name = skillEffectResouceName;
  }
  // Runs before this method returns, and with null when the template is missing, so `function` has
  // to check its argument.
  if (function) function(effect);
  return effect;
}

void EffectManager::setEffectTap(Object& parent, Vec2 world, const std::string& sortingLayerName, int order) {
  Object* effect = createEffect("Prefabs/Effect/ef_tap", &parent);
  if (!effect) return;
  effect->setWorldPosition(world);
  setEffectSorting(*effect, {sortingLayerName, order});
}

void EffectManager::setClowd(float posX, float posY) {
  if (world().find("Clowd")) return;
  Object* clouds = createEffect("prefabs/Effect/Clowd", nullptr);
  if (!clouds) return;
  // The check at the top finds the layer by this name, so a second call leaves the first layer
  // where it is.
  clouds->name = "Clowd";
  clouds->setLocalPosition({posX, posY});
}

}  // namespace Orvane
