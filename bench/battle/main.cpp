// Fights a battle of the game's own monsters without a screen and prints what happens. The same seed gives
// the same battle.
//   bench-battle [seed] [11, 12, 13 for a nest, or an enemy's id]
// Then it measures ten minutes of a nest battle.
//   bench-battle teams
// searches for the best teams instead.
#include <fmt/format.h>

#include <filesystem>

#include "bench/Measure.h"
#include "bench/battle/BestTeams.h"
#include "engine/platform/Resources.h"
#include "game/data/master/MasterConvertManager2.h"

namespace {
using namespace Orvane;

bool loadTables() {
  engine::resources().addFolder(SOURCE_DIR "/content");
  bool whole = MasterConvertManager2::LoadMasterSettingFromResource() > 0;
  for (const std::string& path : engine::resources().below("tables", ".tsv"))
    whole &= MasterConvertManager2::SetByMasterName(std::filesystem::path(path).filename().string(),
                                                    engine::resources().read(path, ".tsv").value());
  return whole;
}

bool prepare(const std::string& opponent) {
  BattleManager& session = *game().battle;
  Team firstFive;
  std::copy_n(kindsUpTo(5).begin(), firstFive.size(), firstFive.begin());
  makePlayer(firstFive, 1, 1);
  if (opponent.size() == 2) {
    session.nestChallengeLevel = std::stoi(opponent);
    session.nestChallengeTime = 5;
    return session.setNestBattleInfo();
  }
  session.battleMode = BATTLEMODE::MAPBATTLE;
  return session.setNowMaster("", opponent, 1, 0, false, 1, 1);
}

}  // namespace

int main(int count, char** words) {
  if (!loadTables()) return 1;
  if (count > 1 && words[1] == std::string("teams")) return printBestTeams(), 0;
  const std::uint64_t seed = count > 1 ? std::stoull(words[1]) : 1;
  const std::string opponent = count > 2 ? words[2] : "11000101";
  Random::seed(seed);
  if (!prepare(opponent)) {
    fmt::print("there is no enemy {}\n", opponent);
    return 1;
  }
  Fight shown(true);
  for (int i = 0; i < 30 * 300 && shown.step(); ++i) {
  }

  int defeated = 0;
  const double time = milliseconds(3, [&] {
    Random::seed(seed);
    defeated = 0;
    for (int frames = 0; frames < 30 * 600;) {
      prepare("11");
      Fight fight(false);
      while (frames++ < 30 * 600 && fight.step()) {
      }
      defeated += fight.defeated();
    }
  });
  fmt::print("ten minutes in a nest, {} enemies: {:.0f} ms (at most 500)\n", defeated, time);
}
