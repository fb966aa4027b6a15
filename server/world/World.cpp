#include "server/world/World.h"

#include <sstream>

#include "server/world/Files.h"
#include "server/world/Secrets.h"

namespace {

std::string secretOf(Store& store) {
  if (store.setting("secret").empty()) store.setSetting("secret", randomText(32));
  return store.setting("secret");
}

std::string versionOfAssets(const std::filesystem::path& data) {
  const auto list = data / "assets/Android/assets.crc";
  if (!std::filesystem::exists(list)) return "0";
  std::istringstream lines(readFile(list));
  for (std::string name, value; std::getline(lines, name, '\t') && std::getline(lines, value);)
    if (name == "AssetBundleVersion") return value;
  return "0";
}

}  // namespace

World::World(const Settings& settings)
    : store(settings.state),
      clock(settings.clock),
      dice(settings.seed),
      masters(store, clock, settings.data / "server/masters"),
      growth(masters),
      newcomer("newcomer", readFile(settings.data / "server/tables/newcomer.tsv")),
      drops("drops", readFile(settings.data / "server/tables/drops.tsv")),
      itemSets("item_sets", readFile(settings.data / "server/tables/item_sets.tsv")),
      portalFunctions("portal_functions", readFile(settings.data / "server/tables/portal_functions.tsv")),
      gazetteer(Table("portal_names", readFile(settings.data / "server/tables/portal_names.tsv")),
                Table("prefectures", readFile(settings.data / "server/tables/prefectures.tsv"))),
      gachaBoxes("gacha_box", readFile(settings.data / "server/tables/gacha_box.tsv")),
      gachaRates("gacha_rates", readFile(settings.data / "server/tables/gacha_rates.tsv")),
      secret(secretOf(store)),
      assetVersion(versionOfAssets(settings.data)),
      neighbours(settleNeighbours(
          store, Table("neighbours", readFile(settings.data / "server/tables/neighbours.tsv")),
          clock.now())) {}
