#include "game/battle_view/effects/SkillEffectGenerator.h"

#include "engine/particles/Particles.h"
#include "game/battle_view/effects/BattleOrderLayer.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"

namespace Orvane {

COMPONENT(SkillEffectGenerator)

SkillEffectGenerator* SkillEffectGenerator::create(Object& parent) {
  const Template generator = LoadManager::load("Prefabs/Effect/SkillEffectGenerator");
  return generator ? &generator.instantiate<SkillEffectGenerator>(&parent) : nullptr;
}

void SkillEffectGenerator::setEffectToEnemy(Object& parent, int effectobjid, onCompleteCallback callback) {
  run(show({parent, BattleOrderLayer::SkillEffect_Enemy, 1}, effectobjid, std::move(callback)));
}

// Effects are drawn for an enemy's size; a member's icon is half of that.
void SkillEffectGenerator::setEffectToDeck(Object& parent, int effectobjid, onCompleteCallback callback) {
  run(show({parent, BattleOrderLayer::UserDeckSkillEffect, 0.5f}, effectobjid, std::move(callback)));
}

Step<Template> SkillEffectGenerator::effect(int effectobjid) {
  const MasterEffectObjectInfo* record = game().master.getEffectObjectInfo(effectobjid);
  if (!record) co_return Template();
  const auto [entry, isNew] = m_dicEffectPrefab.try_emplace(record->assetName);
  std::optional<Template>* cached = &entry->second;
  if (isNew)
    LoadManager::loadAsync(record->assetBundleName, record->assetName, "", AssetType::Prefab,
                           whileAlive([cached](LoadState& loaded) { *cached = loaded.m_prefab; }));
  co_await until([cached] { return cached->has_value(); });
  co_return cached->value();
}

Step<> SkillEffectGenerator::show(Where where, int effectobjid, onCompleteCallback callback) {
  const Template prefab = co_await effect(effectobjid);
  if (prefab && where.parent) {
    const Ref<Object> shown = prefab.instantiate(where.parent.get());
    shown->setLocalPosition({});
    shown->setScale(where.scale);
    for (Drawable* part : shown->allInChildren<Drawable>(true)) part->setSorting("Battle", where.order);
    const Ref<Particles> particles = shown->find<Particles>();
    if (particles) particles->play();
    // Particles stand still once their place is hidden.
    co_await until([particles] { return !particles || !particles->active() || !particles->alive(); });
    if (shown) shown->destroy();
  }
  if (callback) callback();
}

}  // namespace Orvane
