/*
 * Creates the battle layer, sets it up, starts the fight and counts down its time. begin makes the
 * layer, and SetInit prepares the party before the enemy and saves the fight. BattleInitCheck then
 * waits for loading and goes on to scout time, to an error, or to BattleStart. The fight stays
 * paused until the enemy's entrance is over; for a boss, CheckPortalBattleStart takes over at that
 * point. What must outlive the layer is kept in session(), and every failure or time-out here
 * leads to BattleEnd.
 */
#include "game/battle_view/MapBattleManager.h"

#include "engine/input/Input.h"
#include "game/audio_fx/SoundManager.h"
#include "game/battle_view/BattleDeckObject.h"
#include "game/battle_view/BattleEnemyObject.h"
#include "game/battle_view/BattleSkillManager.h"
#include "game/battle_view/MovedManager.h"
#include "game/battle_view/boss/PortalBattleManager.h"
#include "game/battle_view/boss/PortalBossConnection.h"
#include "game/battle_view/effects/BattleEffectManager.h"
#include "game/battle_view/effects/BattleOrderLayer.h"
#include "game/battle_view/hud/BattleUIUpdater.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/map/GoogleStreetViewLoader.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {
namespace {

constexpr float warningTime = 10;  // seconds before the time is up

Ref<MapBattleManager> instance;

}  // namespace

COMPONENT(MapBattleManager)

void MapBattleManager::fields(Slots& slots) {
  detail::listFields(slots,
                     "canvasManager, updateManager, battleDeck, battleEnemy, skillManager, uiUpdater, "
                     "effectManager, movedManager, escapeButton, _UserTapAction",
                     canvasManager, updateManager, battleDeck, battleEnemy, skillManager, uiUpdater,
                     effectManager, movedManager, escapeButton, _UserTapAction);
}

// A layer that is being destroyed counts as gone, so the next battle can begin before the old
// layer has disappeared.
MapBattleManager* MapBattleManager::getInstance() {
  return instance && !instance->object().dying() ? instance.get() : nullptr;
}

BattleManager& MapBattleManager::session() { return *game().battle; }

// Null before the first enemy and after the present one has died. The data of a dead enemy stays
// in battleEnemyData, where NextEnemyCreate still reads its id. Don't keep the pointer: the next
// enemy replaces what it points to.
BattleEnemyData* MapBattleManager::getNowBattleEnemy() const {
  std::optional<BattleEnemyData>& enemy = battleDataManager->battleEnemyData;
  return enemy && !enemy->isDead ? &*enemy : nullptr;
}

// --- set-up

bool MapBattleManager::begin(BATTLEMODE mode, ResultCallback endCallBack) {
  if (getInstance()) return false;
  MapBattleManager* battle = BattleCreate(mode);
  if (!battle) {
    // SetInit, which normally clears this flag, does not run here. Left set, it would make the
    // next battle look like a continued one.
    session().m_isSaveBattle = false;
    if (isOnMap()) game().state.setMap();
    return false;
  }
  battle->resultCallback_ = std::move(endCallBack);
  battle->SetInit();
  // True means that the layer exists. SetInit may still have ended the battle with an error.
  return true;
}

// Returns null when the prefab cannot be loaded. The session and the game state are then still
// untouched.
MapBattleManager* MapBattleManager::BattleCreate(BATTLEMODE mode) {
  const Template layer = LoadManager::load("Prefabs/NewBattle/NewBattleLayer");
  if (!layer) return nullptr;
  instance = layer.instantiate<MapBattleManager>();
  instance->mode_ = mode;
  session().startSettingBattle(mode);
  game().state.setState(StateManager::STATE::BATTLE);
  return instance.get();
}

void MapBattleManager::SetInit() {
  // Stays off for the whole battle; destroyed() turns it on again.
  input().multiTouch = false;
  if (LayerSet* layers = LayerSet::getLayerSet()) layers->setFilterUIFrontBelow(true);
  // Reads the flag and clears it in one step, so that it counts for this battle only. Later code
  // asks isSaveBattle.
  isSaveBattle = std::exchange(session().m_isSaveBattle, false);
  const bool isBoss = mode_ == BATTLEMODE::PORTALBATTLE;
  // The party comes first, and when it fails no enemy is set up.
  if (!BattleInit() || !(isBoss ? PortalInit() : EnemyInit())) return BattleEnd(EndPattern::Error);
  createBG();

  const bool isNest = mode_ == BATTLEMODE::WAVEBATTLE;
  escapeButton->object().setActive(isNest);
  escapeButton->onClick.add(*this, [this] {
    sound.SE_Button_Tap();
    PressEscapeButton();
  });
  if (isNest) {
    // Minutes become seconds, so 3 gives 180. A continued nest keeps the seconds that TimerCheck
    // stored last.
    if (!isSaveBattle) session().nowNestTimer = static_cast<float>(session().nestChallengeTime * 60);
    setBattleTime(session().nowNestTimer);
  }
  // PortalInit has already started the music of a boss fight.
  if (!isBoss) sound.BGM_BATTLE(session().progress._isRare);
  sound.LOAD_SE(false);
  SendActionLog();
  // The monster is gone from the map, so the fight is saved now: closing the game must not lose it.
  session().beginBattle(battleDataManager, activeSkillManager);
  BattleSaveManager::BattleSave();
  // The routine waits for loading, so SetInit returns before the fight is ready.
  run(BattleInitCheck());
}

// False when no member can fight, or when the members' icons cannot be shown.
bool MapBattleManager::BattleInit() {
  const Save_UserData* saved = isSaveBattle ? &session().saveUserData : nullptr;
  if (!battleDeck->_BattleMonsterIcon.exists() || !battleDataManager->SetInit(saved)) return false;
  activeSkillManager->SetInit(battleDataManager->userDeckMonster);
  game().user->achievement.battleDataInit();
  // Comes after the skills and the counters have been set up afresh, so that the saved values are
  // the ones that remain.
  if (saved) saved->restore(*activeSkillManager, game().user->achievement);
  autoSystem.SetInit(*session().team());

  // Passed as a function, so that the effects can ask for the state of the moment instead of the
  // one at set-up.
  effectManager->SetInit([this] { return stops(BattleHolds::hitOnParty); });
  productionManager = object().add<BattleProductionManager>();
  uiUpdater->SetInit();
  battleDeck->UserDeckInit();
  skillManager->SetInit();
  // This clock asks for no hold, so seconds in which the battle is held count for the DPS too.
  every(object(), 1, [this](std::int64_t) {
    dps_.endSecond();
    uiUpdater->DPSUpdate(dps_.DPS());
  });
  return true;
}

// Starts loading the background picture. The battle does not wait for it.
void MapBattleManager::createBG() {
  const Template background = LoadManager::load("Prefabs/Battle/GStreetviewBG");
  if (!background) return;
  auto& loader = background.instantiate<GoogleStreetViewLoader>(canvasManager->_BackGroundPoint.get());
  loader.object().setSize(canvasManager->_BackGroundPoint->size());
  loader.nest->setActive(mode_ == BATTLEMODE::WAVEBATTLE);
  if (mode_ != BATTLEMODE::PORTALBATTLE) return loader.LoadMapStreetView();
  const auto& boss = session().portalProgressInfo->info;
  // A boss without a picture of its own gets the street view of its portal's position.
  if (boss.bg_image_info.empty())
    loader.LoadPortalStreetView(boss.portal_boss_id, boss.portal_info.latitude, boss.portal_info.longitude);
  else
    loader.LoadPortalBattleBG(boss.portal_boss_id, boss.bg_image_info);
}

// Used for the first enemy and, through EnemyCreate, for each later one of a nest. False means
// that the session has no enemy to offer.
bool MapBattleManager::EnemyInit() {
  const EnemyInfo* enemy = session().getNowEnemyInfo();
  if (!enemy) return false;
  // The saved data belongs to the enemy that was being fought when the battle was saved. Later
  // enemies of a continued nest must start with fresh data.
  const bool isFirst = !battleDataManager->battleEnemyData;
  battleDataManager->EnemyDataSet(*enemy, isSaveBattle && isFirst ? &session().saveEnemyData : nullptr);
  battleEnemy->SetInit();
  return true;
}

// The boss may have lost life to earlier attempts, and its time is already running.
bool MapBattleManager::PortalInit() {
  const auto& fight = session().portalProgressInfo;
  const std::optional<EnemyInfo> boss = fight ? fight->GetNowEnemyInfo() : std::nullopt;
  // The manager is created only when there is a boss. BattleStart later tells a boss fight by this
  // pointer.
  if (!boss || !(portalManager = PortalBattleManager::Create(object()))) return false;
  battleDataManager->PortalEnemyDataSet(*boss, fight->stat.remain_hp);
  battleEnemy->SetInit();
  portalManager->SetInit();
  // The time must be set before the timer starts, because BattleTimerStart looks at it.
  setBattleTime(static_cast<float>(fight->getEndTime()));
  BattleTimerStart();
  SoundManager::Instance()->BGMLoad(fight->nowBattleBGMID());
  return true;
}

// Reads the present enemy, so it can run only after EnemyInit or PortalInit.
void MapBattleManager::SendActionLog() const {
  const EnemyInfo& enemy = getNowBattleEnemy()->info;
  const std::string resumed = isSaveBattle ? " (Resume)" : "";
  const std::string named = enemy.name + "(" + enemy.id + ")";
  AppManager& app = AppManager::getInstance();
  if (mode_ == BATTLEMODE::PORTALBATTLE) {
    const auto& boss = session().portalProgressInfo->info;
    const bool isGuardian = boss.boss_type == Net::Api::PortalBattleData::BossType::Guardian;
    app.sendActionLog("PORTALBATTLE:ENTRY",
                      "PID:" + std::to_string(boss.portal_info.portal_id) +
                          "/PLv:" + std::to_string(boss.portal_info.portal_level) + "/" +
                          (isGuardian ? "主" : "ボス/Lv:" + std::to_string(boss.boss_level)),
                      named);
  } else if (mode_ == BATTLEMODE::WAVEBATTLE) {
    // The index is the difficulty, which must be from 0 to 3. Difficulty 2 with 30 minutes is
    // logged as "NORMAL/30min".
    static constexpr const char* levels[] = {"", "EASY/", "NORMAL/", "HARD/"};
    app.sendActionLog(
        "MONSTERSNEST:START" + resumed,
        levels[session().getNestDifficalty()] + std::to_string(session().nestChallengeTime) + "min", "");
  } else {
    app.sendActionLog(
        "MAPBATTLE:START" + resumed,
        named + " Lv:" + std::to_string(game().user->monsterLevel) + (enemy.isRare ? " Rare" : ""), "");
  }
}

// --- start

// Waits until everything is loaded. Each part reports ready also when its loading failed. Only a missing
// enemy figure makes the battle impossible.
Step<> MapBattleManager::BattleInitCheck() {
  co_await until([this] {
    return effectManager->isInitialized() && productionManager->isInitialized() && battleEnemy->isReady() &&
           sound._BATTLELoadFlag();
  });
  GameController::getInstance()->savePending();           // saves the map without the monster
  if (endPattern == EndPattern::PortalEscape) co_return;  // the player left with the back key during loading
  // This battle was already won when it was saved. The end is set by hand, because BattleEnd would
  // play the fanfare and the victory production again.
  if (session().progress.m_NowScoutTime) {
    endPattern = EndPattern::WIN;
    updateManager->isEnd = true;
    CreateScoutTime();
  } else if (!battleEnemy->getNowBattleActor()) {
    BattleEnd(EndPattern::Error);
  } else {
    uiUpdater->FadeAnimStart(true, [this] { BattleStart(true); });
  }
}

void MapBattleManager::BattleStart(bool isFirst) {
  using Plate = MonsterNameAppearance::MONSTER_FRIEND_TYPE;
  if (portalManager) portalManager->connection->APIRegularlyCheck();
  if (updateManager->isEnd) return;
  // The caller makes sure that the enemy lives: EnemyCreate leaves before this call when a hit has
  // already defeated it.
  const EnemyInfo& enemy = getNowBattleEnemy()->info;
  productionManager->SetMonsterNameProduction(*canvasManager->_UIPoint, enemy.name,
                                              enemy.pickupType == ACTOR_TEMPER::BAD ? Plate::EVIL_MONSTER
                                              : enemy.pickupType == ACTOR_TEMPER::EVENT
                                                  ? Plate::EVENT_MONSTER
                                                  : Plate::GOOD_MONSTER);
  if (portalManager)
    return StartProduction(APPEAR_TYPE::PORTAL_ENEMY_FIRST, [this] { CheckPortalBattleStart(true); });
  // The pause ends only after the entrance, so until then the parts are not updated. The nest's
  // timer starts with the first enemy alone; starting it for each one would add another tick per
  // second.
  StartProduction(isFirst ? APPEAR_TYPE::NORMAL_ENEMY_FIRST : APPEAR_TYPE::NORMAL_ENEMY, [this, isFirst] {
    updateManager->isPause = false;
    if (isFirst && mode_ == BATTLEMODE::WAVEBATTLE) BattleTimerStart();
  });
}

// When the production is missing, the enemy appears without it.
void MapBattleManager::StartProduction(APPEAR_TYPE type, Call then) {
  // These two types bring no enemy in, so they get neither its figure nor its life bar.
  const bool enters = type != APPEAR_TYPE::OUT && type != APPEAR_TYPE::TEXT_EFFECT_START;
  const Ref<Object> figure = enters ? battleEnemy->actorObject() : nullptr;
  const Ref<Object> lifeBar = enters ? battleEnemy->_EnemyHPObject : nullptr;
  // The callback is passed without std::move, because the fallback below still needs it when this
  // returns false.
  if (productionManager->StartProduction(*canvasManager->_ProductionPoint, type,
                                         BattleOrderLayer::Enemy_AttackFront,
                                         BattleOrderLayer::Enemy_AttackBack, figure, lifeBar, then))
    return;
  if (figure) figure->setActive(true), lifeBar->setActive(true);
  // The callback runs here as well, because the battle goes on from it.
  after(object(), 0.5f, std::move(then));
}

// --- time

void MapBattleManager::frame() {
  // Runs outside the update list. UsedHealItem checks the holds and the number of items itself.
  if (autoSystem.HealCheck(party())) UsedHealItem();
}

void MapBattleManager::BattleTimerStart() {
  // A boss fight or a continued nest can start with ten seconds or less on the clock.
  if (battleTime_ <= warningTime) uiUpdater->BattleTextAnimStart();
  every(object(), 1, [this](std::int64_t) { TimerCheck(); });
}

void MapBattleManager::setBattleTime(float seconds) {
  if (stops(BattleHolds::battleTimer)) return;
  // TimerCheck compares with exactly 0, which works for fractions only because of this limit: 0.4
  // seconds less 1 would be -0.6, and becomes 0.
  battleTime_ = std::max(seconds, 0.f);
  uiUpdater->BattleTimeUpdate(battleTime_);
}

void MapBattleManager::TimerCheck() {
  if (stops(BattleHolds::battleTimer)) return;
  setBattleTime(battleTime_ - 1);
  // Kept in the session, so that a saved nest can go on with the time it had left.
  session().nowNestTimer = battleTime_;
  // The flag is touched only once the time is low, so the loop starts on one tick: at 10 when
  // counting down from 11, and not again at 9.
  if (battleTime_ <= warningTime && !std::exchange(isHurrying_, true)) {
    sound.SE_COUNTDOWN_LOOP();
    uiUpdater->BattleTextAnimStart();
  }
  if (battleTime_ == 0) BattleTimeUp();
}

// When the time runs out, a nest is won and any other battle is lost.
void MapBattleManager::BattleTimeUp() {
  BattleEnd(mode_ == BATTLEMODE::WAVEBATTLE ? EndPattern::WIN : EndPattern::TimeUp);
}

// Runs also when the scene is closed during a battle.
void MapBattleManager::destroyed() {
  // A new battle may have begun while this layer was dying. The comparison keeps the old layer
  // from ending the new battle's session.
  if (rules().data == battleDataManager) session().endBattle();
  // The countdown may still be sounding when the scene closes in the last seconds.
  sound.SE_LOOP_STOP();
  input().multiTouch = true;
}

}  // namespace Orvane
