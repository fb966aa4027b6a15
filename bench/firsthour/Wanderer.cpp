/*
 * Plays the game on the client's own frames: a loop in playWhile calls act, which looks at the
 * world, handles the one situation it finds and lets some time pass. Calls to the server go
 * through ask, which keeps frames running until the answer is there, so they cost play time too. A
 * result screen sets teamIsDue_, and the next turn on the map clears it and looks after the team.
 * fightBegan_ holds the start of the running fight across turns, and what happens is written to
 * the diary for the caller to read.
 */
#include "bench/firsthour/Wanderer.h"

#include "engine/platform/linux/Walker.h"
#include "game/actor/ActorDetector.h"
#include "game/base/OrvaneCommon.h"
#include "game/battle_view/BattleDeckObject.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/gacha/scout/ScoutTimeManager.h"
#include "game/map/MapActors.h"
#include "game/map/MapController.h"
#include "game/net/api/CreateUser.h"
#include "game/net/api/DrawGacha.h"
#include "game/net/api/GetItemList.h"
#include "game/net/api/GetPortalList2.h"
#include "game/net/api/LoginBonusGet.h"
#include "game/net/api/MonsterCompose.h"
#include "game/net/api/PortalCheckin.h"
#include "game/net/api/SaveDeck.h"
#include "game/net/api/SaveSteps.h"
#include "game/net/api/ShopCalls.h"
#include "game/net/api/TrophyCalls.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

constexpr double walkingPace = 1.3;  // metres per second

UserGameInfo& user() { return *game().user; }
// Throws std::bad_cast if the current Location is not a Walker.
Walker& legs() { return dynamic_cast<Walker&>(Location::instance()); }

int stockOf(const char* item) {
  const auto stack = user().userItemInfo.find(item);
  return stack ? stack->value : 0;
}

// Compares the id inside each monster, because the box may be keyed by something other than the
// type.
bool owns(const std::string& monsterId) {
  return std::ranges::any_of(user().userMonsterInfo.monsterDic,
                             [&](const auto& entry) { return entry.second->id == monsterId; });
}

}  // namespace

// Sends a call and turns frames until it is answered, so the caller can use the answer on its next
// line. A refusal becomes an exception and ends the run instead of distorting its figures.
template <class Call, class... Arguments>
typename Call::Response Wanderer::ask(const Arguments&... arguments) {
  const auto call = send<Call>(nullptr, arguments...);
  hands_.waitFor("an answer", [&] { return !call->isProcessing(); });
  if (!call->GetResponse().success) throw std::runtime_error("refused: " + call->GetResponse().message);
  return call->GetResponse();
}

// The steps are set first and then sent, since SaveSteps takes them from the user. The home scene
// has to be reached through Download before MainGame is requested.
Wanderer::Wanderer(App& app) : app_(app), hands_([&app] { app.frame(); }) {
  ask<CreateUser>("");
  user().setTutorialStep(2);
  user().setUserStep("FstMyPage", 1);
  user().setUserStep(OrvaneCommon::USERSTEP_FirstMovie, 1);
  ask<SaveSteps>(user());
  game().state.isInformation = true;
  AppManager::getInstance().changeScene("Download");
  hands_.waitFor(
      "home", [] { return game().state.state == StateManager::STATE::MYPAGE; }, 3000);
  AppManager::getInstance().changeScene("MainGame");
  // Set last, so that the account, the download and the home scene do not count as play.
  began_ = world().time();
}

double Wanderer::now() const { return world().time() - began_; }

// Lets time pass in frames of normal length, because with longer ones the player has only half as many fights
// in an hour.
void Wanderer::pass(double seconds) {
  // The tolerance keeps rounding in the sum of frame times from costing one more frame.
  for (const double end = now() + seconds; now() < end - 0.01;) app_.frame();
}

void Wanderer::playUntil(double seconds) {
  // The limit counts from the start of play, not from this call, and the last turn may run past
  // it.
  playWhile([&] { return now() < seconds; });
}

void Wanderer::playDay(std::size_t fights, int portals) {
  constexpr double day = 86400;
  const std::size_t enough = diary.fights.size() + fights;
  // Stopping in a battle or on a result screen would leave collect without a usable map and the
  // team's care pending.
  const auto isBusy = [this] {
    return teamIsDue_ || MapBattleManager::getInstance() || !game().state.isMap();
  };
  // Nests do not count towards the fights, since they go to a list of their own.
  playWhile([&] { return diary.fights.size() < enough || isBusy(); });
  collect(portals);
  shop();
  lookAfterTeam();
  // One long frame ends at the next multiple of a day: at 5000 seconds it lasts 81400.
  app_.frame(static_cast<float>(day - std::fmod(now(), day)));
}

void Wanderer::collect(int portals) {
  const GeoPos here = MapController::instance->GetMapCenterCoord();
  // The loop binds to a member of the returned response, which keeps the whole temporary alive
  // while the check-ins run.
  for (const auto& portal :
       ask<GetPortalList2>(here.Latitude, here.Longitude, portals, 1000, false).portal_infos)
    ask<PortalCheckin>(portal.portal_id, PortalCheckin::CheckinType::CheckIn).updated.apply();
  ask<LoginBonusGet>();
  ask<TrophyStatus>(true, true, 0);
  ask<ReceivePresent>().updated_info.value().apply();
}

void Wanderer::playWhile(const std::function<bool()>& goesOn) {
  // Without this, the long frame at the end of playDay would count as time away from the map and
  // could raise the alarm below.
  lastOnMap_ = now();
  while (goesOn()) {
    act();
    if (now() - lastOnMap_ > 600) throw std::runtime_error("stuck: " + App::locks());
  }
}

// Turns a failed tap into false, so that callers can try something else. Other exceptions pass
// through.
bool Wanderer::tap(const char* path) {
  try {
    hands_.tapPath(path);
    return true;
  } catch (const ScriptFailure&) {
    return false;
  }
}

// The order of the tests matters: windows that can lie over a scene are dealt with before the
// result, the battle or the map beneath them. A scout is looked for inside the battle object, so
// it has to be tested before an ordinary fight.
void Wanderer::act() {
  MapBattleManager* battle = MapBattleManager::getInstance();
  if (Object* guide = world().find("NaviWindow(Clone)")) {
    guide->call("onEventClick");
    pass(2);
  } else if (game().state.isDialog) {
    pass(1);
    tap("UIButtonOK");
    pass(0.4);
  } else if (world().find("N_UIMonsterDetail(Clone)")) {
    pass(3);
    tap("N_UIMonsterDetail(Clone)/UIPageFooter(Clone)/Extra1");
  } else if (game().state.state == StateManager::STATE::RESULT) {
    pass(2);
    // The screen may have closed by itself during the two seconds, and then the key would go to
    // the map.
    if (!game().state.isMap()) hands_.pressKey(key::back);
    teamIsDue_ = true;
  } else if (auto* scout = battle ? battle->object().findInChildren<ScoutTimeManager>() : nullptr) {
    court(*scout);
  } else if (battle) {
    fight(*battle);
  } else if (MapController::instance && game().state.isMap()) {
    lastOnMap_ = now();
    // The flag is cleared before the work, so one result leads to one round of care.
    std::exchange(teamIsDue_, false) ? lookAfterTeam() : roam();
  } else {
    pass(1);
    if (!game().state.isMap()) hands_.tapAt({0, -300});  // a production may be waiting for a tap
  }
  if (!diary.firstRankUp && user().level > 1) diary.firstRankUp = now();
}

void Wanderer::fight(MapBattleManager& battle) {
  const bool onMap = battle.nowBattleMode() == BATTLEMODE::MAPBATTLE;
  // A fight on the map also ends here once its enemies are dead, without waiting for isEnd.
  if (fightBegan_ && (battle.updateManager->isEnd || (onMap && battle.EnemyDeadCheck()))) {
    if (onMap) {
      const EnemyInfo& enemy = *game().battle->getNowEnemyInfo();
      diary.fights.push_back(
          {now() - *fightBegan_, battle.endPattern == MapBattleManager::EndPattern::Lose, enemy.rarity});
      diary.met.insert(enemy.pickupMonsterID);
    } else {
      const BattleManager& session = *game().battle;
      diary.nests.push_back(
          {session.getNestDifficalty(), session.progress.deletedEnemy, now() - *fightBegan_});
    }
    fightBegan_.reset();
  }
  if (battle.stops(BattleHolds::frameSteps)) return pass(0.2);
  // The clock starts at the first turn in which the battle is not held, so an introduction does
  // not lengthen the fight.
  if (!fightBegan_) fightBegan_ = now();
  if (!diary.firstFight) diary.firstFight = now();

  // Without a ready skill the tap goes to this fixed point. With several, the last one in the
  // deck's order wins, because the loop does not stop at the first.
  Vec2 target{0, 60};
  for (const auto& [place, member] : battle.battleDataManager->userDeckMonster)
    if (member->m_SkillOkFlag) target = battle.battleDeck->pointOf(place).worldPosition();
  const double before = now();
  // Strictly below half: 49 of 100 is hurt, 50 is not. Without a heal left he goes on attacking.
  const bool hurt = battle.party().hp * 2 < battle.party().maxHP && battle.party().getNowItemValue() > 0;
  // If the heal button cannot be tapped, the turn is still used for the target.
  if (!hurt || !tap("Hud/Heal")) hands_.tapAt(target);
  while (now() - before < 0.33) hands_.wait(1);
}

// Takes one step of a scout per call, depending on its state. Monsters he already owns are
// declined, or left without a gift.
void Wanderer::court(ScoutTimeManager& scout) {
  using enum ScoutTimeManager::ScoutTimeState;
  const bool wanted = !owns(game().battle->getNowEnemyInfo()->pickupMonsterID);
  const int diamonds = user().userInfo.gamePurchase;
  if (scout.state() == FriendChange) {
    tap(wanted && diamonds > 1 ? "FriendChange/Yes" : "FriendChange/No");
  } else if (scout.state() == Selecting) {
    const UsedGiftInfo& gifts = scout._GiftSelection->chosen();
    const auto gives = [&](GiftGrade grade, const char* button) {
      return gifts.gift(grade).chosen < gifts.gift(grade).stock && tap(button);
    };
    // At a rate of 55 with two gifts he adds a third; at 60, or with three gifts, he stops adding.
    const bool more = wanted && gifts.successRate() < 60 && gifts.GiftCountCheck() < 3;
    // Tries the grades in this order and leaves at the first success, so that the next turn
    // decides with the new rate.
    if (more &&
        (gives(COMMON, "Choice/Common") || gives(RARE, "Choice/Rare") || gives(CHARISMASTAR, "Choice/Star")))
      return;
    if (more && gifts.GiftCountCheck() == 0 && diamonds > 0) tap("Choice/Star");
    tap(gifts.GiftCountCheck() > 0 ? "Choice/Scout" : "Choice/Exit");
  } else if (scout.state() == Joined && tap("Comment/Next")) {
    // Counted only when the button was really tapped, so turns spent waiting for it add nothing.
    ++diary.recruits;
    if (!diary.firstRecruit) diary.firstRecruit = now();
  }
  pass(1);
}

void Wanderer::roam() {
  const MapController& map = *MapController::instance;
  const auto offset = [&](const Object& actor) { return actor.localPosition() - map.mapViewScreenSizeHalf; };
  const auto* rare = user().mapSpawnList.getMapSpawnInfoRare();
  const Object* prize = rare ? MapActors::findMapEnemyObject(rare->m_actorGuid) : nullptr;
  // The rare monster counts as distance 0, so it wins over anything that is merely near.
  const auto distance = [&](const Object& actor) { return &actor == prize ? 0 : offset(actor).length(); };
  Object* nearest = nullptr;
  for (const auto& actor : map.listOfActor->children()) {
    const bool tempts = actor->tag == "Monster" || (actor->tag == "Nest" && !isNewcomer());
    if (tempts && (!nearest || distance(*actor) < distance(*nearest))) nearest = actor.get();
  }
  if (!nearest) {
    // Matches the one second that passes at the end of this turn.
    diary.idle += 1;
  } else if (map.IsInnerObjectActiveArea(offset(*nearest), 0)) {
    // Calls the event directly, because another actor may cover this one.
    ActorDetector& view = nearest->get<ActorDetector>();
    // The finished nests choose the difficulty: after four of them, 4 % 3 gives 1. Both choices
    // have to be made before the event that opens the nest.
    user().monsterNestInfo.SetCurrentLevel(static_cast<SELECT_LEVEL>(diary.nests.size() % 3));
    user().monsterNestInfo.SetCurrentTime(SELECT_TIME::TIME_3MIN);
    nearest->tag == "Nest" ? view.onMonsterNestEventClick() : view.onMonsterEventClick();
  } else {
    const GeoPos goal = map.LocalToCoord(offset(*nearest), map.GetMapCenterCoord());
    // The goal is set anew each turn, about 1.3 metres apart, so he turns at once when a better
    // target appears.
    legs().walkTo({goal.Latitude, goal.Longitude}, walkingPace);
  }
  pass(1);
}

// Drawing comes first so that new monsters can join the team, and feeding last so that the food
// goes to a present member.
void Wanderer::lookAfterTeam() {
  if (!isNewcomer()) draw();
  formTeam();
  if (!isNewcomer()) feedTeam();
}

// Once a day: buys experience for a third of his coins, and replaces some of the heals.
void Wanderer::shop() {
  // A count of zero or less sends nothing, which lets the callers pass plain differences.
  const auto buy = [this](const char* offer, int count) {
    if (count > 0) user().money = ask<ShopPurchase>(offer, count).have_coin;
  };
  // 5000 coins give 5000 / 3 / 300 = 5 pieces; from 9000 coins on the limit of 10 applies.
  buy("4004", std::min<int>(user().money / 3 / 300, 10));
  if (user().level >= 10) {
    user().userDeckInfo.getSelectDeck()->heal_item_id = "502";
    ask<SaveDeck>(user());
    // Fills the stock up to three with at most half of the coins left after the first purchase:
    // with one in stock and 4000 coins he buys two.
    buy("4002", std::min<int>(3 - stockOf("502"), user().money / 2 / 900));
  }
  // A purchase only updates the coins here, so the items are fetched anew before feedTeam looks at
  // them.
  user().userItemInfo.itemList = ask<GetItemList>().items;
}

// Draws gachas, but keeps a few diamonds for enemies that cost one.
void Wanderer::draw() {
  const auto drawAt = [this](int gacha) {
    ask<DrawGacha>(gacha, 1).updated_info.value().apply();
    pass(15);
  };
  // Each gacha is drawn at most once per call, and each condition is read after the draws before
  // it.
  if (stockOf("201") > 0) drawAt(3001);
  if (user().userInfo.gamePurchase >= 80) drawAt(1001);
  if (user().money >= 6000) drawAt(2002);
}

void Wanderer::formTeam() {
  std::vector<std::shared_ptr<MonsterInfo>> box;
  for (const auto& [key, monster] : user().userMonsterInfo.monsterDic) box.push_back(monster);
  // Sorts by the present attack plus the attack at the last level.
  std::ranges::stable_sort(box, std::greater(), [](const auto& one) { return one->attack + one->maxAttack; });
  bool changed = false;
  DeckInfo& team = *user().userDeckInfo.getSelectDeck();
  // With fewer monsters than places, the remaining places keep what they hold.
  for (std::size_t place = 0; place < std::min(box.size(), team.member.size()); ++place) {
    // Compared before initMember overwrites the place. Members that stay are initialised again
    // too, but do not cause a save.
    changed |= team.member[place].m_monsterKey != box[place]->actorGuid;
    team.member[place].initMember(*box[place]);
  }
  if (changed) ask<SaveDeck>(user());
}

void Wanderer::feedTeam() {
  std::shared_ptr<MonsterInfo> youngest;
  for (const DeckMember& member : user().userDeckInfo.getSelectDeck()->member) {
    const auto monster = user().userMonsterInfo.getMonsterInfo(member.m_monsterKey);
    // Skips empty places and fully grown monsters; among equals the first in the team is fed.
    if (monster && monster->level < monster->levelMax && (!youngest || monster->level < youngest->level))
      youngest = monster;
  }
  OrderedMap<std::string, int> food;
  for (const char* item : {"301", "302", "303"})
    if (stockOf(item) > 0) food[item] = stockOf(item);
  if (!youngest || food.empty()) return;
  // The whole stock goes to one monster. The answer is copied into the existing object, so others
  // who share it see the new values.
  const auto fed = ask<MonsterCompose>(youngest->actorGuid, food);
  *youngest = *fed.monster;
  user().userItemInfo.itemList = fed.items;
}
