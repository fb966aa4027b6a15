/*
 * Sets up a battle's automatic skills and heals from the team's settings, where a switch counts
 * only if the player owns its item.
 */
#include "game/battle/BattleAutoSystemManager.h"

#include "game/data/GameData.h"

namespace Orvane {

void BattleAutoSystemManager::SetInit(const DeckInfo& deck) {
  const UserGameInfo& user = *gameData().user;
  autoSkill = deck.autoskill && user.userItemInfo.checkHaveItemType(static_cast<int>(ITEMTYPE::AUTOSKILLER));
  autoHeal = deck.autoheal && user.userItemInfo.checkHaveItemType(static_cast<int>(ITEMTYPE::AUTOHEALER));
  healCondition = deck.autoheal_threshold;
}

}  // namespace Orvane
