#pragma once
#include "game/data/player/UserGameInfo.h"

namespace Orvane {

// Saves the options and the map's monsters on the device, and loads them. Saving does not
// flush the preferences.
struct UserGameInfoSerialize {
  static void saveOptionInfo();
  static std::string describeOptions();  // all that saveOptionInfo() stores, to compare
  // False when nothing readable is stored; the options then get their first values.
  static bool loadOptionInfo();
  static void saveMapSpawnList();
  static void saveMapSpawnList(const MapSpawnList& info);
  static bool loadMapSpawnList();  // false when nothing readable is stored
};

// A part of the profile for storing on the device. The game does not use it: it always asks the server.
struct AchievementSerialize {
  std::int64_t m_userID = 0;
  std::string m_userName;
  int m_gamePurchase = 0;
  FIELDS(m_userID, m_userName, m_gamePurchase)

  void SerializePreparation();  // copies the player's values
  void setUserInfo() const;     // copies them back to the player
};

}  // namespace Orvane
