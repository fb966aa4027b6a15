#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t fullStamina = 100;

// Uses stamina food and returns the stamina before and after. Item 101 fills it completely, any other by
// half.
Json eat(Call& call, const std::string& food, std::int64_t portions) {
  const std::int64_t before = reachedOf(call, "stamina");
  const std::int64_t after = std::min(before + portions * fullStamina / (food == "101" ? 1 : 2), fullStamina);
  atLeast(call, "stamina", after);
  return Json::array({before, after});
}

}  // namespace

Json loadItems(Call& call) { return {{"items", itemsOf(call.store, call.player)}}; }

// Uses up an item. Its effect, such as healing in a battle or a radar on the map, happens in the game; the
// server only removes the item.
Json useItem(Call& call) {
  const std::string& item = call.parts.at(0);
  const auto kind = call.world.masters.table("item").findRow("itemID", item);
  const std::int64_t category = kind ? kind->number("itemCategory") : 0;
  const std::int64_t number = call.number("use_num", 1, 99);
  if (!kind || category <= ItemCategory::diamonds || category == ItemCategory::other ||
      !takeItem(call, {category, item}, number))
    throw Refusal(Code::itemNotOwned, "the player has not so many of it");
  return {{"returns_int", category == ItemCategory::stamina ? eat(call, item, number) : Json::array()},
          {"returns_string", Json::array()},
          {"return_object", nullptr},
          {"item", itemOf({category, item}, countOf(call, {category, item}))}};
}
