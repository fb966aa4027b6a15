/*
 * Builds the world from the state file and the content folder. The store comes first, because the
 * masters, the secret and the neighbours are all set up with it.
 */
#include "server/world/World.h"

#include <sstream>

#include "server/world/Files.h"
#include "server/world/Secrets.h"

namespace {

// Makes the secret on the first start and stores it, so that data signed before a restart is still
// recognised after it.
std::string secretOf(Store& store) {
  if (store.setting("secret").empty()) store.setSetting("secret", randomText(32));
  return store.setting("secret");
}

std::string versionOfAssets(const std::filesystem::path& data) {
  const auto list = data / "assets/Android/assets.crc";
  if (!std::filesystem::exists(list)) return "0";
  std::istringstream lines(readFile(list));
  // The name ends at the tab and the value at the line's end.
  for (std::string name, value; std::getline(lines, name, '\t') && std::getline(lines, value);)
    if (name == "AssetBundleVersion") return value;
  return "0";
}

Table tableOf(const World::Settings& settings, const std::string& name) {
  return Table(name, readFile(settings.data / "server/tables" / (name + ".tsv")));
}

}  // namespace

// Members are built in the order of their declaration in World.h, whatever the order here. Keep
// store and clock declared before masters and neighbours, which use both.
World::World(const Settings& settings)
    : store(settings.state),
      clock(settings.clock),
      dice(settings.seed),
      masters(store, clock, settings.data / "server/masters"),
      growth(masters),
      newcomer(tableOf(settings, "newcomer")),
      drops(tableOf(settings, "drops")),
      itemSets(tableOf(settings, "item_sets")),
      portalFunctions(tableOf(settings, "portal_functions")),
      gazetteer(tableOf(settings, "portal_names"), tableOf(settings, "prefectures")),
      gachaBoxes(tableOf(settings, "gacha_box")),
      gachaRates(tableOf(settings, "gacha_rates")),
      secret(secretOf(store)),
      assetVersion(versionOfAssets(settings.data)),
      neighbours(settleNeighbours(store, tableOf(settings, "neighbours"), clock.now())) {}
