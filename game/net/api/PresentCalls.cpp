/*
 * Turns replies about presents into records. Both read() methods go through getPresentList, which
 * parses the whole array and then completes each present from the master tables. One present
 * without an item therefore fails the entire read instead of being skipped.
 */
#include "game/net/api/PresentCalls.h"

#include "game/data/GameData.h"

namespace Orvane::Net::Api {

std::vector<PresentData> PresentDataUtil::getPresentList(const Json& data, std::string_view key) {
  auto presents = engine::fromJson<std::vector<PresentData>>(data[key]);
  const MasterGameInfo& master = gameData().master;
  for (PresentData& present : presents) {
    std::shared_ptr<const ItemInfo>& item = present.item.itemInfo;
    if (!item) throw engine::JsonError("a present without an item");
    if (item->itemCategory != ITEMTYPE::MONSTER) {
      if (const ItemInfo* known = master.getItemInfo(item->itemID)) item = shareRecord(known);
    } else if (const MonsterInfo* monster = master.getMonsterInfo(item->itemID)) {
      // The record is const and may be shared, so the name goes into a copy that then takes its
      // place.
      ItemInfo named = *item;
      named.m_itemName = named.itemNamePrintable = monster->name;
      item = std::make_shared<ItemInfo>(std::move(named));
    }
  }
  return presents;
}

void PresentListResponse::read(const Json& data) {
  // These three may be missing from the reply; a missing one keeps its value, 0 in a new response.
  for (const auto& [key, number] :
       {std::pair{"total_presents", &total_presents}, {"page", &page}, {"count_in_page", &count_in_page}})
    if (const Json* sent = data.find(key)) *number = static_cast<int>(sent->whole());
  presents = PresentDataUtil::getPresentList(data, "presents");
}

void ReceivePresentResponse::read(const Json& data) {
  received_counts = static_cast<int>(data["received_counts"].whole());
  failed_counts = static_cast<int>(data["failed_counts"].whole());
  if (const Json* sent = data.find("expired_counts")) expired_counts = static_cast<int>(sent->whole());
  received_presents = PresentDataUtil::getPresentList(data, "received_presents");
  // Fills just the members listed in FIELDS, which is why the counts and presents are read
  // separately above.
  engine::fromJson(data, *this);
}

}  // namespace Orvane::Net::Api
