#include "game/battle/BattleAutoSystemManager.h"

#include "game/data/GameData.h"

namespace Orvane {

void BattleAutoSystemManager::SetInit(BATTLEMODE mode) {
  const UserGameInfo& user = *gameData().user;
  const UserDeckInfo& decks = user.userDeckInfo;
  const auto deck = mode == BATTLEMODE::WAVEBATTLE ? decks.getSelectNestDeck() : decks.getSelectDeck();
  if (!deck) return;
  autoSkill = deck->autoskill && user.userItemInfo.checkHaveItemType(static_cast<int>(ITEMTYPE::AUTOSKILLER));
  autoHeal = deck->autoheal && user.userItemInfo.checkHaveItemType(static_cast<int>(ITEMTYPE::AUTOHEALER));
  healCondition = deck->autoheal_threshold;
}

}  // namespace Orvane
