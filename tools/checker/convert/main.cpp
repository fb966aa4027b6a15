// Converts every master table as the game does. A cell that the game would refuse is named, and the build fails.
#include "engine/platform/Resources.h"
#include "engine/platform/linux/WholeFile.h"
#include "game/data/GameData.h"
#include "game/data/master/MasterConvertManager2.h"

// This program has the game's data, but no game around it.
Orvane::GameData& Orvane::gameData() {
  static GameData data;
  return data;
}

int main(int, char** arguments) {
  using Converter = Orvane::MasterConvertManager2;
  const std::filesystem::path data = arguments[1];
  engine::resources().addFolder(data / "game");
  Converter::LoadMasterSettingFromResource();
  bool whole = true;
  for (const auto& table : std::filesystem::directory_iterator(data / "server/masters"))
    whole &= Converter::SetByMasterName(table.path().stem(), engine::readWhole(table.path()).value());
  return whole ? 0 : 1;
}
