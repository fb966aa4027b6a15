/*
 * Runs scout time as one chain of coroutines: `play` prepares the scene, awaits `scout` and then
 * gives control back to the battle, however the scout ended. The buttons only store an answer in
 * `accepted_`, for which `choice` waits. What is visible and whether input counts changes through
 * `enter`. The progress of the battle holds two marks, `nowState` and `m_ScoutCallFlag`, which are
 * saved before the calls to the server and decide where a restarted scout time goes on.
 */
#include "game/gacha/scout/ScoutTimeManager.h"

#include "game/actor/ActorDetector.h"
#include "game/audio_fx/BattleSoundProduction.h"
#include "game/base/Flag.h"
#include "game/battle/BattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/gacha/GachaSteps.h"
#include "game/gacha/scout/ScoutAnimationProduction.h"
#include "game/ui/dialogs/Awaited.h"

namespace Orvane {

COMPONENT(ScoutTimeManager)

namespace {

using State = ScoutTimeManager::ScoutTimeState;
using Progress = BattleProgressInfo::BattleProgressState;
using ErrorCode = Net::Api::OrvApiConst::ErrorCode;
using Sound = BattleSoundProduction;

struct Look {
  bool namePlate, friendPanel, gifts, stand, comment, listens;
};

// Indexed by the value of the state, so the rows must keep the order of the enum. Offering is
// Selecting without input: the gifts stay in view during questions and calls.
constexpr std::array<Look, 7> looks{{
    // clang-format off
    //                  name   friend gifts  stand  comment listens
    /* Init         */ {false, false, false, false, false,  false},
    /* Watching     */ {true,  false, false, false, false,  false},
    /* FriendChange */ {true,  true,  false, false, false,  true},
    /* Selecting    */ {true,  false, true,  true,  false,  true},
    /* Offering     */ {true,  false, true,  true,  false,  false},
    /* Collecting   */ {false, false, false, true,  false,  false},
    /* Joined       */ {false, false, false, false, true,   true},
    // clang-format on
}};

BattleProgressInfo& progress() { return game().battle->progress; }

}  // namespace

bool ScoutTimeManager::ScoutTimeCreate(Object& parent, const std::string& enemyID, Battle battle) {
  const EnemyInfo* enemy = game().master.getEnemyInfo(enemyID);
  const Template layer = LoadManager::load("Prefabs/ScoutTime/ScoutTimeObject");
  // Checked before anything is made. On false no routine runs and `battle.end` is not called, so
  // the caller has to go on by itself.
  if (!enemy || !layer) return false;
  auto& made = layer.instantiate<ScoutTimeManager>(&parent);
  made.object().setWorldPosition({});
  made.battle_ = std::move(battle);
  made.nowScoutEnemyInfo_ = *enemy;
  // Comes last, because `play` uses the battle and the enemy set above.
  made.run(made.play());
  return true;
}

// --- the states

void ScoutTimeManager::enter(State state) {
  nowState_ = state;
  const Look& look = looks.at(static_cast<std::size_t>(state));
  _enemyNamePlate->object().setActive(look.namePlate);
  _FriendChangeObject->object().setActive(look.friendPanel);
  _ScoutTimeObject->setActive(look.gifts);
  _GiftStand->setActive(look.stand);
  _EnemyComment->object().setActive(look.comment);
  _thisCanvas->interactable = look.listens;
  // Still empty when `play` enters Init for the first time, before `SetInit` has loaded it.
  if (!animationProduction_) return;
  animationProduction_->_BackGroundAnim->setActive(look.stand);
  animationProduction_->_GageAnim->setActive(look.gifts);
}

// Shows that state until one of its two buttons is pressed. The first press counts.
Step<bool> ScoutTimeManager::choice(State state) {
  // Must come before `enter`, which switches the input on. An answer left from an earlier choice
  // would end the wait at once.
  accepted_.reset();
  enter(state);
  co_await until([this] { return accepted_.has_value(); });
  co_return *accepted_;
}

void ScoutTimeManager::accept() {
  // Takes the input away with the first press, so a second press, or the other button, returns
  // here until `enter` allows input again.
  if (!std::exchange(_thisCanvas->interactable, false)) return;
  nowState_ == State::Selecting ? Sound::SE_PUSH_SCOUT() : Sound::SE_Button_Tap();
  accepted_ = true;
}

void ScoutTimeManager::decline() {
  if (!std::exchange(_thisCanvas->interactable, false)) return;
  Sound::SE_Button_Cancel();
  accepted_ = false;
}

// Back counts as `decline`, but only while the state listens.
bool ScoutTimeManager::backPressed() {
  if (!_thisCanvas->interactable) return false;
  decline();
  return true;
}

Step<> ScoutTimeManager::fade(bool fadeIn, float seconds) {
  // Nothing to do when the screen is already as wanted: `fade(false)` on a black screen returns at
  // once.
  if (dark_ != fadeIn) co_return;
  // `dark_` changes only when the battle reports the end of the fade, and that is what the wait
  // below looks for.
  battle_.fade(fadeIn, whileAlive([this, fadeIn] { dark_ = !fadeIn; }), seconds);
  co_await until([this, fadeIn] { return dark_ != fadeIn; });
}

// --- the course of scout time

Step<> ScoutTimeManager::play() {
  enter(State::Init);
  const bool ready = co_await SetInit();
  if (ready) co_await scout();
  // Also reached when `SetInit` failed. The screen is then still black, and only `end` remains to
  // be called.
  co_await TransitonResult();
}

Step<> ScoutTimeManager::TransitonResult() {
  _thisCanvas->interactable = false;
  co_await fade(false);
  battle_.end();
}

Step<bool> ScoutTimeManager::SetInit() {
  const EnemyInfo& enemy = nowScoutEnemyInfo_;
  Sound::BGM_SCOUT();
  _enemyNamePlate->SetInit(enemy);
  _FriendChangeObject->SetInit(enemy);
  _EnemyComment->SetInit(enemy);
  _EnemyReaction->SetInit(enemy);

  const Flag answered;
  enemyActorDetector_ = game().createEnemyActorObject(_EnemyPoint.get(), enemy, 0, 0, MONSTERTYPE::ENEMY,
                                                      answered.raise(), MOTION::IDLE);
  const Template scenes = co_await bundleAsset("ui/battle", "ScoutAnimationProduction");
  if (scenes) animationProduction_ = scenes.instantiate<ScoutAnimationProduction>(_ObjectPoint.get());
  // `answered` lives in this coroutine, so the routine must not go on before the flag is raised.
  co_await until([this, &answered] { return answered.isRaised() && battle_.soundsLoaded(); });
  const Object* figure = enemyActorDetector_->actorObject();
  // The actor can have answered without a figure. `play` then skips the scout.
  if (!figure || !animationProduction_) co_return false;

  // Keeps the name plate at a readable height: a figure 300 high at scale 0.9 gives 270 and a
  // plate at 282 above the point, one of 100 counts as 200, one of 400 at scale 1 as 310.
  const float height = std::clamp(figure->size().y * figure->scale().y * enemyScale(), 200.f, 310.f);
  _enemyNamePlate->object().setLocalPosition(_EnemyPoint->localPosition() + Vec2{0, height + 12});
  enemyActorDetector_->object().setScale(enemyScale());
  co_return true;
}

// Leads through scout time until the enemy joins, runs away or the player gives up. When the game was closed
// during an offer, it begins with the result of that offer.
Step<> ScoutTimeManager::scout() {
  Scout::Reply last;  // the reply to the start or to the last offer
  bool offered = false;
  // An offer was under way when the progress was saved. If the server has no result for it, the
  // scout starts through `ScoutPhaseStart` instead.
  if (progress().m_ScoutCallFlag) {
    last = co_await Scout::CheckOffer();
    if (isUnanswered(*last)) co_return;
    offered = last->success;
  }
  if (offered) {
    // `ScoutPhaseStart` is skipped on this path, so its friendly icon and its fade are made up for
    // here.
    _enemyNamePlate->ChangeFriendIcon(true);
    co_await fade(true);
  } else {
    last = co_await ScoutPhaseStart();
    if (!last) co_return;
  }

  // After a fresh start the first pass has no answer to show and goes straight to `ScoutStart`.
  // Later passes first play the answer to the offer just made, and a refusal leads to the next
  // offer.
  for (;; offered = true) {
    if (offered) {
      co_await animationProduction_->ponder();
      if (last->result == Success) break;
      if (last->result != False) {
        co_await animationProduction_->runAway(enemyActorDetector_);
        _EnemyReaction->ViewReaction(last->result);
        co_await seconds(0.7);
        co_return;
      }
      co_await animationProduction_->refuse();
      _EnemyReaction->ViewReaction(last->result);
      co_await animationProduction_->showFailure();
    }
    // The rates come from the latest reply, so the meter follows what the server said after a
    // refusal.
    last = co_await ScoutStart(last->pickup_rate, last->escape_rate);
    if (!last) co_return;
  }
  co_await animationProduction_->join(enemyActorDetector_);
  co_await welcome(last);
}

// Shows the enemy's return, asks the player and starts the scout on the server. Nothing when the player
// refuses or the start fails.
Step<Scout::Reply> ScoutTimeManager::ScoutPhaseStart() {
  // A player who had agreed (and perhaps paid) before the game was closed is not asked again.
  bool agreed = progress().nowState == Progress::SCOUT_TIME;
  // `SecondAnim` shows the enemy again when its light has come.
  if (!agreed) enemyActorDetector_->object().setActive(false);
  // Runs beside the return of the enemy. It is awaited below, so that no question appears before
  // the screen is visible.
  Routine fadingIn = run(fade(true));
  if (!agreed) co_await animationProduction_->_Ending->SecondAnim(enemyActorDetector_, enemyScale());
  co_await fadingIn;

  // After a refused start the player has to agree anew, even if the agreement came from the saved
  // progress.
  for (;; agreed = false) {
    enter(State::Watching);
    if (!agreed) agreed = co_await ScoutTimeStart();
    if (!agreed) co_return nullptr;

    // Saved before the call: if the game closes during it, the next run finds SCOUT_TIME and does
    // not ask again.
    progress().nowState = Progress::SCOUT_TIME;
    BattleSaveManager::BattleSave();
    const Scout::Reply started = co_await Scout::ScoutTime_StartAPI(nowScoutEnemyInfo_.id);
    if (started->success) {
      // Takes away the friend panel, which stayed in view without input during the call.
      enter(State::Watching);
      _enemyNamePlate->ChangeFriendIcon(true);
      co_await animationProduction_->Start_ScoutStart();
      co_return started;
    }
    // The state stays SCOUT_TIME here, as the start may have reached the server. A refusal below
    // takes it back.
    if (isUnanswered(*started)) co_return nullptr;
    progress().nowState = Progress::SCOUT_INIT;
    co_await Scout::tellRefusal(started);
    // With too few diamonds the panel of an unfriendly enemy still leaves a choice. Other refusals
    // end the scout.
    const bool mayChooseAgain = nowScoutEnemyInfo_.pickupType != ACTOR_TEMPER::GOOD &&
                                started->errorcode == ErrorCode::OfferChance_Start_NotEnoughDia;
    if (!mayChooseAgain) co_return nullptr;
  }
}

Step<bool> ScoutTimeManager::ScoutTimeStart() {
  // Saying no to the diamonds brings the panel back. A heart needs no further question.
  while (nowScoutEnemyInfo_.pickupType != ACTOR_TEMPER::GOOD) {
    const bool wanted = co_await choice(State::FriendChange);
    if (!wanted) co_return false;
    if (_FriendChangeObject->hasHeart()) co_return true;
    const bool pays = co_await Scout::confirmDiamonds(FriendChangeObject::diamondQuestion);
    if (pays) co_return true;
  }

  // Reached only by a friendly enemy, since the loop above is otherwise left by returning.
  _EnemyReaction->tell("おや？仲間になりたそうだぞ？");
  co_await seconds(1.5);
  const bool wanted = co_await Scout::confirm("スカウトチャンス!?", "スカウトを行いますか？");
  if (wanted) co_return true;
  _EnemyReaction->tell("寂しそうに去っていった");
  sendActionLog();
  moveX(enemyActorDetector_->object(), 520, 1.5f).ease(Ease::inCubic);
  enter(State::Init);
  // As long as the walk above, which is not awaited, so the enemy is gone before the screen turns
  // black.
  co_await seconds(1.5);
  co_return false;
}

// One offer: lets the player choose gifts and gives them to the enemy. Nothing when the player gives up.
Step<Scout::Reply> ScoutTimeManager::ScoutStart(float pickUpRate, float escapeRate) {
  // Outside the loop, so each `continue` returns to the gifts already on the plates, while a new
  // offer begins with a fresh choice.
  _GiftSelection->SetInit(UsedGiftInfo(nowScoutEnemyInfo_, pickUpRate, escapeRate));
  for (;;) {
    const bool offers = co_await choice(State::Selecting);
    enter(State::Offering);
    if (!offers) {
      const bool leaves =
          co_await Scout::confirm("確認", "<color=#FFC000FF>スカウトせずに終了しますか？</color>");
      if (!leaves) continue;
      sendActionLog();
      co_return nullptr;
    }
    // Zero means that the owned gifts suffice, and the question is skipped.
    if (const int diamonds = _GiftSelection->chosen().getNowUsedDiaCount()) {
      const std::string question =
          "<color=#FFC000FF>カリスマスターが足りません</color>\n<color=#FFC000FF>" +
          std::to_string(diamonds) +
          "ダイヤ</color>を使って<color=#FFC000FF>カリスマスター</color>をおくりますか？";
      const bool pays = co_await Scout::confirmDiamonds(question);
      if (!pays) continue;
    }

    // Saved before the gifts are sent, so that a restarted game asks for the result instead of
    // offering again.
    progress().m_ScoutCallFlag = true;
    BattleSaveManager::BattleSave();
    const auto gifts = _GiftSelection->chosen().GetUsedItemDic();
    const Scout::Reply reply = co_await Scout::ScoutTime_OfferAPI(gifts);
    if (isUnanswered(*reply)) co_return nullptr;
    if (!reply->success) {
      co_await Scout::tellRefusal(reply);
      continue;
    }
    enter(State::Collecting);
    co_await _GiftSelection->AnimationCollect();
    // Hides the plates once they have met, before the light starts from there.
    enter(State::Init);
    co_await animationProduction_->Start_ItemLight(_GiftSelection->chosen().GiftCountCheck() == 0);
    co_return reply;
  }
}

Step<> ScoutTimeManager::welcome(Scout::Reply joined) {
  _EnemyReaction->ViewReaction(joined->result);
  co_await Scout::tellWhereabouts(joined);
  // The answer does not matter here: either button or back goes on.
  co_await choice(State::Joined);
  // Only a new monster that was not sent to the present box is introduced. The first test guards
  // the other two against a missing `pickup_info`.
  if (!joined->pickup_info || !joined->pickup_info->is_new || joined->pickup_info->via_present) co_return;

  // Leaves the screen black, so the fade in `TransitonResult` has nothing more to do.
  co_await fade(false, 0.1f);
  co_await introduceMonster(nowScoutEnemyInfo_.pickupMonsterID, false, UIMonsterDetail::BATTLE_RESULT);
}

// Sent when the player turns down a friendly enemy or leaves the choice of gifts, but not when the
// friend panel is declined.
void ScoutTimeManager::sendActionLog() const {
  AppManager::getInstance().sendActionLog("SCOUT:CANCEL",
                                          nowScoutEnemyInfo_.name + "(" + nowScoutEnemyInfo_.id + ")");
}

}  // namespace Orvane
