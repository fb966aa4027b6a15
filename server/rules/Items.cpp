#include "server/rules/Grants.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

Json loadItems(Call& call) { return {{"items", itemsOf(call.store, call.player)}}; }

// What an item does happens in the game: healing in a battle, a radar on the map. The server only knows that
// it is gone.
Json useItem(Call& call) {
  const std::string& item = call.parts.at(0);
  const auto kind = call.world.masters.table("item").findRow("itemID", item);
  const std::int64_t category = kind ? kind->number("itemCategory") : 0;
  if (!kind || category <= ItemCategory::diamonds ||
      !takeItem(call, category, item, call.number("use_num", 1, 99))) {
    throw Refusal(Code::itemNotOwned, "the player has not so many of it");
  }
  return {{"returns_int", Json::array()},
          {"returns_string", Json::array()},
          {"return_object", nullptr},
          {"item", itemOf(category, item, countOf(call, category, item))}};
}
