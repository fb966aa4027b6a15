#include "game/battle_view/boss/PortalBossConnection.h"

#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/boss/PortalBattleManager.h"
#include "game/battle_view/boss/PortalBossChatObject.h"
#include "game/battle_view/boss/PortalBossUIUpdater.h"
#include "game/battle_view/result/NewBattleResultView.h"
#include "game/core/AppManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/net/api/GetPortalBattleRewards.h"
#include "game/net/api/PortalBattleCalls.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/navigation/FooterMenu.h"

namespace Orvane {
namespace {

using namespace Net::Api;
using End = MapBattleManager::EndPattern;

constexpr double interval = 3;  // seconds
constexpr double twoTries = 7;  // seconds: a try may take three, and the next one comes three later
constexpr float patience = 20;  // seconds until the waiting indicator disappears
constexpr int pollsBeforeForce = 4;

PortalBattleProgressInfo& fight() { return *game().battle->portalProgressInfo; }

}  // namespace

COMPONENT(PortalBossConnection)

void PortalBossConnection::APIRegularlyCheck() {
  run(attackLoop());
  run(statusLoop());
}

// --- the player's attacks

// Sends the damage regularly. While a call is still running, the damage adds up for the next one.
Step<> PortalBossConnection::attackLoop() {
  for (;;) {
    co_await seconds(interval);
    if (battle().endPattern == End::None && !isAttackUnderWay()) FiringAttackSend();
  }
}

void PortalBossConnection::FiringAttackSend() {
  const auto counted = BattleManager::battleStats();
  game().user->achievement.battleDataInit();
  attacks_.push_back(send<AttackPortalBattle>(nullptr, fight().portalBossID(), fight().getNowAddDamage(),
                                              counted.askill_count, counted.max_damage));
}

bool PortalBossConnection::isAttackUnderWay() {
  std::erase_if(attacks_, [](const auto& call) { return !call->isProcessing(); });
  return !attacks_.empty();
}

// Waits until all attack calls are answered, so that the next call does not overtake them. Gives up when a
// repetition has not helped either, as the server may be gone.
Step<> PortalBossConnection::attacksArrived() {
  const double giveUp = world().time() + twoTries;
  co_await until([this, giveUp] { return !isAttackUnderWay() || world().time() > giveUp; });
}

// --- the state of the fight on the server

Step<> PortalBossConnection::statusLoop() {
  PortalBattleManager& boss = *battle().portalManager;
  for (;;) {
    const double due = world().time() + interval;
    co_await until([this, due] { return pollNow_ || world().time() >= due; });
    if (std::exchange(pollNow_, false)) co_await attacksArrived();
    const auto call =
        send<GetPortalBattleStat>(nullptr, fight().portalBossID(), boss.logManager.last_log_seq());
    co_await *call;
    const GetPortalBattleStat::Response& reply = call->GetResponse();
    // An expired session gets no more results, so the fight could never end. The error counts as fatal.
    if (isUserWaitingMode_ && reply.errorcode == OrvApiConst::ErrorCode::API_ERROR_INVALID_TOKEN)
      AppManager::getInstance().checkFatalError(static_cast<int>(reply.errorcode), true);
    if (!reply.success || reply.boss_stat.info_created_at <= fight().stat.info_created_at) continue;
    fight().stat = reply.boss_stat;
    boss.logManager.add_logs(reply.battle_logs);
    boss.uiUpdater->updateHelpButton();
    battle().setBattleTime(static_cast<float>(fight().getEndTime()));
    judge(reply.boss_stat);
  }
}

// Handles a new state from the server: ends the fight when the server has ended it, and shows the outcome to
// a player who waits for it.
void PortalBossConnection::judge(const Stat& stat) {
  if (isResultCreate_) return;
  if (stat.finished) battle().BattleEnd(stat.defeated ? End::HelperWIN : End::TimeUp);
  if (!isUserWaitingMode_) return;
  const bool won = battle().endPattern == End::WIN;
  if (!stat.finished) return won ? forceLostKill(stat) : void();
  if (!won && battle().endPattern != End::TimeUp) return;

  isResultCreate_ = true;
  Connecting_Anim::getInstance()->hide();
  battle().portalManager->uiUpdater->CloseDialog();
  send<FinishPortalBattle>(nullptr, fight().portalBossID(), won);
  if (won)
    run(Start_GetPortalBattleRewards());
  else
    battle().portalManager->uiUpdater->SetViewingBattleEndUI(false);
}

// Waits until the server confirms the end of the fight. The server may be out of reach, or the boss may still
// have life there. So after a while the player may leave without the result.
void PortalBossConnection::awaitOutcome() {
  if (isResultCreate_) return;
  isUserWaitingMode_ = pollNow_ = true;
  Connecting_Anim::getInstance()->show(false);
  after(object(), patience, [this] {
    if (isResultCreate_) return;
    Connecting_Anim::getInstance()->hide();
    PortalBattleManager& boss = *battle().portalManager;
    boss.uiUpdater->isEndCloseFlag = false;
    boss.chat->add("結果を待っています。先に退出もできます。");
  });
}

// The boss is defeated here but not on the server, so an attack call was lost. When no other player is left
// to finish the boss, this sends one more attack with the boss's whole life.
void PortalBossConnection::forceLostKill(const Stat& stat) {
  userWaitingCount_ = stat.battlers.size() == 1 ? userWaitingCount_ + 1 : 0;
  if (userWaitingCount_ < pollsBeforeForce) return;
  userWaitingCount_ = 0;
  fight().ADDDamage(battle().battleDataManager->battleEnemyData->maxHp);
  FiringAttackSend();
}

void PortalBossConnection::Start_FinishPortalBoss_LOSE() { fall_ = run(reportFall()); }

// Between this call and the payment for a retry the server ignores the player's attacks. So it has to come
// after the last attack and before the payment.
Step<> PortalBossConnection::reportFall() {
  co_await attacksArrived();
  if (battle().endPattern != End::Lose) co_return;
  const auto call = send<FinishPortalBattle>(nullptr, fight().portalBossID(), false);
  co_await *call;
  costUnknown_ |= !call->GetResponse().success;
}

// If this fails, the player may leave the fight and collect the rewards from the rescue list later.
Step<> PortalBossConnection::Start_GetPortalBattleRewards() {
  const auto call = send<GetPortalBattleRewards>(nullptr, fight().portalBossID());
  {
    const Connecting busy(false);
    co_await *call;
  }
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    co_await failureShown(&reply);
    battle().portalManager->uiUpdater->SetViewingBattleEndUI(true);
    co_return;
  }
  reply.updated.apply();
  NewBattleResultView::ViewState result;
  result.mode = BATTLEMODE::PORTALBATTLE;
  result.rewardParam = {reply.reward_drop, reply.reward_finder, reply.reward_attack};
  result.accessParam = {reply.portal_access_level_exp, reply.portal_access_level};
  result.helpers = fight().stat.helpers;
  result.bossType = static_cast<int>(fight().info.boss_type);
  result.findMyself = fight().stat.is_find_by_oneself;
  // The battle layer is only hidden, because the player may thank the others after the result.
  Canvas& layer = battle().object().get<Canvas>();
  Object& input = battle().portalManager->uiUpdater->_ChatInputField->object();
  layer.setEnabled(false);
  input.setActive(false);  // releases the keyboard, but keeps an unfinished text
  NewBattleResultView::create(std::move(result), whileAlive([this, &layer, &input] {
                                layer.setEnabled(true);
                                input.setActive(true);
                                game().state.setState(StateManager::STATE::BATTLE);
                                battle().portalManager->uiUpdater->SetViewingBattleEndUI(true);
                              }));
}

// --- calls for the player's buttons

void PortalBossConnection::Start_ChallengeAgain() { run(ChallengeAgain()); }

Step<> PortalBossConnection::ChallengeAgain() {
  const int cost = fight().stat.retry_cost;  // the price shown; the state may bring a new one
  const int coins = game().user->money;
  const auto call = std::make_shared<ChargePortalBattle>(nullptr, fight().portalBossID());
  {
    const Connecting busy;
    co_await until([this] { return !fall_.running(); });
    call->Request();
    co_await *call;
  }
  pollNow_ = true;  // who came too late sees by it how the fight has ended
  // Without an answer the game has loaded the player's coins anew. They tell whether he has paid.
  const bool paid = cost > 0 && game().user->money == coins - cost;
  if (call->GetResponse().success || paid) {
    game().user->money = coins - cost;
    doubtBelongings();  // the server may have taken another price than the one shown
    battle().PortalBattleStart();
    if (std::exchange(costUnknown_, false)) reloadBelongings([] {});
  } else if (call->GetResponse().errorcode != OrvApiConst::ErrorCode::PortalBattle2_Charge_Finished) {
    costUnknown_ = true;
    AppManager::getInstance().checkError(whileAlive([this] { battle().CheckPortalBattleStart(false); }), {},
                                         &call->GetResponse());
  }
}

void PortalBossConnection::Start_ExitPortalBoss(ConnectionDelegate callback) {
  stopRoutines();
  run(ExitPortalBoss(std::move(callback)));
}

Step<> PortalBossConnection::ExitPortalBoss(ConnectionDelegate callback) {
  {
    const Connecting busy(false);
    co_await attacksArrived();
  }
  send<LeavePortalBattle>(nullptr, fight().portalBossID());
  if (game().footerMenu) game().footerMenu->updateBadge(false);
  callback();
}

void PortalBossConnection::Start_CallHelp() {
  const auto answered = [this](const PortalBattleCallHelp::Response& reply) {
    pollNow_ = true;
    battle().portalManager->uiUpdater->helpAnswered(reply.success);
  };
  send<PortalBattleCallHelp>(whileAlive(answered), fight().portalBossID(),
                             PortalBattleCallHelp::CALL_HELP_TYPE_WORLD);
}

// Shows the message at once. The server's copy of it is not shown again.
void PortalBossConnection::SendLogMessage(const std::string& message) {
  PortalBattleManager& boss = *battle().portalManager;
  boss.chat->add(
      boss.logManager.add_local_echo(PortalBattleData::PortalBattleActionType::SendMessage, message).message);
  send<PortalBattleSendMessage>(nullptr, fight().portalBossID(), message, 0);
}

}  // namespace Orvane
