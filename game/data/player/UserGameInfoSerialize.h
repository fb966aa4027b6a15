#pragma once
#include "game/data/player/UserGameInfo.h"

namespace Orvane {

// What the device keeps of the options and of the map's monsters. Saving does not flush the preferences.
struct UserGameInfoSerialize {
  static void saveOptionInfo();
  static bool
  loadOptionInfo();  // false, and the options at their first values, when nothing readable is stored
  static void saveMapSpawnList();
  static void saveMapSpawnList(const MapSpawnList& info);
  static bool loadMapSpawnList();  // false, and nothing changed, likewise
};

}  // namespace Orvane
