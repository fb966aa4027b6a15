#include "game/core/GameManager.h"

#include "game/battle/BattleManager.h"
#include "game/core/SystemInfo.h"
#include "game/ui/UITexutreSet.h"
#include "game/net/api/LoadUser.h"

namespace Orvane {
namespace {
std::unique_ptr<GameManager> instance;
}

GameManager::GameManager()
    : battle(std::make_unique<BattleManager>()), textures_(std::make_unique<UITexutreSet>()) {}
GameManager::~GameManager() = default;

GameManager& GameManager::getInstance() {
  if (!instance) renew();
  return *instance;
}
void GameManager::renew() {
  instance.reset(new GameManager);
  SystemInfo::restart();
}

void GameManager::initGame() {
  if (user) return;
  user = std::make_shared<UserGameInfo>();
  user->initUserData(false);
}

void GameManager::initMapGame() {
  state.setState(StateManager::STATE::INIT);
  state.setMapState(StateManager::MAPSTATE::DEFAULT);
  state.isConnect = state.isDialog = state.isUIProcessing = false;
}

}  // namespace Orvane
