/*
 * Mounts the bundles first, then loads the master settings, the tables and the opening scenario
 * into the game's master data.
 */
#include "game/scenes/LocalContent.h"

#include <spdlog/spdlog.h>

#include <fstream>

#include "engine/platform/Resources.h"
#include "game/core/GameManager.h"
#include "game/data/master/MasterConvertManager2.h"
#include "game/data/master/MasterConverter.h"

namespace Orvane {
namespace {

// Returns an empty string when the file can't be opened.
std::string read(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  return std::string(std::istreambuf_iterator<char>(in), {});
}

}  // namespace

void loadLocalContent(const std::filesystem::path& data) {
  const std::filesystem::path assets = data / "assets/Android";
  std::ifstream list(assets / "assets.crc");
  // Each pair names a file: "tips 123" mounts tips_123 under the name tips. The version entry
  // names the whole set and has no file.
  for (std::string name, checksum; list >> name >> checksum;)
    if (name != "AssetBundleVersion") engine::resources().mountBundle(name, assets / (name + "_" + checksum));

  MasterConvertManager2::LoadMasterSettingFromResource();
  // The file name without its ending is the table's name. An unknown one is logged and the rest
  // still load.
  for (const auto& file : std::filesystem::directory_iterator(data / "server/masters"))
    if (!MasterConvertManager2::SetByMasterName(file.path().stem(), read(file)))
      spdlog::error("{} is no master table", file.path().string());
  TSVReader talk;
  MasterConverter::ConvInitScenarioToGM(game().master,
                                        talk.readTSV(read(data / "game/Text/scenario_init.tsv")));
}

}  // namespace Orvane
