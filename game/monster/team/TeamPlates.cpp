/*
 * Fills the slots of the team screen from one DeckInfo: TeamEditMemberPlates spreads it over the
 * plates with the pictures, TeamEditMemberParams over the values and their totals. Both look
 * members up with memberOf() and treat null as an empty slot. Pictures arrive later than the rest,
 * so each plate checks on arrival whether it still shows the same member.
 */
#include "game/monster/team/TeamPlates.h"

#include <fmt/format.h>

#include "engine/draw/Sheets.h"
#include "game/battle/BattleDamageManager.h"
#include "game/core/LoadManager.h"
#include "game/monster/team/TeamMembers.h"
#include "game/ui/icons/UITexutreSet.h"

using namespace Orvane;

COMPONENT(DeckMemberPlate)
COMPONENT(TeamEditMemberPlates)
COMPONENT(DeckMemberParam)
COMPONENT(TeamEditMemberParams)

void DeckMemberPlate::InitPlate(const MonsterInfo* info) {
  // Counted for an empty slot too, or a picture that is still loading for the previous member
  // could appear there.
  ++binding_;
  m_monsterThumbnail->destroyChildren();
  m_monsterPlate->setActive(info != nullptr);
  m_emptyPlate->setActive(!info);
  if (!info) return;
  // Keeps the number within the existing images: a rarity of 0 uses those of 1, one above the
  // maximum those of RARITY_MAX.
  const int rarity = std::clamp(info->rare, 1, UITexutreSet::RARITY_MAX);
  ground->sprite = sprite("Textures/UI/team:plate" + std::to_string(static_cast<int>(info->attribute) % 6));
  border->sprite = sprite("Textures/UI/team:rare" + std::to_string(rarity));
  element->sprite = game().GetTextureSet().GetElementIconImg(info->attribute);
  stars->sprite = game().GetTextureSet().GetRarityImg(rarity);
  stars->setNativeSize();

  const MonsterObjectInfo* art = game().master.getMonsterObject(info->objid);
  // Without an entry the plate keeps its frame, element and stars, just without a picture.
  if (!art) return;
  LoadManager::loadAsync(
      art->thumAssetBundleName, art->thumLAssetName(), art->thumSPathName(), AssetType::Prefab,
      whileAlive([this, binding = binding_](LoadState& state) {
        // If loading began with binding 1 and another team has since made it 2, the late picture
        // is dropped.
        if (binding != binding_ || !state.m_prefab) return;
        state.m_prefab.instantiate(m_monsterThumbnail.get()).setSize(m_monsterThumbnail->size());
      }));
}

void TeamEditMemberPlates::onTap(const OnTapPlateEvnent& callback) {
  for (int slot = 0; const Ref<DeckMemberPlate>& plate : m_plates)
    plate->m_plateButton->onClick.add([callback, tapped = slot++] { callback(tapped); });
}

void TeamEditMemberPlates::InitPlate(const DeckInfo& team) {
  // There must not be more plates than members, because at() throws beyond the last one.
  for (std::size_t slot = 0; slot < m_plates.size(); ++slot)
    m_plates[slot]->InitPlate(memberOf(team.member.at(slot)).get());
}

void DeckMemberParam::Set(const MonsterInfo& info) {
  m_paramLV->text = info.level >= info.levelMax ? "<color=#ffc000>MAX</color>" : std::to_string(info.level);
  m_paramHP->text = std::to_string(info.hp);
  m_paramATK->text = std::to_string(info.attack);
  m_paramDEF->text = std::to_string(info.defence);
  m_paramSPD->text = fmt::format("{:.2f}", info.speed);
}

void DeckMemberParam::Reset() {
  for (const Ref<Text>& value : {m_paramLV, m_paramHP, m_paramATK, m_paramDEF, m_paramSPD})
    value->text = "---";
}

void TeamEditMemberParams::SetMemberParam(const DeckInfo& team) {
  int life = 0;
  for (std::size_t slot = 0; slot < m_params.size(); ++slot) {
    // Resetting first leaves the dashes in an empty slot, which also adds nothing to the total.
    m_params[slot]->Reset();
    const auto monster = memberOf(team.member.at(slot));
    if (!monster) continue;
    // The bonuses go into a copy, so the monster in the box keeps its own values.
    const MonsterInfo values = withBonuses(*monster);
    m_params[slot]->Set(values);
    life += values.hp;
  }
  m_totalHP->text = std::to_string(life);
  m_tapDamage->text = std::to_string(BattleDamageManager::CalcTapDamage());
}
