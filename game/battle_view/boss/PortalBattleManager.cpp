#include "game/battle_view/boss/PortalBattleManager.h"

#include <set>

#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/boss/ChallengeAgainDialog.h"
#include "game/battle_view/boss/PortalBossChatObject.h"
#include "game/battle_view/boss/PortalBossConnection.h"
#include "game/battle_view/boss/PortalBossHelperAction.h"
#include "game/battle_view/boss/PortalBossUIUpdater.h"
#include "game/core/Belongings.h"
#include "game/core/LoadManager.h"

namespace Orvane {

COMPONENT(PortalBattleManager)

void PortalBattleManager::fields(Slots& slots) {
  detail::listFields(slots, "connection, uiUpdater, helperAction, chat, challengeAgainDialog", connection,
                     uiUpdater, helperAction, chat, challengeAgainDialog);
}

PortalBattleManager* PortalBattleManager::Create(Object& parent) {
  const Template part = LoadManager::load("Prefabs/NewBattle/Portal/PortalBattleManager");
  return part ? &part.instantiate<PortalBattleManager>(&parent) : nullptr;
}

void PortalBattleManager::SetInit() {
  logManager.bossName = battle().getNowBattleEnemy()->info.name;
  uiUpdater->SetInit();
  FristLogUpdate();
  belongingsReplaced.add(*this, [this] {
    if (challengeAgainDialog->_DialogObject->active()) offerRetry();  // it shows the player's coins
  });
}

void PortalBattleManager::FristLogUpdate() {
  logManager.add_initial_logs(battle().session().firstBattle_logs);
  chat->UpdateLogText(logManager.get_log_message(PortalBossBattleLog_Manager::Log_All, 1, 0, false));
}

void PortalBattleManager::offerRetry() {
  uiUpdater->isEndCloseFlag = false;
  challengeAgainDialog->DialogReset(battle().session().portalProgressInfo->stat.retry_cost);
  challengeAgainDialog->SetOkCallBack([this] { connection->Start_ChallengeAgain(); });
  challengeAgainDialog->SelectStart();
}

void PortalBattleManager::BattleEnd() {
  if (!connection->isResultCreate()) connection->FiringAttackSend();
  challengeAgainDialog->SelectEnd();
  uiUpdater->CloseDialog();
}

// Goes on while the battle is paused, because the other players fight on.
void PortalBattleManager::frame() {
  using enum PortalBossBattleLog_Manager::ActionType;
  const auto* next = logManager.getAction();
  if (!next) return;
  const Log& log = next->rawlog;
  const auto kind = log.action_type;
  if (log.self_log) {
    // The player's own attacks and messages were shown when they were made.
    if (kind == CallHelp || kind == RareDrop || kind == ItemDrop || kind == SysMessage)
      chat->add(next->message);
  } else if (kind == NormalAttack) {
    helperAction->SetUserData(log.user_id, log.damage);
  } else {
    chat->add(next->message);
    if (kind == LeaveBattle) helperAction->RemoveUser(log.user_id);
  }
}

// Shows all remaining attacks together, one for each player: his icon would fly them one after the other. The last
// attack then takes the rest of the boss's life.
void PortalBattleManager::StartHelperFinishBrow() {
  std::int64_t finisher = 0;
  std::set<std::int64_t> others;
  for (const Log& blow : logManager.getAllAttackLogs()) {
    if (blow.finishing_blow)
      finisher = blow.user_id;
    else if (others.insert(blow.user_id).second)
      helperAction->SetUserData(blow.user_id, 0);
  }
  after(object(), others.empty() ? 0 : 0.7f, [this, finisher] {
    if (const BattleEnemyData* boss = battle().getNowBattleEnemy())
      helperAction->SetUserData(finisher, boss->hp);
  });
}

}  // namespace Orvane
