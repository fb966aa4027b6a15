/*
 * Moves options, the map's monster list and a part of the profile between the global game data and
 * storable structs. For the options, SerializePreparation() copies the live values into a plain
 * struct and setUserOptionInfo() writes them back. Saving and loading go through
 * PlayerPrefsController, with one key for the options and another for the map list.
 */
#include "game/data/player/UserGameInfoSerialize.h"

#include "engine/fields/Json.h"
#include "game/base/OrvaneCommon.h"
#include "game/data/GameData.h"
#include "game/data/player/PlayerPrefsController.h"

namespace Orvane {
namespace {

// The stored options. The filters, the push token and the chat phrases are not among them.
struct OptionInfoSerialize {
  float m_SEvolume = 0;
  bool m_SEState = false;
  float m_BGMvolume = 0;
  bool m_BGMState = false;
  bool m_Mute = false;
  engine::OrderedMap<NowMode, SortState> sortState;
  engine::OrderedMap<NowMode, AscDesc> sortType;
  bool _PushNotification = false;
  bool _ShareAuto = false;
  FIELDS(m_SEvolume, m_SEState, m_BGMvolume, m_BGMState, m_Mute, sortState, sortType, _PushNotification,
         _ShareAuto)

  void SerializePreparation();
  void setUserOptionInfo() const;
};

void OptionInfoSerialize::SerializePreparation() {
  const UserOptionInfo& options = gameData().userOptionInfo;
  m_SEvolume = options.SEvolume();
  m_SEState = options.seState;
  m_BGMvolume = options.BGMvolume();
  m_BGMState = options.bgmState;
  m_Mute = options.mute;
  sortState = options.SortData;
  sortType = options.SortType;
  _PushNotification = options.pushNotification;
  _ShareAuto = options.shareAuto;
}

void OptionInfoSerialize::setUserOptionInfo() const {
  UserOptionInfo& options = gameData().userOptionInfo;
  options.SEvolume(m_SEvolume);
  options.seState = m_SEState;
  options.BGMvolume(m_BGMvolume);
  options.bgmState = m_BGMState;
  options.mute = m_Mute;
  // Entries are merged one by one instead of replacing the map, so a screen that the stored data
  // lacks keeps its present order.
  for (const auto& [screen, order] : sortState) options.SortData.insert_or_assign(screen, order);
  for (const auto& [screen, direction] : sortType) options.SortType.insert_or_assign(screen, direction);
  options.pushNotification = _PushNotification;
  options.shareAuto = _ShareAuto;
}

}  // namespace

void UserGameInfoSerialize::saveOptionInfo() {
  OptionInfoSerialize stored;
  stored.SerializePreparation();
  PlayerPrefsController::save(OrvaneCommon::OPTIONPrefsKey, stored);
}

// Builds the same struct as saveOptionInfo() but turns it into JSON text and stores nothing.
std::string UserGameInfoSerialize::describeOptions() {
  OptionInfoSerialize now;
  now.SerializePreparation();
  return engine::toJson(now).dump();
}

bool UserGameInfoSerialize::loadOptionInfo() {
  const auto stored = PlayerPrefsController::load<OptionInfoSerialize>(OrvaneCommon::OPTIONPrefsKey);
  // SetInit(false) also resets the sorting and filters of the screens, not just sound and
  // notifications.
  stored ? stored->setUserOptionInfo() : gameData().userOptionInfo.SetInit(false);
  return stored.has_value();
}

// Saves nothing before the map has set up the list, because that would overwrite the stored one.
void UserGameInfoSerialize::saveMapSpawnList() {
  const auto& user = gameData().user;
  if (user && user->mapSpawnList.isStartSpawn) saveMapSpawnList(user->mapSpawnList);
}

void UserGameInfoSerialize::saveMapSpawnList(const MapSpawnList& info) {
  PlayerPrefsController::save(OrvaneCommon::MAPSPAWNPrefsKey, info);
}

bool UserGameInfoSerialize::loadMapSpawnList() {
  const auto& user = gameData().user;
  auto stored = PlayerPrefsController::load<MapSpawnList>(OrvaneCommon::MAPSPAWNPrefsKey);
  // Without a player there is no object to receive the list, so this returns false even if a
  // stored list was read.
  if (!user || !stored) return false;
  user->mapSpawnList = std::move(*stored);
  return true;
}

// Reads the player without a null check, so a player must exist before this call; the same holds
// for setUserInfo().
void AchievementSerialize::SerializePreparation() {
  const UserInfo& profile = gameData().user->userInfo;
  m_userID = profile.userID;
  m_userName = profile.userName;
  m_gamePurchase = profile.gamePurchase;
}

void AchievementSerialize::setUserInfo() const {
  UserInfo& profile = gameData().user->userInfo;
  profile.userID = m_userID;
  profile.userName = m_userName;
  profile.gamePurchase = m_gamePurchase;
}

}  // namespace Orvane
