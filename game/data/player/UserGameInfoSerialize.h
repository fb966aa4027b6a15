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

// Of the profile, what could be kept on the device. The game asks the server each time.
struct AchievementSerialize {
  std::int64_t m_userID = 0;
  std::string m_userName;
  int m_gamePurchase = 0;
  FIELDS(m_userID, m_userName, m_gamePurchase)

  void SerializePreparation();  // from the player
  void setUserInfo() const;     // and back
};

}  // namespace Orvane
