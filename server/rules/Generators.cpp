// The generators at portals, which exchange monster points for an item or a monster.
#include "server/rules/Grants.h"
#include "server/rules/Places.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

// Monster points for one run.
constexpr std::int64_t cost = 30;
// A bit to be tested with `&`, since `functions` can hold other flags beside it.
constexpr std::int64_t hasGenerator = 1;  // the flag of portals that have a generator

struct Product {
  Item item;
  std::int64_t count;
  // Relative to the other products and need not add up to 100: weights of 50 and 150 give chances
  // of 25% and 75%.
  double weight;
};

// The products of all generators and of those at portals with this theme. Refuses the call when the portal
// has no generator.
std::vector<Product> productsOf(Call& call, Code otherwise) {
  const Place portal = placeOf(call, call.idInPath());
  if (!(portal.functions & hasGenerator)) throw Refusal(otherwise, "this portal has no generator");
  std::vector<Product> products;
  for (const Table::Row& drop : call.world.drops) {
    const std::string& place = drop.text("place");
    // "generator" stands for every portal with a generator, "generator3" only for those with theme
    // 3.
    if (place != "generator" && place != "generator" + std::to_string(portal.theme)) continue;
    const std::string& id = drop.text("item");
    // The id is looked up among the species first; one that is neither a species nor an item
    // throws.
    const Item item =
        call.world.growth.isSpecies(id) ? Item{ItemCategory::monster, id} : itemWithId(call, id);
    products.push_back({item, drop.number("count"), drop.real("percent")});
  }
  return products;
}

}  // namespace

Json showGenerator(Call& call) {
  Json items = Json::array();
  for (const Product& product : productsOf(call, Code::generatorCheckNoPortal))
    items.push_back(itemOf(product.item, product.count));
  return {{"itemlist", items}, {"monp", monsterPointsOf(call)}, {"cost", cost}};
}

Json runGenerator(Call& call) {
  const auto products = productsOf(call, Code::generatorNoPortal);
  // Read before the points are taken, because the reply reports the amounts before and after.
  const std::int64_t points = monsterPointsOf(call);
  if (points < cost) throw Refusal(Code::generatorFewPoints, "too few monster points");
  call.store.run("UPDATE players SET monster_points = monster_points - ? WHERE id = ?", cost, call.player);

  std::vector<double> weights;
  for (const Product& product : products) weights.push_back(product.weight);
  // Without products the distribution yields 0 and `at` throws, instead of reading past the end.
  const Product& product =
      products.at(std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(call.world.dice));
  Json items = Json::array(), monsters = Json::array();
  if (product.item.category == ItemCategory::monster) {
    // A monster is given once, at level 1; `count` matters only for items.
    monsters.push_back(giveMonster(call, product.item.id));
  } else {
    giveItem(call, product.item, product.count);
    // Names the full amount, including what `giveItem` sent to the presents.
    items.push_back(itemOf(product.item, product.count));
  }
  return {{"get_items", items},
          {"get_monsters", monsters},
          {"monp_before", points},
          {"monp_after", points - cost},
          {"user_info", userInfoOf(call.store, call.player)},
          {"currency", currencyOf(call.store, call.player)},
          {"monsters", monstersOf(call.store, call.player)},
          {"books", bookOf(call.store, call.player)},
          {"items", itemsOf(call.store, call.player)}};
}
