#include "game/core/GameManager.h"

#include "game/battle/BattleManager.h"
#include "game/core/SystemInfo.h"

namespace Orvane {
namespace {
std::unique_ptr<GameManager> instance;
}

GameManager& GameManager::getInstance() {
  if (!instance) renew();
  return *instance;
}
void GameManager::renew() {
  instance.reset(new GameManager);
  SystemInfo::restart();
}

GameManager::GameManager() : battle(std::make_unique<BattleManager>()) {}
GameManager::~GameManager() = default;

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
