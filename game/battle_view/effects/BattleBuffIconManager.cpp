/*
 * Reads the running skills in each frame and tells the icons whether their buff runs and whether
 * it is about to end. Init hands over the skills and notes the element of each occupied place;
 * until then frame does nothing. checkMember merges the party, member and element buffs of one
 * kind into one icon, while the tap icon is handled apart.
 */
#include "game/battle_view/effects/BattleBuffIconManager.h"

namespace Orvane {

COMPONENT(BattleBuffIconManager)

using BuffType = ActiveSkillManager::BuffType;

namespace {

// True for an empty list too, so callers pair it with a check that a buff runs.
bool allEnding(const ActiveSkillManager::List& buffs) {
  return std::ranges::all_of(buffs, [](const auto& buff) { return buff->_FlashingFlag; });
}

}  // namespace

void BattleBuffIconManager::Init(const ActiveSkillManager& skills, const DeckMonsters& members) {
  activeSkillManager_ = &skills;
  typeInfo_ = {};
  for (const auto& [place, member] : members) typeInfo_.at(place) = member->attribute();
}

void BattleBuffIconManager::SetDeckBuffIconParents(const std::vector<Ref<Object>>& iconPoints) {
  for (std::size_t place = 0; place < iconPoints.size(); ++place)
    m_armys.at(place)->setWorldPosition(iconPoints[place]->worldPosition() + Vec2{0, 62});
}

void BattleBuffIconManager::SetPlayerBuffIconParent(Object& parent) {
  m_tapBuffIcon->object().setWorldPosition(parent.worldPosition());
}

void BattleBuffIconManager::frame() {
  if (!activeSkillManager_) return;
  for (int place = 0; const auto& element : typeInfo_) {
    if (element)
      for (const BuffType type : {BuffType::Attack, BuffType::Deff, BuffType::Spd})
        checkMember(place, *element, type);
    ++place;
  }
  // A bonus of 0 together with a rate of 1 counts as no tap buff.
  const auto [bonus, rate] = activeSkillManager_->GetNowUsedTapBuff(1);
  m_tapBuffIcon->follow(bonus > 0 || rate > 1, allEnding(activeSkillManager_->tapBuffData));
}

void BattleBuffIconManager::checkMember(int place, ACTOR_ATTRIBUTE element, BuffType type) {
  const ActiveSkillManager& skills = *activeSkillManager_;
  const auto kind = static_cast<std::size_t>(type), slot = static_cast<std::size_t>(place);
  const ActiveSkillManager::Buffs& buffs = skills.buffs.at(kind);
  bool running = false, ending = true;
  // Sources without strength are skipped, so their lists cannot hold back the blink. A flashing
  // party buff beside a steady member buff leaves ending false.
  const auto count = [&](float strength, const ActiveSkillManager::List& list) {
    if (strength <= 0) return;
    running = true;
    ending = ending && allEnding(list);
  };
  count(skills.GetNowUsedPartyBuff(type), buffs.party);
  count(skills.GetNowUsedDeckMonsterBuff(place, type), buffs.deck.at(slot));
  count(skills.GetNowUsedAttributeBuff(element, type), buffs.attribute.at(static_cast<std::size_t>(element)));
  m_armys.at(slot)->children().at(kind)->get<BuffIconBase>().follow(running, ending);
}

}  // namespace Orvane
