#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t fullStamina = 100;

// The stamina before and after: the lunch fills it, anything else half of it.
Json eat(Call& call, const std::string& food, std::int64_t portions) {
  const std::int64_t before = reachedOf(call, "stamina");
  const std::int64_t after = std::min(before + portions * fullStamina / (food == "101" ? 1 : 2), fullStamina);
  atLeast(call, "stamina", after);
  return Json::array({before, after});
}

}  // namespace

Json loadItems(Call& call) { return {{"items", itemsOf(call.store, call.player)}}; }

// What an item does happens in the game: healing in a battle, a radar on the map. The server only knows that
// it is gone.
Json useItem(Call& call) {
  const std::string& item = call.parts.at(0);
  const auto kind = call.world.masters.table("item").findRow("itemID", item);
  const std::int64_t category = kind ? kind->number("itemCategory") : 0;
  const std::int64_t number = call.number("use_num", 1, 99);
  if (!kind || category <= ItemCategory::diamonds || category == ItemCategory::other ||
      !takeItem(call, category, item, number)) {
    throw Refusal(Code::itemNotOwned, "the player has not so many of it");
  }
  return {{"returns_int", category == ItemCategory::stamina ? eat(call, item, number) : Json::array()},
          {"returns_string", Json::array()},
          {"return_object", nullptr},
          {"item", itemOf(category, item, countOf(call, category, item))}};
}
