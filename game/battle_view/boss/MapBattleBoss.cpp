#include "game/battle_view/BattleSkillManager.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/boss/PortalBattleManager.h"
#include "game/battle_view/boss/PortalBossConnection.h"
#include "game/battle_view/hud/BattleUIUpdater.h"

// How an attempt against a portal boss begins and ends. Unlike other battles it has a chain of ends.
namespace Orvane {
namespace {

using End = MapBattleManager::EndPattern;

// What may follow which end. Nothing follows the way out, and an error.
constexpr std::pair<End, End> chain[] = {
    {End::None, End::WIN},
    {End::None, End::HelperWIN},
    {End::None, End::Lose},
    {End::None, End::TimeUp},
    {End::None, End::PortalEscape},
    {End::None, End::Error},
    {End::Lose, End::WIN},
    {End::Lose, End::HelperWIN},
    {End::Lose, End::TimeUp},
    {End::Lose, End::PortalEscape},  // or a paid retry, back to None
    {End::TimeUp, End::WIN},
    {End::TimeUp, End::HelperWIN},  // it fell in the last seconds
    {End::TimeUp, End::PortalEscape},
    {End::HelperWIN, End::WIN},  // once the last blow has been shown
    {End::WIN, End::PortalEscape},
};

}  // namespace

// The first attempt is free. Every other one is offered for coins, over the paused battle.
void MapBattleManager::CheckPortalBattleStart(bool isFirst) {
  if (endPattern != End::None && endPattern != End::Lose) return;
  if (isFirst && session().portalProgressInfo->stat.challenged_count <= 1)
    PortalBattleStart();
  else
    portalManager->offerRetry();
}

void MapBattleManager::PortalBattleStart() {
  if (endPattern != End::None && endPattern != End::Lose) return;
  endPattern = End::None;
  party().hp = party().maxHP;
  uiUpdater->UserLifeUpdate();
  StartProduction(APPEAR_TYPE::TEXT_EFFECT_START, [this] {
    if (endPattern == End::None && !EnemyDeadCheck()) updateManager->isPause = false;
  });
}

void MapBattleManager::PortalBattleEnd(EndPattern pattern) {
  if (std::ranges::find(chain, std::pair(endPattern, pattern)) == std::end(chain)) return;
  // A late blow must not begin an end for which no outcome comes any more.
  if (portalManager && portalManager->connection->isResultCreate() && pattern != End::PortalEscape) return;
  endPattern = pattern;
  updateManager->isPause = true;
  updateManager->isEnd = pattern != End::Lose;  // the clock runs on for a fallen party
  skillManager->BattleEnd();
  if (pattern == End::Error) return endInError();
  portalManager->BattleEnd();
  const Ref<PortalBossConnection> exchange = portalManager->connection;
  if (pattern == End::Lose) {
    exchange->Start_FinishPortalBoss_LOSE();
    return CheckPortalBattleStart(false);
  }

  sound.SE_LOOP_STOP();
  uiUpdater->lock();
  if (pattern == End::HelperWIN) return portalManager->StartHelperFinishBrow();
  if (pattern == End::PortalEscape)
    return exchange->Start_ExitPortalBoss([this] { uiUpdater->FadeAnimStart(false, [this] { leave(); }); });
  showEnd([exchange] { exchange->awaitOutcome(); });
}

}  // namespace Orvane
