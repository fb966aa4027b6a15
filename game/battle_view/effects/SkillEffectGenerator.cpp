/*
 * Plays particle effects on an enemy or a deck icon and reports through callbacks when they are
 * over. The setEffect functions settle parent, drawing order and scale, then start the coroutine
 * show, which waits out the delay, gets the template from effect and plays one copy. loadEffect
 * and createEffect start load and make, which go through effect as well. So prefabs_ is filled in
 * a single place, and requests for the same asset share one load.
 */
#include "game/battle_view/effects/SkillEffectGenerator.h"

#include "engine/particles/Particles.h"
#include "game/battle_view/effects/BattleOrderLayer.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"

namespace Orvane {

COMPONENT(SkillEffectGenerator)

namespace {

// Effects are drawn for an enemy's size; a member's icon is half of that.
constexpr float memberScale = 0.5f;
Sorting overEnemy() { return {"Battle", BattleOrderLayer::SkillEffect_Enemy}; }
Sorting overMember() { return {"Battle", BattleOrderLayer::UserDeckSkillEffect}; }

// A negative slot, or one without a state of its own, falls back to the skill's first state, so
// slot -1 gives the effect of m_stateList[0].
int effectOf(const MasterActiveSkillInfo& skill, int slot) {
  const SkillSlots::SkillEffectState* state = slot < 0 ? nullptr : skill.getSkillEffectState(slot);
  return (state ? *state : skill.m_stateList[0]).m_skillEffectObjID;
}

}  // namespace

SkillEffectGenerator* SkillEffectGenerator::create(Object& parent) {
  const Template generator = LoadManager::load("Prefabs/Effect/SkillEffectGenerator");
  return generator ? &generator.instantiate<SkillEffectGenerator>(&parent) : nullptr;
}

void SkillEffectGenerator::setEffectToEnemy(Object& parent, int effectobjid, float delay,
                                            onCompleteCallback callback) {
  run(show({parent, overEnemy(), 1}, effectobjid, delay, std::move(callback)));
}

void SkillEffectGenerator::setEffectToDeck(Object& parent, int effectobjid, float delay,
                                           onCompleteCallback callback) {
  run(show({parent, overMember(), memberScale}, effectobjid, delay, std::move(callback)));
}

void SkillEffectGenerator::setEffectToEnemy(Object& enemy, const MasterActiveSkillInfo& skill, int slot,
                                            float delay, onCompleteCallback callback) {
  const Drawable* figure = enemy.find<Drawable>();
  // A figure without a sorting of its own leaves this empty, and the effect then keeps the sorting
  // of its template. Otherwise a figure at order 10 gets its effect at order 11.
  std::optional<Sorting> before = figure ? figure->ownSorting : std::nullopt;
  if (before) ++before->order;
  run(show({enemy, before, 1}, effectOf(skill, slot), delay, std::move(callback)));
}

void SkillEffectGenerator::setEffectToDeck(Object& parent, const MasterActiveSkillInfo& skill, int slot,
                                           float delay, onCompleteCallback callback) {
  setEffectToDeck(parent, effectOf(skill, slot), delay, std::move(callback));
}

void SkillEffectGenerator::loadEffect(int skillID, onCompleteCallback callback) {
  std::vector<int> effects;
  // An unknown skill leaves the list empty, and the callback then runs without a load.
  if (const MasterActiveSkillInfo* skill = game().master.getActiveSkillInfo(skillID))
    for (int slot = 0; slot < SkillSlots::StateCount; ++slot)
      if (skill->isSkillEffect(slot)) effects.push_back(effectOf(*skill, slot));
  run(load(std::move(effects), std::move(callback)));
}

void SkillEffectGenerator::createEffect(const MasterActiveSkillInfo& skill, int slot, int deckIndex,
                                        onCreateCallback callback) {
  run(make(effectOf(skill, slot), slot, deckIndex, std::move(callback)));
}

const std::optional<Template>* SkillEffectGenerator::getEffectCache(const std::string& assetName) const {
  const auto entry = prefabs_.find(assetName);
  return entry == prefabs_.end() ? nullptr : &entry->second;
}

bool SkillEffectGenerator::isEffectCache(const std::string& assetName) const {
  const auto* entry = getEffectCache(assetName);
  return entry && entry->has_value();
}

Template SkillEffectGenerator::getEffectCacheObject(const std::string& assetName) const {
  return isEffectCache(assetName) ? **getEffectCache(assetName) : Template();
}

Step<Template> SkillEffectGenerator::effect(int effectobjid) {
  const MasterEffectObjectInfo* record = game().master.getEffectObjectInfo(effectobjid);
  if (!record) co_return Template();
  // The entry is made before the load begins. A second request for the same asset finds it, starts
  // no load and waits below for the first one.
  const auto [entry, isNew] = prefabs_.try_emplace(record->assetName);
  // Later insertions into a std::map do not move its entries, so this pointer stays valid while
  // other effects are added.
  std::optional<Template>* cached = &entry->second;
  if (isNew)
    LoadManager::loadAsync(record->assetBundleName, record->assetName, "", AssetType::Prefab,
                           whileAlive([cached](LoadState& loaded) { *cached = loaded.m_prefab; }));
  // The load's callback stores m_prefab without testing it, so an empty template also ends this
  // wait.
  co_await until([cached] { return cached->has_value(); });
  co_return cached->value();
}

Step<> SkillEffectGenerator::show(Where where, int effectobjid, float delay, onCompleteCallback callback) {
  if (delay > 0) co_await seconds(delay);
  const Template prefab = co_await effect(effectobjid);
  // The parent may have been destroyed during the delay or the load. The effect is then left out,
  // but the callback still runs.
  if (prefab && where.parent) {
    const Ref<Object> shown = prefab.instantiate(where.parent.get());
    shown->setLocalPosition({});
    shown->setScale(where.scale);
    if (where.sorting)
      for (Drawable* part : shown->allInChildren<Drawable>(true)) part->ownSorting = where.sorting;
    const Ref<Particles> particles = shown->find<Particles>();
    if (particles) particles->play();
    // Particles of a hidden object never end, so a hidden effect counts as finished.
    co_await until([particles] { return !particles || !particles->active() || !particles->alive(); });
    // The effect may have gone during the wait, so the reference is tested again.
    if (shown) shown->destroy();
  }
  if (callback) callback();
}

Step<> SkillEffectGenerator::load(std::vector<int> effects, onCompleteCallback callback) {
  // One effect is loaded after the other, so the callback comes after the last.
  for (const int id : effects) co_await effect(id);
  if (callback) callback();
}

Step<> SkillEffectGenerator::make(int effectobjid, int slot, int deckIndex, onCreateCallback callback) {
  const Template prefab = co_await effect(effectobjid);
  Object* made = prefab ? &prefab.instantiate(&object()) : nullptr;
  if (made)
    for (Particles* particles : made->allInChildren<Particles>(true)) {
      // The flag keeps the particles from starting by themselves later; stop and clear deal with
      // those that already run.
      particles->playOnStart = false;
      particles->stop();
      particles->clear();
    }
  if (callback) callback(made, slot, deckIndex);
}

}  // namespace Orvane
