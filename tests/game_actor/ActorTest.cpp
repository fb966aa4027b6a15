/*
 * Checks the figures on the map and their effects in the running game: loading, motions, touches,
 * the way from a tapped monster to its battle, and portals. The fixture starts the game on the map
 * with an object tagged as the list of actors, under which views made without a parent end up.
 * Much of this is finished by callbacks some frames later, so the tests count calls, run frames
 * and check both that an end comes and that it comes once. What a tap starts goes through the
 * shared tapTargets(), which the tests replace with their own functions.
 */
#include "engine/draw/DrawOrder.h"
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/EffMonster.h"
#include "game/audio_fx/ScreenEffects.h"
#include "game/battle/BattleManager.h"
#include "game/battle/MonsterController.h"
#include "game/data/PortalInfo.h"
#include "tests/GameTest.h"

namespace {
using namespace Orvane;
using MAPSTATE = StateManager::MAPSTATE;

struct ActorTest : GameTest {
  ActorTest() {
    loadContent();
    game().initGame();
    game().state.setState(StateManager::STATE::MAP);
    list.tag = "ListOfActor";
  }
  // The targets are shared by the whole program and the tests' functions refer to their local
  // variables, so they must be cleared.
  ~ActorTest() override { ActorDetector::tapTargets() = {}; }

  // A common monster; the last argument asks for a rare one.
  static EnemyInfo wild() { return *MonsterController::drawingEnemy(1, 0, false); }
  ActorDetector& shown(const EnemyInfo& enemy, MONSTERTYPE type = MONSTERTYPE::MAPPOP, float x = 0) {
    ActorDetector& view = game().createEnemyActorObject(nullptr, enemy, x, 0, type, {}, MOTION::IDLE);
    // Long enough for the figure to load and for the effect of its appearing, which takes about 27
    // frames, to end.
    player.wait(40);
    return view;
  }
  // Runs frames until the callback has counted up, and gives 200 if it doesn't come.
  int framesUntil(const int& calls) {
    int frames = 0;
    for (; calls == 0 && frames < 200; ++frames) player.wait(1);
    return frames;
  }

  Object& list = world().create("List");
  EffectManager& effects = EffectManager::getInstance();
};

TEST_F(ActorTest, ALoadAnswersOnceAlsoWhenItFailsAndNotWhenTheViewHasGone) {
  expectedErrors = {"Failed to GetAsset"};
  std::vector<bool> answers;
  const auto note = [&](Object* figure) { answers.push_back(figure != nullptr); };
  EnemyInfo unknown = wild();
  // There is no figure for this id, so its load fails.
  unknown.objid = 1;
  game().createEnemyActorObject(nullptr, wild(), 0, 0, MONSTERTYPE::UI, note, MOTION::IDLE);
  auto& failed = game().createEnemyActorObject(nullptr, unknown, 0, 0, MONSTERTYPE::UI, note, MOTION::APPEAR);
  // Destroyed before its load is done, so it must not answer.
  game().createEnemyActorObject(nullptr, wild(), 0, 0, MONSTERTYPE::UI, note, MOTION::IDLE).destroy();
  // Answers come in a later frame and not within the call that asks for the figure.
  EXPECT_TRUE(answers.empty());
  player.wait(10);
  EXPECT_EQ(answers, (std::vector{true, false}));
  EXPECT_EQ(world().allTagged("Actor").size(), 1u);
  EXPECT_EQ(world().findType<Skeleton>()->object().parent()->parent(), &list) << "no figure is left astray";

  int ends = 0;  // an effect without a figure must still end
  effects.setEffect(EffectManager::VANISH, failed.object(), [&] { ++ends; });
  failed.setMotion(MOTION::ATTACK);
  player.wait(60);
  EXPECT_EQ(ends, 1);
}

TEST_F(ActorTest, MotionsEndAsTheyShould) {
  ActorDetector& view = shown(wild(), MONSTERTYPE::ENEMY);
  Skeleton& figure = *view.skeletonAnimation();
  EXPECT_TRUE(view.setMotion(MOTION::DAMAGE2));
  // The motion is already running, so it is not started again.
  EXPECT_FALSE(view.setMotion(MOTION::DAMAGE2));
  EXPECT_EQ(figure.flash.a, 1);
  player.wait(20);
  // A hit ends by itself: the figure stands again and its white flash is gone.
  EXPECT_EQ(figure.current(), "st_stand");
  EXPECT_EQ(figure.flash.a, 0);

  int ends = 0;
  const auto count = [&](MOTIONSTATE) { ++ends; };
  view.setMotion(MOTION::APPEARBOSS, count);
  player.wait(15);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(view.motionID(), MOTION::IDLE);
  EXPECT_EQ(view.object().scale(), (Vec2{2, 2}) * view.baseScale);

  view.setMotion(MOTION::VANISH, count);
  // Replaces the vanishing, whose callback is then dropped and whose fading is undone.
  view.setMotion(MOTION::ATTACK, count);
  player.wait(20);
  EXPECT_EQ(ends, 1) << "another motion came in between";
  EXPECT_EQ(figure.color.a, 1);
  view.setMotion(MOTION::VANISH, count);
  player.wait(20);
  // One end from the boss's appearing and one from this undisturbed vanishing.
  EXPECT_EQ(ends, 2);
  EXPECT_EQ(figure.color.a, 0);
}

TEST_F(ActorTest, ATouchFindsTheOneInFrontAndItsAreaGrowsForASecond) {
  ActorDetector &left = shown(wild()), &right = shown(wild(), MONSTERTYPE::MAPPOP, 10);
  left.setLayer("Default", 202);
  right.setLayer("Default", 201);
  // Both figures cover the point; the higher order, 202 against 201, decides.
  EXPECT_EQ(ActorDetector::at(list, {5, 30}), &left);
  left.setRenderEnable(false);
  EXPECT_EQ(ActorDetector::at(list, {5, 30}), &right);

  const Vec2 beside{right.actorObject()->worldBounds().right() + 10, 30};
  EXPECT_FALSE(right.contains(beside));
  // A tap widens the area that takes touches. It still holds 15 + 10 = 25 frames after the first
  // tap and is over at 33, although a second tap came in between.
  right.setTapAction();
  player.wait(15);
  right.setTapAction();
  player.wait(10);
  EXPECT_TRUE(right.contains(beside));
  player.wait(8);
  EXPECT_FALSE(right.contains(beside)) << "the second tap does not put it off";
}

TEST_F(ActorTest, ATappedMonsterLeadsToItsBattleOrGivesTheMapBack) {
  // Whether the monster is rare and whether the battle begins.
  for (const auto& [rare, begins] : {std::pair(false, true), {true, true}, {false, false}}) {
    EnemyInfo enemy = *MonsterController::drawingEnemy(1, 0, rare);
    enemy.lat = 35, enemy.lng = 139;
    MapSpawnList& spawns = game().user->mapSpawnList;
    spawns.addMapSpawn({.m_actorGuid = enemy.actorGuid, .m_bEnable = true, .m_enemyID = enemy.id});
    // A round in which the battle begins leaves the map in EVENT, so it is set back for the next.
    game().state.setMapState(MAPSTATE::DEFAULT);
    int asked = 0;
    ActorDetector::tapTargets().startBattle = [&asked, begins = begins] { return ++asked, begins; };
    // A Ref turns false when its object is gone, so it can still be asked after the battle has
    // taken the view away.
    const Ref<ActorDetector> view = shown(enemy);
    view->onMonsterEventClick();
    // The second tap comes while the first is being dealt with and must not ask for another
    // battle.
    view->onMonsterEventClick();
    EXPECT_EQ(game().state.mapState, MAPSTATE::EVENT);
    player.wait(40);
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(game().battle->getNowEnemyInfo()->id, enemy.id);
    const auto report = game().battle->getApiBattleInfo();
    EXPECT_EQ(std::pair(report.latitude, report.longitude), std::pair(enemy.lat, enemy.lng));
    EXPECT_EQ(report.battle_type, rare ? 2 : 1);
    EXPECT_EQ(static_cast<bool>(view), !begins);
    EXPECT_EQ(game().state.mapState, begins ? MAPSTATE::EVENT : MAPSTATE::DEFAULT);
    // Only a common monster whose battle begins leaves the list of spawns; a rare one stays, as
    // does one whose battle was refused.
    EXPECT_EQ(spawns.getMapSpawnInfo(enemy.actorGuid) != nullptr, rare || !begins);
    EXPECT_FALSE(world().find("eff_MapVanish(Clone)"));
  }

  // Replaces the last round's function, whose counter no longer exists, by one that fails the test
  // if it is called.
  ActorDetector::tapTargets().startBattle = [] { return ADD_FAILURE(), true; };
  ActorDetector& expiring = shown(wild());
  expiring.onMonsterEventClick();
  player.wait(5);
  // The monster goes while its vanishing still plays. No battle may follow, and the map must be
  // given back.
  expiring.destroyActorObject(false);
  player.wait(40);
  EXPECT_EQ(game().state.mapState, MAPSTATE::DEFAULT);
}

TEST_F(ActorTest, WithoutItsEffectsAMonsterIsSeenAndFoughtAllTheSame) {
  resources().forget("Prefabs/Effect/eff_MapEmerge", ".xml");
  resources().forget("Prefabs/Effect/eff_MapVanish", ".xml");
  expectedErrors = {"eff_Map"};
  int battles = 0;
  ActorDetector::tapTargets().startBattle = [&battles] { return ++battles, true; };
  ActorDetector& view = shown(wild());
  EXPECT_TRUE(view.isRenderEnabled());
  view.onMonsterEventClick();
  // With no effect to wait for, the battle begins within a few frames.
  player.wait(3);
  EXPECT_EQ(battles, 1);
}

TEST_F(ActorTest, APortalShowsItsSignsAndDoesNotKeepItsRecordAlive) {
  auto portal = std::make_shared<PortalInfo>();
  portal->theme_id(2);
  ActorDetector& view = game().createPortalActorObject(portal, 0, 0);
  player.wait(3);
  // A portal has no such motion, so the call is refused.
  EXPECT_FALSE(view.setMotion(MOTION::ATTACK));
  // Draws the portal with the given sign and level and gives the whole picture, so that two looks
  // can be compared.
  const auto look = [&](int object, int level) {
    view.setPortalMotion(MOTION::PORTAL_IDLE, object, level, false, true);
    return screen().shot(world())->encodePng();
  };
  // Levels above 99 look like 99. 42 against 24 shows that the order of the digits counts, and the
  // unknown sign 4711 looks like none.
  EXPECT_TRUE(look(2, 150) == look(2, 99));
  EXPECT_FALSE(look(2, 42) == look(2, 24));
  EXPECT_FALSE(look(2, 7) == look(0, 7));
  EXPECT_TRUE(look(4711, 7) == look(0, 7));
  portal.reset();
  // The view only watches the record, so it is gone once the test lets go; a click after that must
  // still be harmless.
  EXPECT_FALSE(view.actor());
  view.onPortalEventClick();
}

TEST_F(ActorTest, EffectsCallBackOnceAtTheirTime) {
  using enum EffectManager::EFFECT;
  Object& view = shown(wild()).object();
  int calls = 0;
  // Takes any arguments, as the effects hand different things to their callbacks.
  const auto count = [&calls](auto&&...) { ++calls; };
  const auto arrived = [&calls](EffLogUI* banner) {
    ++calls;
    // The banner must have arrived when it calls back, not be still on its way.
    EXPECT_EQ(banner->object().localPosition(), Vec2(40, 200));
  };
  // A name, the start and the frames until the callback. An effect whose prefab is missing must
  // call back as well, after about one frame.
  const std::tuple<const char*, std::function<void()>, int> cases[] = {
      {"emerge", [&] { effects.setEffect(EMERGE, view, count); }, 27},
      {"vanish", [&] { effects.setEffect(VANISH, view, count); }, 27},
      {"text", [&] { effects.setEffect(SIMPLETEXT, list, count, "あ"); }, 45},
      {"banner", [&] { effects.SetEffectTextUI(BATTLE_WIN, list, count); }, 90},
      {"moved banner",
       [&] {
         effects.SetEffectTextUI(BATTLE_LOSE, list, arrived)->LogMoveAnimation({40, 200}, 1, true);
       },
       30},
      {"cover", [&] { effects.SetEffect(BATTLE_START, list, count); }, 51},
      {"stage", [&] { EffStageLevelOpen::create(list, 3, count); }, 78},
      {"missing", [&] { EffLogUI::CreateLogUI(list, "nothing", count); }, 1},
  };
  expectedErrors = {"Effect/nothing"};
  for (const auto& [name, start, frames] : cases) {
    calls = 0;
    start();
    EXPECT_NEAR(framesUntil(calls), frames, 2) << name;
    // Longer than any of the effects, so a second call would show.
    player.wait(100);
    EXPECT_EQ(calls, 1) << name;
  }
}

TEST_F(ActorTest, EffectsThatNobodyWaitsForGoAndThoseOfADeadParentAreSilent) {
  using enum EffectManager::EFFECT;
  effects.setEffect(LEVELUP, list);
  effects.setEffect(SIMPLETEXT, list, {}, "あ");
  effects.SetEffectTextUI(GET, list);
  effects.SetEffect(BATTLE_START, list);
  effects.CreateSkillEffect("Burst", list, {}, 0, 1);
  // One child for each of the five effects; without a callback they must still remove themselves.
  EXPECT_EQ(list.children().size(), 5u);
  player.wait(100);
  EXPECT_TRUE(list.children().empty());

  const auto never = [](auto&&...) { ADD_FAILURE(); };
  ActorDetector& view = shown(wild());
  effects.setEffect(VANISH, view.object(), never);
  effects.SetEffect(BATTLE_START, view.object(), never);
  EffMonster::create(view, "front_1001", "back_1001");
  // The effects go with the view. Their callbacks belong to something that is no more, so they
  // must stay silent.
  view.destroy();
  player.wait(100);
  EXPECT_FALSE(world().find("Eff_bubble_front(Clone)"));
}

}  // namespace
