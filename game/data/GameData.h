#pragma once
#include <memory>

#include "game/data/CommonEventInfo.h"
#include "game/data/master/MasterGameInfo.h"
#include "game/data/player/UserGameInfo.h"
#include "game/data/player/UserOptionInfo.h"

namespace Orvane {

class BattleManager;

// The game's data for code that knows no scene objects: records, server calls and the rules of battle. The
// master tables may be read from any thread, everything else only on the frame thread.
struct GameData {
  MasterGameInfo master;
  std::shared_ptr<UserGameInfo> user;  // replaced by every full load of the player
  UserOptionInfo userOptionInfo;
  CommonEventInfo commonEventInfo;        // the events of the server's last reply
  std::shared_ptr<BattleManager> battle;  // never null
};

// The game's only GameManager, seen as its data.
GameData& gameData();

}  // namespace Orvane

using Orvane::gameData;
