#include "engine/input/Input.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/battle_view/BattleDeckObject.h"
#include "game/battle_view/BattleEndConnect.h"
#include "game/battle_view/BattleEnemyObject.h"
#include "game/battle_view/BattleSkillManager.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/effects/BattleOrderLayer.h"
#include "game/battle_view/hud/BattleUIUpdater.h"
#include "game/battle_view/result/NewBattleResultView.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/gacha/scout/ScoutTimeManager.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIBG.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/navigation/UIFade.h"

namespace Orvane {
namespace {

using State = BattleProgressInfo::BattleProgressState;

// Changes the player's spawn list directly: a battle that was continued from a save runs in the home scene,
// without a map.
void restartCoolTimes(const BattleProgressInfo& progress) {
  MapSpawnList& spawns = game().user->mapSpawnList;
  if (progress.battleMode == BATTLEMODE::WAVEBATTLE)
    spawns.resetNestCoolTime(Util::nowInJapan());
  else if (progress._isRare)
    spawns.resetRareCoolTime(Util::nowInJapan());
  else
    return;
  GameController::getInstance()->saveForce();
}

}  // namespace

// Closes a dialog, also one that is still opening: a dialog ignores startFadeOut during that time, so the
// call is repeated.
void MapBattleManager::dismiss(Ref<UIDialog> dialog) {
  if (!dialog) return;
  dialog->EventPermission = dialog->okButton().interactable = dialog->cancelButton().interactable = false;
  every(dialog->object(), 0.05f,
        [dialog](std::int64_t) { dialog->object().get<UIController>().startFadeOut(); });
}

// --- a fallen enemy

void MapBattleManager::NextEnemyCreate() {
  updateManager->isPause = true;
  const int experience = session().getNowBattleMonsterExp();
  session().progress.addHistory({.m_enemyID = battleDataManager->battleEnemyData->info.id});
  const bool isLast = !session().NextEnemyCheck();
  uiUpdater->SKillCountUpdate();
  sound.SE_ENEMY_EXPLOSION();
  // The victory and the grown party are saved before any animation, so that a crash cannot lose them.
  if (isLast) conclude(true);
  const std::vector<int> grown = battleDataManager->MonsterGrowth(experience);
  if (!isLast) BattleSaveManager::BattleSave();

  StartProduction(APPEAR_TYPE::OUT, [this, isLast, grown] {
    MonsterGrowth(grown);
    if (isLast)
      BattleEnd(EndPattern::WIN);
    else
      run(EnemyCreate());
  });
}

void MapBattleManager::MonsterGrowth(const std::vector<int>& places) {
  battleDeck->levelUp(places);
  uiUpdater->UserLifeMaxUpdate();
}

Step<> MapBattleManager::EnemyCreate() {
  co_await until([this] { return !updateManager->nowSkillPlay; });
  if (updateManager->isEnd) co_return;
  EnemyInit();
  co_await until([this] { return battleEnemy->isReady(); });
  if (EnemyDeadCheck()) co_return;  // a hit has defeated the enemy already, and NextEnemyCreate runs
  if (battleEnemy->getNowBattleActor())
    BattleStart(false);
  else
    BattleEnd(EndPattern::WIN);  // without a figure the nest ends early, and the defeated enemies count
}

// --- the end

void MapBattleManager::PressEscapeButton() {
  if (stops(BattleHolds::gaugeTick)) return;
  updateManager->isDialogMode = true;
  const auto goOn = whileAlive([this] { updateManager->isDialogMode = false; });
  Dialog question;
  question.dark()
      .head("敵前逃亡")
      .text("<color=#FFC000FF>バトルから逃亡しますか？</color>\n(現在までの討伐情報はなくなりません)");
  question.yes(whileAlive([this] { BattleEnd(EndPattern::WIN); })).no(goOn).gone(goOn);
  escapeDialog_ = question.open();
}

bool MapBattleManager::backPressed() {
  if (mode_ != BATTLEMODE::WAVEBATTLE || stops(BattleHolds::gaugeTick)) return false;
  PressEscapeButton();
  return true;
}

// The first call decides how the battle ends, later calls do nothing.
void MapBattleManager::BattleEnd(EndPattern pattern) {
  if (mode_ == BATTLEMODE::PORTALBATTLE) return PortalBattleEnd(pattern);
  if (std::exchange(updateManager->isEnd, true)) return;
  endPattern = pattern;
  skillManager->BattleEnd();
  sound.SE_LOOP_STOP();
  uiUpdater->lock();
  dismiss(escapeDialog_);
  if (pattern == EndPattern::Error) return endInError();

  const bool won = pattern == EndPattern::WIN;
  conclude(won);
  sound.STOP_BGM();
  sound.SE_FANFARE(won);
  showEnd([this] { uiUpdater->FadeAnimStart(false, [this] { TransitionNextView(); }); });
}

// Makes the battle's report, once, and saves it. If the game is closed after this point, the next start does
// not repeat the fight: it goes on with scout time, or only sends the report.
void MapBattleManager::conclude(bool won) {
  if (mode_ == BATTLEMODE::PORTALBATTLE || session().report) return;
  BattleProgressInfo& progress = session().progress;
  session().makeReport(won);
  progress.m_NowScoutTime = won && progress.scoutChanceFlag;
  if (!progress.m_NowScoutTime) progress.nowState = State::BATTLE_END;
  BattleSaveManager::BattleSave();
  restartCoolTimes(progress);
}

void MapBattleManager::showEnd(Call then) {
  const CHARACTER_TYPE words = endPattern == EndPattern::Lose     ? CHARACTER_TYPE::LOSE
                               : endPattern == EndPattern::TimeUp ? CHARACTER_TYPE::TIMEUP
                               : mode_ == BATTLEMODE::WAVEBATTLE  ? CHARACTER_TYPE::NESTEND
                                                                  : CHARACTER_TYPE::WIN;
  if (!productionManager->StartProduction(*canvasManager->_ProductionPoint, words,
                                          BattleOrderLayer::InfoEffect, then))
    after(object(), 0.5f, std::move(then));
}

// For a battle that cannot be shown: its save is deleted, so that it is not offered again. If a report exists
// already, it is still sent.
void MapBattleManager::endInError() {
  if (!session().report) BattleSaveManager::BattleDelete();
  session().endBattle();
  AppManager::getInstance().createUserWaitDialog(
      whileAlive([this] { session().report ? API_CallBattleEnd() : leave(); }), "エラー",
      "バトルを始められませんでした。");
}

// --- after the battle

void MapBattleManager::TransitionNextView() {
  if (session().progress.m_NowScoutTime)
    CreateScoutTime();
  else
    API_CallBattleEnd();
}

// Hides the controls and enlarges the background picture to fill their space. The picture also moves up a
// little, so that the enemy still stands on the ground.
void MapBattleManager::CreateScoutTime() {
  constexpr float rise = 60;
  canvasManager->SetActiveBattleCanvas(false);
  for (const auto& picture : canvasManager->_BackGroundPoint->children()) {
    const float top = picture->worldBounds().top() + rise, bottom = std::min(view().world().y, -540.f);
    picture->setSize({picture->size().x, top - bottom});
    picture->setWorldPosition({0, (top + bottom) / 2});
  }
  canvasManager->_EnemyActorPoint->setActive(false);
  sound.LOAD_SE(true);
  const ScoutTimeManager::Battle battle{
      .fade = [this](bool fadeIn, Call done,
                     float seconds) { uiUpdater->FadeAnimStart(fadeIn, std::move(done), seconds); },
      .soundsLoaded = [this] { return sound._SCOUTLoadFlag(); },
      .end = [this] { API_CallBattleEnd(); }};
  const EnemyInfo* enemy = session().getNowEnemyInfo();
  if (!enemy || !ScoutTimeManager::ScoutTimeCreate(object(), enemy->id, battle)) API_CallBattleEnd();
}

void MapBattleManager::API_CallBattleEnd() {
  if (std::exchange(reporting_, true)) return;
  session().progress.nowState = State::BATTLE_END;
  BattleSaveManager::BattleSave();
  session().endBattle();
  run(BattleEndConnect());
}

Step<> MapBattleManager::BattleEndConnect() {
  const std::optional<BattleOutcome> outcome = co_await sendBattleReport();
  if (outcome)
    TransitionResultView(*outcome);
  else
    leave();
}

void MapBattleManager::TransitionResultView(const BattleOutcome& outcome) {
  const auto& given = outcome.response;
  NewBattleResultView::ViewState result;
  result.mode = mode_;
  result.playerParam = {given.battle_coin, given.player_exp, given.player_level};
  result.monsterParams = given.monsters_exp;
  result.rewardParam.rewardDrop = given.reward_items;
  result.newRecord = outcome.newRecord;
  NewBattleResultView::create(std::move(result), wayBack());
  object().destroy();
}

// Goes from the faded-out battle straight back to the scene, behind a curtain that opens.
void MapBattleManager::leave() {
  object().destroy();
  if (const Ref<UIFade> curtain = UIFade::create()) {
    curtain->m_moveTime = 0.4f;
    curtain->startFadeIn([curtain] { UIFade::destroy(curtain.get()); });
  }
  wayBack()();
}

// Returns a function that gives the scene back to the player. It does not use this object, because the result
// screen calls it after the battle layer is gone.
MapBattleManager::Call MapBattleManager::wayBack() const {
  return [resumed = isSaveBattle, result = resultCallback_] {
    AppManager& app = AppManager::getInstance();
    if (LayerSet* layers = LayerSet::getLayerSet()) layers->setFilterUIFrontBelow(false);
    if (UIBG* dim = GameController::getInstance()->GetUIBG()) dim->EscapePosition();
    game().updateUIHeader();
    SoundManager& sounds = *SoundManager::Instance();
    sounds.BGMLoad(app.getActiveScene() == "MyPage" ? SoundManager::M_8MyPage1_0 : SoundManager::M_2FIELD);
    sounds.seTempRelease();
    app.resetInput();
    // A continued battle began while the home scene was starting; that scene opens by itself.
    if (resumed)
      game().state.setState(StateManager::STATE::INIT);
    else
      app.changeMapEvent();
    if (result) result();
  };
}

}  // namespace Orvane
