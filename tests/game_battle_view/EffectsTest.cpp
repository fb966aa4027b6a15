/*
 * Tests the effects of a battle one by one in a small scene of their own. The fixture builds the
 * scene and waits until its effects are ready; a test then starts an effect, lets frames pass and
 * looks at the objects, colors and animations that are there. Nearly all effects report their end
 * through a callback, and the tests count these calls, because a battle that waits for one would
 * hang if it stayed away and go wrong if it came twice. Several tests also take away the bundles,
 * to see that a missing effect holds nothing up.
 */
#include "engine/draw/Sheets.h"
#include "engine/particles/Particles.h"
#include "game/actor/ActorDetector.h"
#include "game/battle_view/effects/BarrierSkillEffect.h"
#include "game/battle_view/effects/BattleBuffIconManager.h"
#include "game/battle_view/effects/BattleEffectManager.h"
#include "game/battle_view/effects/DamageTextView.h"
#include "game/battle_view/effects/SkillEffectGenerator.h"
#include "game/battle_view/productions/BattleProductionManager.h"
#include "game/battle_view/productions/ProductionBattleMonsterJoin.h"
#include "game/battle_view/productions/SkillCutInProduction.h"
#include "game/battle_view/result/BattleResultMonsterLevelUp.h"
#include "tests/GameTest.h"

using namespace Orvane;
using Appear = BattleProductionManager::APPEAR_TYPE;
using Words = BattleProductionManager::CHARACTER_TYPE;

// The effects of a battle, without the battle: a field, an enemy and five places for the team.
class Effects : public GameTest {
 protected:
  Effects() {
    loadContent();
    layer.setSize({540, 960});
    layer.add<Canvas>().sortingLayer = "Battle";
    auto& field = layer.addChild("Field").add<Image>();
    field.sprite = sprite("Textures/Back/back:field");
    field.setNativeSize();
    enemy = Template("bundle:monster/hinobil/hinobil").instantiate(&layer);
    enemy->setWorldPosition({0, -110});
    enemy->get<Skeleton>().setSorting("Battle", 10);
    // Runs through -208, -104, 0, 104 and 208, which gives the five places of the team.
    for (float x = -208; x < 270; x += 104) {
      icons.push_back(layer.addChild("Icon"));
      icons.back()->setSize({96, 96});
      icons.back()->add<Image>().sprite = sprite("Textures/UI/parts:card");
      icons.back()->setWorldPosition({x, -258});
    }
    effects = Template("Prefabs/NewBattle/Effect/BattleEffects").instantiate<BattleEffectManager>(&layer);
    // The effects get a question, not a value, so a test can stop the battle later by setting the
    // flag.
    effects->SetInit([this] { return stopped; });
    player.waitFor("the effects", [this] { return effects->isInitialized(); });
  }

  BattleProductionManager& productions() {
    // Returns when the manager reports that it is ready, so a test may start a production right
    // away.
    auto& made = layer.add<BattleProductionManager>();
    player.waitFor("the productions", [&] { return made.isInitialized(); });
    return made;
  }
  // Searches the scene anew at each call. Numbers remove themselves, so these pointers should not
  // be kept across a wait.
  std::vector<DamageTextView*> numbers() const { return layer.allInChildren<DamageTextView>(); }

  // Member initializers run before the constructor's body, so the layer exists when the body fills
  // it.
  Object& layer = world().create("Battle");
  Ref<Object> enemy;
  std::vector<Ref<Object>> icons;
  Ref<BattleEffectManager> effects;
  bool stopped = false;
};

TEST_F(Effects, EveryShotLandsOnceAndItsNumberTellsTheElementAndGoes) {
  // The rate decides the color of a number: 1 gives white, 0.5 blue and 1.5 red.
  const float rates[] = {1, 0.5f, 1.5f, 1, 1};
  int landed = 0;
  for (int place = 0; place < 5; ++place)
    effects->DeckAttackEffectStart(*icons[place], {230 + 20.f * place, 430 + 24.f * (place % 3)}, place,
                                   ACTOR_ATTRIBUTE(place + 1), 120 + 47 * place, rates[place],
                                   [&] { ++landed; });
  // None has landed after 8 frames and all have after 13. A number appears when its shot lands, so
  // there are five by then.
  player.wait(8);
  EXPECT_EQ(landed, 0);
  player.wait(1);
  shot("effects-shots");
  player.wait(4);
  EXPECT_EQ(landed, 5);
  ASSERT_EQ(numbers().size(), 5u);
  EXPECT_EQ(numbers()[0]->color, (Color{1, 1, 1, 1}));
  EXPECT_EQ(numbers()[1]->color, (Color{0, 0.8f, 1, 1}));
  EXPECT_EQ(numbers()[2]->color, (Color{1, 0.5f, 0.5f, 1}));
  shot("effects-impact");
  for (int tap = 0; tap < 2; ++tap) {
    effects->TapDamageEffectCreate(18);
    player.wait(4);
  }
  shot("effects-numbers");

  // A very fast member shoots again before his last shot has arrived.
  for (int again = 0; again < 3; ++again) {
    // The shots are 4 frames apart and fly for more than 8, so up to three of them are in the air
    // at once. Each still has to land for itself: 5 + 3 = 8.
    effects->DeckAttackEffectStart(*icons[0], {270, 440}, 0, ACTOR_ATTRIBUTE::NONE, 1, 1, [&] { ++landed; });
    player.wait(4);
  }
  player.wait(45);
  EXPECT_EQ(landed, 8);
  EXPECT_TRUE(numbers().empty());

  stopped = true;
  effects->TapDamageEffectCreate(18);
  EXPECT_TRUE(numbers().empty());
}

TEST_F(Effects, EveryCoinIsCountedOnceAlsoWhenThePoolRunsOut) {
  const auto pool = static_cast<int>(effects->_CoinManager->object().children().size());
  int counted = 0;
  // The first coins use up the whole pool. The three for which none is left are counted at once,
  // before a single frame has passed, and the others when they arrive.
  for (int coin = 0; coin < pool + 3; ++coin) effects->CreateMoney([&] { ++counted; });
  EXPECT_EQ(counted, 3);
  player.wait(120);
  EXPECT_EQ(counted, pool + 3);
}

TEST_F(Effects, ASlashLandsUnlessItsEnemyHasGone) {
  int landed = 0, charged = 0;
  const auto slash = [&] { effects->StartEnemyAttackEffect([&] { ++landed; }); };
  // The callback also takes other states of the motion, so just the final one is counted.
  effects->StartEnemyAttackForce([&](MOTIONSTATE state) { charged += state == MOTIONSTATE::COMPLATE; });
  player.wait(10);
  shot("effects-charge");
  player.wait(20);
  EXPECT_EQ(charged, 1);
  slash();
  player.wait(2);
  // The second slash starts while the first is still under way, and both have to land.
  slash();
  player.wait(6);
  shot("effects-slash");
  player.wait(20);
  EXPECT_EQ(landed, 2);

  // A slash that is cut short must not tell that it landed. The unchanged number of children shows
  // that it leaves nothing behind either.
  const std::size_t pooled = effects->_EnemyEffectPoint->children().size();
  slash();
  stopped = true;
  player.wait(20);
  EXPECT_EQ(landed, 2);
  EXPECT_EQ(effects->_EnemyEffectPoint->children().size(), pooled);
}

TEST_F(Effects, TheBarrierOpensOnceCracksAndBreaks) {
  effects->SetBarrierSkillCreate();
  effects->BarrierEffect_START(2);
  const Skeleton& shield = *layer.findInChildren<BarrierSkillEffect>()->_Effect1;
  EXPECT_EQ(shield.current(), "battle_shield_crack1_loop") << "so the player sees that it is for two hits";
  player.wait(70);
  effects->BarrierEffect_START(2);
  EXPECT_EQ(shield.current(), "battle_shield_loop");
  // The number is that of the hits left: with 3 the shield is whole, with 2 it has its first crack
  // and with 1 its second.
  for (const auto& [left, look] :
       {std::pair(3, "battle_shield_loop"), std::pair(2, "battle_shield_crack1_loop"),
        std::pair(1, "battle_shield_crack2_loop")}) {
    effects->BarrierEffect_HIT(left);
    player.wait(20);
    EXPECT_EQ(shield.current(), look);
  }
  shot("effects-barrier");
  effects->BarrierEffect_END();
  EXPECT_EQ(shield.current(), "battle_shield_broken");
}

// The enemy may hit while a chain of skills hides the shield.
TEST_F(Effects, ABarrierThatIsUsedUpBeforeItOpensStaysAway) {
  effects->SetBarrierSkillCreate();
  // The shield is hidden before it has opened, and its last hit is used up meanwhile. The start
  // with 0 stands for the end of the chain, when it would have opened.
  effects->HideBarrierEffect();
  effects->BarrierEffect_HIT(1);
  effects->BarrierEffect_END();
  effects->BarrierEffect_START(0);
  player.wait(10);
  const Skeleton& shield = *layer.findInChildren<BarrierSkillEffect>()->_Effect1;
  EXPECT_EQ(shield.current(), "");
  effects->BarrierEffect_START(2);
  EXPECT_EQ(shield.current(), "") << "its opening is not owed any more";
}

TEST_F(Effects, EverySkillEffectEndsWithinASecondAndSoDoesOneThatIsMissing) {
  SkillEffectGenerator& generator = *SkillEffectGenerator::create(layer);
  Object& middle = layer.addChild("Middle");
  // No effect has the number 4711. It runs along with the real ones, since its callbacks must come
  // as well. The real numbers are taken from the master data, so a new effect is tested without a
  // change here.
  std::vector<int> ids{4711};
  for (const auto& [id, record] : *game().master.dicEffectObjectInfo) ids.push_back(id);
  for (const int id : ids) {
    int ended = 0;
    generator.setEffectToEnemy(middle, id, 0, [&] { ++ended; });
    generator.setEffectToDeck(*icons[1], id, 0, [&] { ++ended; });
    if (id == 1) effects->SkillDamageEffectCreate(2480, true, {270, 480});
    player.wait(9);
    EXPECT_EQ(middle.findInChildren<Particles>() != nullptr, id != 4711) << id;
    if (id != 4711) shot("effects-skill-" + std::to_string(id));
    player.wait(25);
    EXPECT_EQ(ended, 2) << id;
    // The effects have to remove their objects too, not just report their end.
    EXPECT_TRUE(middle.children().empty()) << id;
  }

  expectedErrors = {"skill_fire"};
  resources().unmountBundles();
  bool ended = false;
  // This takes a new generator, as the first has already played effect 1 and may still hold it.
  SkillEffectGenerator::create(layer)->setEffectToEnemy(middle, 1, 0, [&] { ended = true; });
  player.wait(4);
  EXPECT_TRUE(ended);
}

TEST_F(Effects, AFirstEnemyComesIsNamedAndThenTheFightBegins) {
  BattleProductionManager& manager = productions();
  int begun = 0;
  manager.SetMonsterNameProduction(layer, "ヒノビル",
                                   MonsterNameAppearance::MONSTER_FRIEND_TYPE::EVIL_MONSTER);
  ASSERT_TRUE(manager.StartProduction(layer, Appear::NORMAL_ENEMY_FIRST, 12, 8, enemy, {}, [&] { ++begun; }));
  // The enemy is hidden as soon as the production starts, so it cannot be seen standing there
  // before it comes.
  EXPECT_FALSE(enemy->active());
  player.waitFor("the enemy", [&] { return enemy->active(); });
  player.wait(2);
  shot("effects-come");
  appears("Appearance(Clone)");
  appears("BattleCharacter(Clone)");
  player.wait(9);
  shot("effects-start");
  EXPECT_EQ(begun, 0);
  player.wait(20);
  EXPECT_EQ(begun, 1);

  // The end of one production starts the next one.
  manager.StartProduction(layer, Appear::OUT, 12, 8, enemy, {}, [&] {
    // This start runs inside the end callback of the production before it. The manager must be
    // done with the old one by then, or it would clear away the new one.
    manager.StartProduction(layer, Appear::NORMAL_ENEMY, 12, 8, enemy, {}, [&] { ++begun; });
  });
  player.wait(7);
  shot("effects-out");
  player.wait(60);
  EXPECT_EQ(begun, 2);
  EXPECT_TRUE(enemy->active());
}

TEST_F(Effects, AProductionMayPlayOnceAndGo) {
  auto& words = Template("bundle:ui/battle/BattleCharacter").instantiate<ProductionBattleCharacter>(&layer);
  // The reference becomes empty when the object is destroyed, while words itself may not be
  // touched after that. So the last check asks this one.
  const Ref<Object> shown = words.object();
  bool gone = false;
  words.setDestoryCallBack([&] { gone = true; });
  words.Init();
  player.wait(5);
  EXPECT_FALSE(gone);
  player.wait(60);
  EXPECT_TRUE(gone && !shown);
}

TEST_F(Effects, ABattleThatEndsDuringItsEntryIsNotBegunAnyMore) {
  BattleProductionManager& manager = productions();
  // Three different moments of the entry. Each time the victory takes its place, and the entry's
  // own callback must stay silent, or the fight would begin after its end.
  for (const int frames : {3, 16, 32}) {
    std::string heard;
    manager.StartProduction(layer, Appear::NORMAL_ENEMY_FIRST, 12, 8, enemy, {}, [&] { heard += "begun"; });
    player.wait(frames);
    manager.StartProduction(layer, Words::WIN, 50, [&] { heard += "ended"; });
    BattleResultMonsterLevelUp::Create(*icons[2], "Battle", 40);
    player.wait(18);
    shot("effects-win");
    player.wait(70);
    EXPECT_EQ(heard, "ended") << frames;
    EXPECT_TRUE(icons[2]->children().empty());
  }
}

TEST_F(Effects, WithoutTheirBundleProductionsAndBarrierHoldNobodyUp) {
  expectedErrors = {"BattleCharacter", "BattleEnemyPopOut", "BattleBarrierEffect"};
  resources().unmountBundles();
  // The answer false tells the caller that nothing will play, so he must not wait for a callback.
  EXPECT_FALSE(productions().StartProduction(layer, Words::WIN, 50, {}));
  // A second set of effects is needed, because the fixture's own was made while the bundles were
  // still there.
  auto& bare = Template("Prefabs/NewBattle/Effect/BattleEffects").instantiate<BattleEffectManager>(&layer);
  bare.SetInit([] { return false; });
  player.waitFor("the effects", [&] { return bare.isInitialized(); });
  bare.SetBarrierSkillCreate();
  bare.BarrierEffect_START(2);
  bare.BarrierEffect_HIT(1);
  bare.BarrierEffect_END();
}

TEST_F(Effects, TheCutInShowsTheNameWhileItsBandIsOpen) {
  SkillCutInProduction& cutIn = *SkillCutInProduction::SkillCutInCreate(layer);
  // An element takes 20 + 12 + 14 = 46 frames, or 44 for element 1, whose six pictures are 3
  // frames apart.
  for (int element = 0; element < 6; ++element) {
    cutIn.ProductionStart("いいゆだなスプラッシュ", ACTOR_ATTRIBUTE(element));
    EXPECT_FALSE(cutIn.m_skillNameText->active());
    if (element == 1)
      for (int frame = 3; frame < 21; frame += 3) {
        player.wait(3);
        shot("effects/cutin" + std::to_string(frame + 10));
      }
    else
      player.wait(20);
    EXPECT_TRUE(cutIn.m_skillNameText->active());
    shot("effects/cutin-element" + std::to_string(element));
    if (element == 2) {
      cutIn.PauseProduction();
      // The pause is longer than the whole cut-in, so it would be over by now if its time went on.
      // After it the usual frames are enough to end it.
      player.wait(60);
      EXPECT_TRUE(cutIn.active());
      cutIn.ResumeProduction();
    }
    player.wait(12);
    if (element == 1) shot("effects/cutin-out");
    player.wait(14);
    EXPECT_FALSE(cutIn.active()) << "before the skill begins";
  }
  // A pause without a running cut-in must not stick, or the next one would start halted.
  cutIn.PauseProduction();
  EXPECT_FALSE(cutIn.IsPause()) << "nothing plays";
}

TEST_F(Effects, ASkillsEffectsCanBeReadBeforehandAndHandedOut) {
  SkillEffectGenerator& generator = *SkillEffectGenerator::create(layer);
  const MasterActiveSkillInfo& skill = *game().master.getActiveSkillInfo(1201);
  int ready = 0, shown = 0;
  generator.loadEffect(skill.skillID, [&] { ++ready; });
  generator.loadEffect(4711, [&] { ++ready; });
  const std::string& name =
      game().master.getEffectObjectInfo(skill.m_stateList[0].m_skillEffectObjID)->assetName;
  // Reading takes some frames, so nothing is in the cache yet. The number without an effect also
  // reports that it is ready, so someone who waits for several is not held up by it.
  EXPECT_FALSE(generator.isEffectCache(name));
  player.wait(6);
  EXPECT_EQ(ready, 2);
  EXPECT_TRUE(generator.getEffectCacheObject(name));

  Ref<Object> made;
  generator.createEffect(skill, 1, 3, [&](Object* effect, int slot, int place) {
    made = effect;
    // One check for both values: slot 1 and place 3 make 13.
    EXPECT_EQ(slot * 10 + place, 13);
  });
  ASSERT_TRUE(made);
  // The half second is a delay. At 30 frames a second it lasts about 15 frames, so nothing is
  // there after 10, but the flames burn after 20.
  generator.setEffectToEnemy(*enemy, skill, 0, 0.5f, [&] { ++shown; });
  generator.setEffectToDeck(*icons[1], skill, 1, 0, [&] { ++shown; });
  player.wait(10);
  EXPECT_FALSE(made->findInChildren<Particles>()->alive()) << "until somebody plays it";
  EXPECT_EQ(enemy->findInChildren<Particles>(), nullptr) << "it waits";
  player.wait(10);
  const Particles* flames = enemy->findInChildren<Particles>();
  ASSERT_TRUE(flames);
  // The fixture draws the enemy at order 10.
  EXPECT_EQ(flames->ownSorting->order, 11) << "just before the enemy";
  player.wait(40);
  EXPECT_EQ(shown, 2);
}

TEST_F(Effects, AMembersCriticalNumberIsGreatAndWhite) {
  DamageTextView& great = *effects->MonsterDamageEffectCreate({270, 440}, 2480, true, 0.5f);
  // The rate of 0.5 would make the number blue, as it does for the ordinary one below. A critical
  // hit overrules that.
  EXPECT_EQ(great.color, (Color{1, 1, 1, 1}));
  EXPECT_EQ(effects->MonsterDamageEffectCreate({270, 340}, 248, false, 0.5f)->color, (Color{0, 0.8f, 1, 1}));
  player.wait(8);
  shot("effects/critical-member");
  // Held by a reference that empties itself. The burst is still there after 18 frames and gone
  // after 23, while the number stays longer.
  const Ref<Object> burst = great.object().child("Back");
  player.wait(10);
  EXPECT_TRUE(burst);
  player.wait(5);
  EXPECT_FALSE(burst) << "the burst is gone before its number";
  EXPECT_FALSE(numbers().empty());
}

TEST_F(Effects, AMonsterJoins) {
  Ref<ProductionBattleMonsterJoin> join;
  ProductionBattleMonsterJoin::create([&](ProductionBattleMonsterJoin* made) { join = made; });
  player.waitFor("the production", [&] { return static_cast<bool>(join); });
  // An unknown monster must not spoil the production, as it is set up again with a real one right
  // after.
  join->Init("no such monster");
  join->Init("101000010");
  for (int frame = 10; frame < 70; frame += 10) {
    player.wait(frame < 50 ? 6 : 30);
    shot("effects/join" + std::to_string(frame));
  }
  EXPECT_EQ(join->m_productionMain->current(), "mon_join_rare0_loop");
  bool told = false;
  join->setDestoryCallBack([&] { told = true; });
  join->Destroy();
  player.wait(1);
  EXPECT_TRUE(told && !join);
}

TEST_F(Effects, BuffIconsFollowTheBuffsOfThoseWhoAreThere) {
  using enum BuffIconBase::BASE_BUFF_ICON_STATE;
  // The manager follows changes that are made here after Init(), so it reads these objects and
  // does not keep a copy. They have to outlive it, which is why the test destroys the manager at
  // its end.
  ActiveSkillManager skills;
  DeckMonsters members;
  // Place 1 stays empty, so a buff for the whole party must show no icon there.
  for (const int place : {0, 2}) members[place] = std::make_shared<BattleMonsterData>();
  auto& manager = Template("Prefabs/NewBattle/Effect/BuffIcons").instantiate<BattleBuffIconManager>(&layer);
  manager.Init(skills, members);
  manager.SetDeckBuffIconParents(icons);
  const auto attackAt = [&](std::size_t place) {
    return manager.m_armys[place]->child("Attack").get<BuffIconBase>().m_state;
  };
  const auto buff = [] {
    auto made = std::make_shared<UsedSkillData>();
    made->_Value = 130;
    return made;
  };

  ActiveSkillManager::Buffs& attack = skills.buffs[0];
  attack.party = {buff()};
  attack.party[0]->_FlashingFlag = true;
  player.wait(3);
  // The icon first wakes up, and blinks only after that, although its buff is marked as flashing
  // from the start.
  EXPECT_EQ(attackAt(0), WAKE);
  EXPECT_EQ(attackAt(1), NONE);
  player.wait(15);
  EXPECT_EQ(attackAt(0), BLINK);
  // Member 2 now has a buff of his own that does not flash. It goes before the party's, so his
  // icon stays still while the one at place 0 blinks on.
  attack.deck[2] = {buff()};
  player.wait(1);
  EXPECT_EQ(attackAt(0), BLINK);
  EXPECT_EQ(attackAt(2), STAY);
  // Without the party's buff the icon at place 0 goes, while member 2 keeps his own.
  attack.party.clear();
  player.wait(1);
  EXPECT_EQ(attackAt(0), NONE);
  EXPECT_EQ(attackAt(2), STAY);
  manager.object().destroy();
  player.wait(1);
}
