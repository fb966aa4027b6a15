/*
 * Reads the rewards of a reply and completes them one by one through checkRewardItem. A list that
 * can't be read ends in a logged warning, not an exception, so the call that asked for it can
 * still succeed.
 */
#include "game/net/api/RewardData.h"

#include <spdlog/spdlog.h>

#include "game/data/GameData.h"

namespace Orvane::Net::Api {

std::vector<RewardData::RewardItem> RewardData::getRewardItemList(const OrvApiBase::BaseResponse& reply,
                                                                  std::string_view key) {
  std::vector<RewardItem> items;
  try {
    // The whole list is parsed before the loop starts, so one unreadable entry leaves the result
    // empty, not partly filled.
    for (RewardItem& item : reply.getResponseNotNull<std::vector<RewardItem>>(key))
      items.push_back(checkRewardItem(std::move(item)));
  } catch (const engine::JsonError& error) {
    spdlog::warn("rewards under {}: {}", key, error.what());
  }
  return items;
}

RewardData::RewardItem RewardData::checkRewardItem(RewardItem item) {
  // A reference into the item, so assigning to it below changes the reward that is returned.
  std::shared_ptr<const ItemInfo>& info = item.reward.itemInfo;
  if (!info) return item;
  const MasterGameInfo& master = gameData().master;
  if (info->itemCategory == ITEMTYPE::MONSTER) {
    if (const MonsterInfo* monster = master.getMonsterInfo(info->itemID)) {
      auto named = std::make_shared<ItemInfo>(*info);
      named->m_itemName = named->itemNamePrintable = monster->name;
      info = std::move(named);
    }
  } else if (const ItemInfo* known = master.getItemInfo(info->itemID)) {
    info = shareRecord(known);
  }
  return item;
}

}  // namespace Orvane::Net::Api
