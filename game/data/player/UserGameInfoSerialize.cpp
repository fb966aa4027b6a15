#include "game/data/player/UserGameInfoSerialize.h"

#include <array>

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
};

}  // namespace

void UserGameInfoSerialize::saveOptionInfo() {
  const UserOptionInfo& options = gameData().userOptionInfo;
  OptionInfoSerialize stored;
  stored.m_SEvolume = options.SEvolume();
  stored.m_SEState = options.seState;
  stored.m_BGMvolume = options.BGMvolume();
  stored.m_BGMState = options.bgmState;
  stored.m_Mute = options.mute;
  stored.sortState = options.SortData;
  stored.sortType = options.SortType;
  stored._PushNotification = options.pushNotification;
  stored._ShareAuto = options.shareAuto;
  PlayerPrefsController::save(OrvaneCommon::OPTIONPrefsKey, stored);
}

bool UserGameInfoSerialize::loadOptionInfo() {
  UserOptionInfo& options = gameData().userOptionInfo;
  const auto stored = PlayerPrefsController::load<OptionInfoSerialize>(OrvaneCommon::OPTIONPrefsKey);
  if (!stored) {
    options.SetInit(false);
    return false;
  }
  options.SEvolume(stored->m_SEvolume);
  options.seState = stored->m_SEState;
  options.BGMvolume(stored->m_BGMvolume);
  options.bgmState = stored->m_BGMState;
  options.mute = stored->m_Mute;
  for (const auto& [screen, order] : stored->sortState) options.SortData.insert_or_assign(screen, order);
  for (const auto& [screen, direction] : stored->sortType)
    options.SortType.insert_or_assign(screen, direction);
  options.pushNotification = stored->_PushNotification;
  options.shareAuto = stored->_ShareAuto;
  return true;
}

// Before the map has set its list up, an earlier one may be stored, which must not be lost.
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
  if (!user || !stored) return false;
  user->mapSpawnList = std::move(*stored);
  return true;
}

}  // namespace Orvane
