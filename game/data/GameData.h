#pragma once
#include <memory>

#include "game/data/CommonEventInfo.h"
#include "game/data/master/MasterGameInfo.h"
#include "game/data/player/UserGameInfo.h"
#include "game/data/player/UserOptionInfo.h"

namespace Orvane {

class BattleManager;

// What records, calls and the rules of battle know of the game as a whole. The master tables may be read from
// any thread, all else on the frame thread.
struct GameData {
  MasterGameInfo master;
  std::shared_ptr<UserGameInfo> user;  // each full load puts a new one here
  UserOptionInfo userOptionInfo;
  CommonEventInfo commonEventInfo;        // what the server's last reply told
  std::shared_ptr<BattleManager> battle;  // always there
};

// That side of the one GameManager.
GameData& gameData();

}  // namespace Orvane

using Orvane::gameData;
