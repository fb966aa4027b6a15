/*
 * Fills the bodies of two dialogs: the prize of a finished summon, and darkened samples of what
 * may come. Both build their icons with createPrizeIcon. A reply's first item goes before its
 * first monster, in the icon as well as in the text, so the two always show the same prize.
 */
#include "game/gacha/summon/MonPSummonResult.h"

#include "game/gacha/PrizeIcons.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/icons/RewardItemIcon.h"

using namespace Orvane;

COMPONENT(MonPSummonResult)
COMPONENT(LookReward)

bool MonPSummonResult::createIcon(Object& parent, const Response& data) {
  if (!data.get_items.empty()) {
    const ItemInfo& item = *data.get_items.front()->itemInfo;
    return createPrizeIcon(parent, item.itemCategory, item.itemID);
  }
  return !data.get_monsters.empty() &&
         createPrizeIcon(parent, ITEMTYPE::MONSTER, data.get_monsters.front().monster_type);
}

void MonPSummonResult::SetSummonResultData(const Response& data) {
  // Without an icon the texts stay untouched. Past this line a reply without items surely has a
  // monster, which the calls of front() below rely on.
  if (!createIcon(*m_IconParent, data)) return;
  const UserItem* item = data.get_items.empty() ? nullptr : data.get_items.front().get();
  const std::string prize = item ? item->itemInfo->itemName() + " ×" + std::to_string(item->value)
                                 : prizeName(ITEMTYPE::MONSTER, data.get_monsters.front().monster_type);
  m_detailText->text = "<color=#ffc000>" + prize + "</color>\nが召喚された！";
  m_presentText->setActive(!item && data.get_monsters.front().via_present);
}

void LookReward::showLookRewardSample(const std::vector<UserItemInfo::Stack>& sampleRewards) {
  std::size_t slot = 0;
  for (const auto& prize : sampleRewards) {
    if (slot == m_iconParents.size()) break;
    const ItemInfo& info = *prize->itemInfo;
    const Object* icon = createPrizeIcon(*m_iconParents[slot], info.itemCategory, info.itemID);
    // The slot moves on only after an icon was made, so a prize without one leaves no gap: if the
    // second of three fails, the others take slots 0 and 1.
    if (!icon) continue;
    if (auto* item = icon->find<RewardItemIcon>()) item->ChangeEnableColor(false, 0.25f);
    if (auto* monster = icon->find<CharacterBoxScript>())
      monster->SetBlackEffect(true, CharacterBoxScript::BOOK);
    // There has to be a text for each slot in use, as at() throws otherwise.
    m_rewardNames.at(slot++)->text = info.itemNamePrintable;
  }
  // Hides the whole frame of each unused slot, not just the icon's parent.
  for (; slot < m_iconParents.size(); ++slot) m_iconParents[slot]->parent()->setActive(false);
}
