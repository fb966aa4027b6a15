#include "game/battle_view/BattleSkillManager.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/boss/PortalBattleManager.h"
#include "game/battle_view/boss/PortalBossConnection.h"
#include "game/battle_view/effects/BattleEffectManager.h"
#include "game/battle_view/hud/BattleUIUpdater.h"

// The beginning and the end of an attempt against a portal boss. Other battles end once; here one end may
// replace another, for example when other players defeat the boss after the own party has lost.
namespace Orvane {
namespace {

using End = MapBattleManager::EndPattern;

// Which end may replace which: the current `endPattern`, then the new one. PortalEscape and Error are final.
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
    {End::Lose, End::PortalEscape},  // a paid retry instead sets None again
    {End::TimeUp, End::WIN},
    {End::TimeUp, End::HelperWIN},  // the boss was defeated in the last seconds
    {End::TimeUp, End::PortalEscape},
    {End::HelperWIN, End::WIN},  // after the last attack has been shown
    {End::WIN, End::PortalEscape},
};

}  // namespace

// The first attempt is free. Each further one is offered for coins, while the battle is paused.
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
  // Once the outcome is known, a late hit must not start another end: no second outcome would come.
  if (portalManager && portalManager->connection->isResultCreate() && pattern != End::PortalEscape) return;
  endPattern = pattern;
  updateManager->isPause = true;
  updateManager->isEnd = pattern != End::Lose;  // after a defeat the boss's time goes on
  skillManager->BattleEnd();
  if (pattern == End::Error) return endInError();
  portalManager->BattleEnd();
  const Ref<PortalBossConnection> connection = portalManager->connection;
  if (pattern == End::Lose) {
    effectManager->BarrierEffect_START(0);  // a skill that was being played has hidden the shield
    effectManager->BarrierEffect_END();
    connection->Start_FinishPortalBoss_LOSE();
    return CheckPortalBattleStart(false);
  }

  sound.SE_LOOP_STOP();
  uiUpdater->lock();
  if (pattern == End::HelperWIN) return portalManager->StartHelperFinishBrow();
  if (pattern == End::PortalEscape)
    return connection->Start_ExitPortalBoss([this] { uiUpdater->FadeAnimStart(false, [this] { leave(); }); });
  showEnd([connection] { connection->awaitOutcome(); });
}

}  // namespace Orvane
