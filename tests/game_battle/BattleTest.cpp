/*
 * Checks the rules of battle without a scene: damage, skills and buffs, growth by experience, the
 * course of a session, saving, and the drawing of enemies. The Battle fixture renews the game and
 * connects one data manager, one skill manager and the damage formulas, so what a test puts into
 * the first two is what the formulas read. Skills, Growth and Session extend it by publishing
 * small master tables, which have to be in place before the code that looks them up. Random
 * results are rolled many times and compared by their ends, or by a frequency with a wide margin.
 */
#include <gtest/gtest.h>

#include <set>

#include "game/base/Random.h"
#include "game/battle/BattleManager.h"
#include "game/battle/MonsterController.h"
#include "game/core/GameManager.h"

namespace {
using namespace Orvane;
using A = ACTOR_ATTRIBUTE;
using BuffType = ActiveSkillManager::BuffType;

// A battle whose team and enemy are set up by hand, which is all that the formulas need.
struct Battle : testing::Test {
  // The game must be renewed and initialised first, because the formulas also use game(). The
  // empty fight at the end gives every test an enemy to start with.
  Battle() {
    GameManager::renew();
    game().initGame();
    damage.data = data;
    damage.skills = skills;
    fight({});
  }
  ~Battle() override { GameManager::renew(); }

  // Puts a fresh record at the place and drops the one that stood there, so a reference from an
  // earlier call for the same place must not be used afterwards.
  BattleMonsterData& member(int place, int attack, int defence = 0, A attribute = A::NONE) {
    auto& added = data->userDeckMonster[place] = std::make_shared<BattleMonsterData>();
    added->deckIndex = place;
    added->attack = attack;
    added->defence = defence;
    added->info.attribute = attribute;
    return *added;
  }
  BattleEnemyData& fight(EnemyInfo enemy) {
    data->EnemyDataSet(enemy);
    return *data->battleEnemyData;
  }
  // The smallest and the largest result of many rolls.
  template <class Roll>
  static std::pair<int, int> range(Roll roll) {
    // The ranges tested here hold a few dozen values at most. With 32 equally likely ones, the
    // chance that 3000 rolls miss an end is far below one in a billion.
    std::set<int> seen;
    for (int i = 0; i < 3000; ++i) seen.insert(roll());
    return {*seen.begin(), *seen.rbegin()};
  }
  // Builds an effect on the whole deck. For buffs the value is a percentage of the normal
  // strength, so 150 means half as much again, while fix is a flat amount added on top.
  static UsedSkillData effect(SKILL_TYPE type, float value, float seconds = 10, float fix = 0) {
    UsedSkillData made;
    made._Type = type;
    made._Value = value;
    made._LifeTime = seconds;
    made._ValueFix = fix;
    made._TargetDeckALL = true;
    return made;
  }

  // damage holds these same two objects, so changes made here reach the formulas directly.
  std::shared_ptr<BattleDataManager> data = std::make_shared<BattleDataManager>();
  std::shared_ptr<ActiveSkillManager> skills = std::make_shared<ActiveSkillManager>();
  BattleDamageManager damage;
};

TEST_F(Battle, MembersHit) {
  struct Case {
    int attack;
    A member, enemy;
    int defence;
    bool critical;
    std::pair<int, int> expected;
  };
  // The later ranges follow from the first, 48 to 53, with fractions dropped: the critical rate of
  // 150 gives 72 and 79, a strong element fits a factor of 1.3 with 62 and 68, a weak one 0.7 with
  // 33 and 37. Defence far above the attack still leaves a hit of 1.
  for (const Case& c :
       {Case{100, A::NONE, A::NONE, 10, false, {48, 53}}, Case{100, A::NONE, A::NONE, 10, true, {72, 79}},
        Case{100, A::FIRE, A::WIND, 10, false, {62, 68}}, Case{100, A::FIRE, A::COLD, 10, false, {33, 37}},
        Case{100, A::NONE, A::NONE, 200, false, {1, 1}},
        Case{4000, A::NONE, A::DARK, 0, false, {2000, 2031}}}) {
    member(2, c.attack, 0, c.member).info.criticalDamageRate = 150;
    EnemyInfo enemy;
    enemy.attribute = c.enemy;
    enemy.defence = c.defence;
    fight(enemy);
    EXPECT_EQ(range([&] { return damage.Y_GetTotalMemberDamage(2, c.critical); }), c.expected)
        << c.attack << c.critical;
  }
  // The record was written by the rolls themselves: 2031 is the top of the last case.
  EXPECT_EQ(game().user->achievement.maxDamage, 2031);
  member(0, 50);
  skills->restore(effect(SKILL_TYPE::BUFF_ATACK, 150));
  // Member 2 still has the 4000 of the last case, so the sum is 4050, and the buff of 150 makes it
  // 6075.
  EXPECT_EQ(damage.Y_GetAmountMemberAttack(data->userDeckMonster), 6075);
  int criticals = 0;
  for (int i = 0; i < 4000; ++i) criticals += BattleDamageManager::IsCritical(5);
  // The spread of such a count is about 14, so a margin of 80 practically never fails by chance.
  EXPECT_NEAR(criticals, 200, 80) << "five in a hundred";
}

TEST_F(Battle, SkillsHit) {
  member(0, 100);
  UsedSkillData skill = effect(SKILL_TYPE::DAMAGE, 200, 0, 7);
  skill._CriticalDamageRate = 200;
  EXPECT_EQ(range([&] { return damage.Y_GetTotalSkillDamage(0, skill, false); }), std::pair(107, 119));
  // The critical rate doubles the rolled part before the flat 7 is added: 107 is 100 + 7 and
  // becomes 200 + 7, and 119 is 112 + 7 and becomes 224 + 7.
  EXPECT_EQ(range([&] { return damage.Y_GetTotalSkillDamage(0, skill, true); }), std::pair(207, 231));
  EnemyInfo enemy;
  enemy.hp = 50000;
  // Lowers the current life alone. The maximum stays at 50000, so the two kinds of percentage
  // below must differ.
  fight(enemy).hp = 900;
  EXPECT_EQ(damage.GetParcentageDamage(effect(SKILL_TYPE::PERCENTAGE_MAXHP, 10)), 5000);
  EXPECT_EQ(damage.GetParcentageDamage(effect(SKILL_TYPE::PERCENTAGE_NOWHP, 10)), 90);
}

TEST_F(Battle, TheEnemyHitsTheParty) {
  EnemyInfo enemy;
  enemy.attack = 101;
  enemy.minDamage = 3;
  fight(enemy);
  EXPECT_EQ(damage.Y_GetTotalEnemyAttack(), 0) << "nobody is there";
  member(0, 0, 10);
  member(3, 0, 30);
  EXPECT_EQ(range([&] { return damage.Y_GetTotalEnemyAttack(); }), std::pair(45, 50));
  // One entry is used up per hit, from the front. The first blocks 100 per cent and leaves
  // minDamage, the second halves the usual 45 to 50, and the third call finds the list empty.
  skills->barrierSkillData = {100, 50};
  EXPECT_EQ(damage.Y_GetTotalEnemyAttack(), 3) << "the least gets through any barrier";
  const int half = damage.Y_GetTotalEnemyAttack();
  EXPECT_TRUE(half >= 22 && half <= 25) << half;
  EXPECT_GE(damage.Y_GetTotalEnemyAttack(), 45) << "the barrier is used up";
  skills->restore(effect(SKILL_TYPE::BUFF_DEFFENCE, 300));
  // The mean defence rises from 20 to 60, and the lowest hit falls by a quarter of that
  // difference, from 45 to 35.
  EXPECT_EQ(range([&] { return damage.Y_GetTotalEnemyAttack(); }), std::pair(35, 39)) << "defences 30 and 90";
}

TEST_F(Battle, TheEnemysElementMeetsTheMembers) {
  EnemyInfo enemy;
  enemy.attack = 2000;
  enemy.attribute = A::FIRE;
  fight(enemy);
  // Half of the attack, about 1000, would arrive without elements. The two bounds lie well above
  // and well below that, and the second member takes the place of the first.
  member(0, 0, 0, A::WIND);
  EXPECT_GE(damage.Y_GetTotalEnemyAttack(), 1290);
  member(0, 0, 0, A::COLD);
  EXPECT_LT(damage.Y_GetTotalEnemyAttack(), 900);
}

// Master records of a skill whose middle slot is empty.
struct Skills : Battle {
  static void publish(std::vector<MasterActiveSkillStateInfo> states,
                      std::vector<MasterActiveSkillLevelInfo> levels) {
    MasterActiveSkillInfo skill;
    skill.skillID = 1;
    engine::OrderedMap<int, MasterActiveSkillStateInfo> stateTable;
    engine::OrderedMap<int, std::vector<MasterActiveSkillLevelInfo>> levelTable;
    for (std::size_t i = 0; i < states.size(); ++i) {
      const int id = static_cast<int>(i) + 1;
      // Effects go into slots 0 and 2, which leaves slot 1 empty. The ids count from 1 and tie the
      // slot to its state and level records, so levels needs at least as many entries as states.
      skill.m_stateList[i * 2].m_skillEffectID = states[i].skillEffectID = id;
      levels[i].level = 1;
      stateTable[id] = states[i];
      levelTable[id] = {levels[i], levels[i]};
      // The second level doubles the value, so a test can tell from the number which level was
      // read.
      levelTable[id][1].level = 2, levelTable[id][1].value *= 2;
    }
    game().master.dicActiveSkillInfo.publish({{1, skill}});
    game().master.dicActiveSkillStateInfo.publish(stateTable);
    game().master.dicActiveSkillLevelInfo.publish(levelTable);
  }
  // The leading id stays 0 here because publish() fills it in. least and most bound how many
  // members the effect reaches.
  static MasterActiveSkillStateInfo state(SKILL_TYPE type, int least, int most, A attribute = A::NONE) {
    return {0, static_cast<int>(type), 0, least, most, attribute};
  }
  // Place 0 becomes FIRE and the others COLD, so an effect bound to an element can be told from
  // one bound to a member. SetInit runs here with whatever tables exist, which is why tests that
  // publish afterwards call it again.
  void join(std::initializer_list<int> places) {
    for (const int place : places) {
      MonsterInfo& info = member(place, 100, 0, place == 0 ? A::FIRE : A::COLD).info;
      info.id = "101";  // all of the same type
      info.activeSkillID = info.activeSkillLevel = 1;
    }
    skills->SetInit(data->userDeckMonster);
  }
};

TEST_F(Skills, EffectsGoWhereTheyBelong) {
  join({0, 2, 4});
  publish({state(SKILL_TYPE::BUFF_ATACK, 1, 1), state(SKILL_TYPE::BUFF_ATACK, 5, 5, A::FIRE)},
          {{.value = 150}, {.value = 130}});
  skills->SetInit(data->userDeckMonster);
  EXPECT_EQ(skills->ADDUseSkillData(2, 1), nullptr) << "the slot is empty";
  EXPECT_EQ(skills->ADDUseSkillData(1, 0), nullptr) << "nobody stands there";
  ASSERT_TRUE(skills->ADDUseSkillData(2, 0));
  ASSERT_TRUE(skills->ADDUseSkillData(2, 2));
  EXPECT_FLOAT_EQ(skills->GetNowUsedDeckMonsterBuff(2, BuffType::Attack), 0.5f)
      << "its own, though others are of its kind";
  // The second effect is for FIRE members and not tied to a place, so it does not appear in the
  // buff of place 0. buffOf brings both kinds together: 1.3 for the FIRE member, 1.5 for the COLD
  // one with its own buff.
  EXPECT_EQ(skills->GetNowUsedDeckMonsterBuff(0, BuffType::Attack), 0);
  EXPECT_FLOAT_EQ(skills->buffOf(*data->userDeckMonster.at(0), BuffType::Attack), 1.3f);
  EXPECT_FLOAT_EQ(skills->buffOf(*data->userDeckMonster.at(2), BuffType::Attack), 1.5f);
  EXPECT_FLOAT_EQ(skills->buffOf(*data->userDeckMonster.at(2), BuffType::Deff), 1);

  publish({state(SKILL_TYPE::BUFF_SPEED, 4, 5), state(SKILL_TYPE::BUFF_DEFFENCE, 5, 5)},
          {{.value = 200, .skillTime = 2}, {.value = 120}});
  skills->SetInit(data->userDeckMonster);
  EXPECT_FALSE(skills->SpeedBuffCheck());
  EXPECT_EQ(skills->ADDUseSkillData(0, 0)->_TargetDeckIndex.size(), 3u) << "more than there are hits all";
  EXPECT_TRUE(skills->ADDUseSkillData(0, 2)->_TargetDeckALL);
  BattleMonsterData& runner = *data->userDeckMonster.at(4);
  runner.speed = 2;
  EXPECT_FLOAT_EQ(skills->attackInterval(runner), 0.375f) << "nobody is faster than that";
  // A buff on chosen members is kept once for each of them, one on a group just once: the own
  // attack buff, the one for FIRE, three of speed and one for the whole deck make six. The second
  // SetInit has not cleared the first two.
  EXPECT_EQ(skills->GetAllUsedSkillList().size(), 6u);

  // Duration: a buff on three members ends after its two seconds, not after a third of that.
  skills->SkillTimeCheck(1.5f, false);
  // Half of the two seconds is more than what is left after 1.5, and the buff has begun to flash.
  EXPECT_TRUE(skills->buffs[2].deck[0].front()->_FlashingFlag);
  skills->SkillTimeCheck(5, true);
  EXPECT_TRUE(skills->SpeedBuffCheck()) << "held";
  // The five seconds above were held and do not count, so 1.5 + 0.5 now reach the full two
  // seconds.
  skills->SkillTimeCheck(0.5f, false);
  EXPECT_FALSE(skills->SpeedBuffCheck());

  runner.info.activeSkillLevel = 2;
  skills->SetInit(data->userDeckMonster);
  // Level 2 doubles the published 200, and SetInit had to run again for the new level to be used.
  EXPECT_EQ(skills->ADDUseSkillData(4, 0)->_Value, 400);
}

TEST_F(Skills, ASkillLeavesTheQueueWithItsLastEffect) {
  join({0, 1});
  publish({state(SKILL_TYPE::DAMAGE, 1, 1), state(SKILL_TYPE::HEAL, 1, 1)}, {{}, {}});
  skills->SetInit(data->userDeckMonster);
  skills->ADDUseSkillQueue({0});
  // The second number tells how far a skill had already got. With 1, the next effect is the one in
  // slot 2; with 2, both effects are done and the entry is not queued at all.
  skills->ADDUseSkillQueue({1, 1});
  skills->ADDUseSkillQueue({1, 2});
  EXPECT_EQ(skills->skillQueue.size(), 2u) << "one has nothing left to do";
  // Member 0 plays slot 0 and stays in the queue, then plays slot 2 and leaves it. The resumed
  // skill of member 1 has just slot 2 to play and does not raise the count again.
  for (const auto& [slot, waiting, used] :
       {std::tuple(0, 2u, 1), std::tuple(2, 1u, 1), std::tuple(2, 0u, 1)}) {
    EXPECT_EQ(skills->ReceiveUseSkillQueue().slot, slot);
    EXPECT_EQ(skills->skillQueue.size(), waiting);
    EXPECT_EQ(game().user->achievement.useSkillCount, used) << "counted before it was broken off";
  }
}

TEST_F(Battle, OnlyTheStrongestOfAListCounts) {
  skills->restore(effect(SKILL_TYPE::BUFF_ATACK, 130));
  skills->restore(effect(SKILL_TYPE::BUFF_ATACK, 150));
  skills->restore(effect(SKILL_TYPE::BUFF_DEFFENCE, 80));
  // 130 and 150 do not add up: the stronger one gives 0.5 above normal.
  EXPECT_FLOAT_EQ(skills->GetNowUsedPartyBuff(BuffType::Attack), 0.5f);
  EXPECT_EQ(skills->GetNowUsedPartyBuff(BuffType::Deff), 0) << "no buff weakens";
  EXPECT_EQ(skills->GetNowUsedTapBuff(10), std::pair(0.0f, 1.0f));
  skills->restore(effect(SKILL_TYPE::TAP_DAMAGE, 150, 10, 10));
  skills->restore(effect(SKILL_TYPE::TAP_DAMAGE, 200));
  // The stronger tap buff depends on the tap. At 10, 10 * 1.5 + 10 is 25 and beats 10 * 2; at 30,
  // 30 * 1.5 + 10 is 55 and loses to 60.
  EXPECT_EQ(skills->GetNowUsedTapBuff(10), std::pair(10.0f, 1.5f));
  EXPECT_EQ(skills->GetNowUsedTapBuff(30), std::pair(0.0f, 2.0f));
}

TEST_F(Battle, BarriersTakeTheBestOfEachHit) {
  skills->barrierSkillData = {30, 30};
  // For a barrier the time is a number of hits. Three hits of 20 are laid over {30, 30}, and the
  // larger value wins hit by hit, which lengthens the list to {30, 30, 20}.
  skills->ADDBarrierValue(effect(SKILL_TYPE::BARRIER, 20, 3));
  EXPECT_EQ(skills->barrierSkillData, (std::vector<int>{30, 30, 20}));
  // 1.9 counts as one hit, so just the first entry rises to 50. Each call below then takes one
  // entry away, and an empty list gives 0.
  skills->ADDBarrierValue(effect(SKILL_TYPE::BARRIER, 50, 1.9f));
  for (const int hit : {50, 30, 20, 0}) EXPECT_EQ(skills->getNowUsedBarrierSkill(), hit);
}

TEST_F(Skills, TheEnemysSkillHitsItsTargets) {
  join({0, 2, 3});
  publish({state(SKILL_TYPE::DAMAGE, 1, 1)}, {{.valueFix = 5, .value = 100}});
  EnemyInfo enemy;
  enemy.skillID = 1;
  enemy.attack = 601;
  BattleEnemyData& foe = fight(enemy);
  std::set<int> hit;
  // After 200 draws every place that can come up has practically surely done so, which allows the
  // exact set below.
  for (int i = 0; i < 200; ++i) {
    ASSERT_TRUE(foe.skillData.SetTarget(data->places()));
    ASSERT_EQ(foe.skillData.targetList.size(), 1u);
    hit.insert(foe.skillData.targetList.front());
  }
  EXPECT_EQ(hit, (std::set<int>{0, 2}));
  EXPECT_EQ(range([&] { return damage.Y_GetTotalEnemySkillDamage(foe.skillData); }), std::pair(105, 114))
      << "300 / 3 + 5";
  EXPECT_FALSE(foe.skillData.SetTarget({}));

  publish({state(SKILL_TYPE::PERCENTAGE_NOWHP, 5, 5)}, {{.value = 4}});
  BattleEnemyData& other = fight(enemy);
  data->userData.hp = 1000;
  other.skillData.SetTarget(data->places());
  EXPECT_EQ(other.skillData.targetList, (std::vector<int>{0, 2, 3}));
  // The value acts as a divisor here: 1000 / 4 is 250, where four per cent would be 40.
  EXPECT_EQ(damage.GetParcentageDamage(other.skillData), 250);
}

TEST_F(Battle, Taps) {
  MasterUserLevelTable level;
  level.tapDamage = 10;
  game().master.dicUserLevelTable.publish({{1, level}});
  game().user->userPassiveSkillInfo.tapState.tapRate = 20;
  game().user->userPassiveSkillInfo.tapState.tapValue = 3;
  // The passive skill comes first: 10 and 20 per cent make 12, and 3 more make 15. The buff works
  // on that result, 15 * 2 + 4 = 34, and CalcTapDamage leaves it out.
  EXPECT_EQ(damage.Y_GetTotalTapDamage(), 15);
  skills->restore(effect(SKILL_TYPE::TAP_DAMAGE, 200, 10, 4));
  EXPECT_EQ(damage.Y_GetTotalTapDamage(), 34);
  EXPECT_EQ(BattleDamageManager::CalcTapDamage(), 15);
}

// A monster whose attack grows from 100 to 200 over levels that need 100, 150, 200 and 250 experience.
struct Growth : Battle {
  Growth() {
    MonsterInfo master;
    master.id = "101", master.growType = master.rare = 1, master.levelMax = 4;
    master.attack = 100, master.maxAttack = 200, master.hp = 10, master.maxHP = 17, master.speed = 2,
    master.maxSpeed = 1;
    game().master.dicMonster.publish({{"101", master}});
    // The sixth number is how much of the way from the basic to the highest stats is reached at
    // that level, in hundredths: 0, 29, 50 and 100.
    std::vector<MasterMonsterLevelupInfo> rows(4);
    for (int i = 0; i < 4; ++i)
      rows[static_cast<std::size_t>(i)] = {
          1, 1, i + 1, 100 + 50 * i, 0, std::array{0, 29, 50, 100}[static_cast<std::size_t>(i)], 0, 0, 0};
    game().master.dicMonsterLevelup.publish({{1, {{1, rows}}}});
    owned = master;
  }
  MonsterInfo owned;
};

TEST_F(Growth, ExperienceBecomesLevelsAndStats) {
  StrengthenLevelTable table;
  owned.level = 2;
  owned.exp = 40;
  table.SetLevelTable_Monster(game().master.getMasterMonsterLevelupInfoList(1, 1)[0], owned);
  struct Case {
    int exp, levels, rest;
  };
  // The 40 already owned count as well. Level 2 needs 150, so 109 falls one short and 110 is
  // exact; 310 makes 350, enough for 150 + 200. 9999 passes the three remaining rows, and the
  // surplus is dropped.
  for (const Case& c :
       {Case{109, 0, 149}, Case{110, 1, 0}, Case{309, 1, 199}, Case{310, 2, 0}, Case{9999, 3, 0}}) {
    EXPECT_EQ(table.CheckExp(c.exp, owned).levels, c.levels) << c.exp;
    EXPECT_EQ(table.CheckExp(c.exp, owned).exp, c.rest) << c.exp;
  }
  EXPECT_EQ(table.statsAt(29).attack, 128) << "29 hundredths of 100 are just below 29";
  // Half of the way from 10 to 17 is 13.5, and whole stats drop the fraction. Speed keeps it and
  // falls from 2 to 1 as the monster grows.
  EXPECT_EQ(table.statsAt(50).hp, 13);
  EXPECT_EQ(table.statsAt(100).attack, 200);
  EXPECT_DOUBLE_EQ(table.statsAt(50).speed, 1.5);
}

TEST_F(Growth, MembersGrowInBattle) {
  MonsterDic box = {{"a", std::make_shared<MonsterInfo>(owned)}, {"b", std::make_shared<MonsterInfo>(owned)}};
  box.at("b")->level = 3;
  DeckInfo deck;
  deck.member[1].m_monsterKey = "a", deck.member[1].m_enable = true;
  // A key that the box does not hold leaves its place empty instead of failing the whole deck.
  deck.member[2].m_monsterKey = "gone", deck.member[2].m_enable = true;
  deck.member[4].m_monsterKey = "b", deck.member[4].m_enable = true;
  game().user->userPassiveSkillInfo.allState.attackValue = 5;  // by passive skills
  ASSERT_TRUE(data->SetInit(deck, box));
  EXPECT_EQ(data->places(), (std::vector<int>{1, 4}));
  data->userData.hp = 5;
  EXPECT_EQ(data->MonsterGrowth(99), std::vector<int>());
  // Experience adds up over calls: 99 + 101 is 200. Member 1 spends 100 on level 2, where attack
  // is 128 plus the passive 5, and its life goes from 10 to 12, which raises both the maximum and
  // the current life of the party by 2.
  EXPECT_EQ(data->MonsterGrowth(101), std::vector<int>{1})
      << "the other reaches its last level and keeps its stats";
  EXPECT_EQ(data->userDeckMonster.at(1)->attack, 133);
  EXPECT_EQ(data->userDeckMonster.at(4)->info.level, 4);
  EXPECT_EQ(data->userDeckMonster.at(4)->attack, 105);
  EXPECT_EQ(data->userData.maxHP, 22);
  EXPECT_EQ(data->userData.hp, 7) << "life grows with the members";
  EXPECT_EQ(box.at("a")->level, 1) << "the box hears of it from the server";
}

TEST_F(Growth, AResumedNestGivesBackTheStatsThatWereReached) {
  MasterNestInfo stage;
  stage.nestId = 12, stage.monsterExp = 100;
  game().master.dicNestInfo.publish({{12, {stage}}});
  BattleManager& session = *game().battle;
  session.nestChallengeLevel = 12;
  session.setNestBattleInfo();
  // Five victories at 100 experience make 500. The steps up to level 4 cost 100 + 150 + 200 = 450,
  // so the last level is reached, while the stats are those of level 3: half of the way, 150.
  session.progress.deletedEnemy = 5;
  DeckInfo deck;
  deck.member[0].m_monsterKey = "a", deck.member[0].m_enable = true;
  const Save_UserData saved;
  ASSERT_TRUE(data->SetInit(deck, {{"a", std::make_shared<MonsterInfo>(owned)}}, &saved));
  EXPECT_EQ(data->userDeckMonster.at(0)->info.level, 4);
  EXPECT_EQ(data->userDeckMonster.at(0)->attack, 150) << "those of the level before the last";
}

TEST_F(Battle, GaugesAndPower) {
  BattleMonsterData& one = member(0, 100, 30);
  one.speed = 2;
  EXPECT_FLOAT_EQ(data->getDeckPower(), 65);
  one.maxSkillGage = 10;
  one.nowSkillGage = 8;
  // 8 + 1.5 is 9.5 and not yet full. The next 1.5 would make 11 but is cut to 10, and a full gauge
  // keeps answering true even when nothing is added.
  EXPECT_FALSE(one.ADDSKillGagePoint(1.5f));
  EXPECT_TRUE(one.ADDSKillGagePoint(1.5f));
  EXPECT_TRUE(one.ADDSKillGagePoint(0));
  EXPECT_EQ(one.nowSkillGage, 10);
}

// Enemies for the session: one on the map, and a nest whose stages begin after 0, 5 and 10 victories.
struct Session : Battle {
  Session() {
    EnemyInfo enemy;
    enemy.id = "11", enemy.basicHP = 1.5f, enemy.basicSpeed = 2, enemy.giftRate = 0;
    game().master.dicEnemy.publish({{"11", enemy}});
    MasterEnemyLevelInfo one, two, three;
    one.monsterLevel = 1, one.hp = 101, one.speed = 1, one.monsterExp = 7;
    two.monsterLevel = 2, three.monsterLevel = 3;
    game().master.dicEnemyLevelInfo.publish({{1, one}, {2, two}, {3, three}});
    MasterPlatoonGroup group;
    group.platoonGroupID = 4, group.roundGroupID = 1, group.enemyID = "11", group.rate = 1;
    game().master.dicPlatoonGroup.publish({{4, {{1, {group}}}}});
    std::vector<MasterNestInfo> stages(3);
    for (int i = 0; i < 3; ++i) {
      MasterNestInfo& stage = stages[static_cast<std::size_t>(i)];
      stage.nestId = 12, stage.clearNum = i * 5, stage.platoonGroup = 4, stage.monsterLevel = i + 1,
      stage.monsterExp = 10 * (i + 1);
    }
    game().master.dicNestInfo.publish({{12, stages}});
  }
  BattleManager& session = *game().battle;
};

TEST_F(Session, ATappedMonsterBecomesTheEnemy) {
  session.battleMode = BATTLEMODE::MAPBATTLE;
  game().user->monsterLevel = 0;
  ASSERT_TRUE(session.setNowMaster("key", "11", 1, 3, false, 4, 1));
  // The life of the level times the enemy's own factor, 101 * 1.5 = 151.5, without the fraction.
  EXPECT_EQ(session.getNowEnemyInfo()->hp, 151);
  EXPECT_EQ(session.getNowEnemyInfo()->actorGuid, "key");
  EXPECT_EQ(session.getNowBattleMonsterExp(), 7);
  EXPECT_TRUE(session.progress.scoutChanceFlag) << "a beginner may always scout";
  session.progress.SetScoutChanceFlag(ACTOR_TEMPER::EVENT, 100);
  EXPECT_FALSE(session.progress.scoutChanceFlag) << "but never an event's monster";
  // From level 2 on the beginner's rule is gone, and with it the scout chance of this enemy, whose
  // gift rate is 0.
  game().user->level = 2;
  const std::int64_t begun = session.progress._BattleStartTime;
  session.setNowMaster("key", "11", 1, 3, false, 4, 1);
  EXPECT_GT(session.progress._BattleStartTime, begun) << "two with one start would be paid once";
  EXPECT_FALSE(session.progress.scoutChanceFlag);
  EXPECT_TRUE(session.progress.addHistory({0, "11"}));
  EXPECT_FALSE(session.progress.addHistory({0, "11"}));
  // The platoon group has a single round, so no further enemy follows on the map.
  EXPECT_FALSE(session.NextEnemyCheck());
  EXPECT_FALSE(session.setNowMaster("key", "404", 1, 3, false, 4, 1));
  // A failed choice must not leave the previous enemy in place.
  EXPECT_EQ(session.getNowEnemyInfo(), nullptr);
}

TEST_F(Session, ANestNeverRunsOut) {
  session.nestChallengeLevel = 12;
  ASSERT_TRUE(session.setNestBattleInfo());
  EXPECT_FALSE(session.progress.scoutChanceFlag);
  // Stages change exactly at their clearNum: 4 victories are still stage one, 5 are stage two, and
  // 99 stay in the last. The loop inside ends because addHistory raises deletedEnemy even for the
  // same empty entry.
  for (const auto& [defeated, level] :
       {std::pair(4, 1), std::pair(5, 2), std::pair(9, 2), std::pair(10, 3), std::pair(99, 3)}) {
    while (session.progress.deletedEnemy < defeated) session.progress.addHistory({});
    ASSERT_TRUE(session.NextEnemyCheck());
    EXPECT_EQ(session.getNowEnemyInfo()->monsterLevel, level) << defeated;
    EXPECT_EQ(session.getNowBattleMonsterExp(), 10 * level);
  }
  EXPECT_EQ(session.getNestDifficalty(), 2);
  session.nestChallengeLevel = 13;
  EXPECT_FALSE(session.setNestBattleInfo()) << "no such nest";
}

// A nest battle is interrupted after five enemies, and resumed after a restart of the game.
TEST_F(Session, ABattleIsTakenUpAgain) {
  session.nestChallengeLevel = 12;
  session.nestChallengeTime = 3;
  ASSERT_TRUE(session.setNestBattleInfo());
  for (int i = 0; i < 5; ++i) session.progress.addHistory({});
  ASSERT_TRUE(session.NextEnemyCheck());
  session.nowNestTimer = 42.5f;
  member(1, 10).nowSkillGage = 6.5f;
  data->userData.hp = 77;
  fight(*session.getNowEnemyInfo()).hp = 9;
  BattleSaveManager::BattleSave();
  // A save before beginBattle() leaves nothing to load, since the session gets its data and skills
  // there.
  EXPECT_FALSE(BattleSaveManager::BattleLoad()) << "it has not begun";
  session.beginBattle(data, skills);
  const int stageLevel = session.getNowEnemyInfo()->monsterLevel;
  ASSERT_GT(stageLevel, 1);
  skills->skillQueue = {{1, 1}, {3}};
  UsedSkillData onTwo = effect(SKILL_TYPE::BUFF_ATACK, 130);
  // The shared id marks the copies for places 1 and 4 as one effect, which lets the save hold it
  // once.
  onTwo._uniqueID = "buff";
  onTwo._TargetDeckALL = false;
  onTwo._TargetDeckIndex = {1, 4};
  skills->restore(onTwo);
  BattleSaveManager::BattleSave();
  EXPECT_EQ(skills->skillQueue.size(), 2u) << "saving only reads";

  // Wipes what a restart would lose, so the values checked below can come only from the save.
  session.progress = {};
  session.nestChallengeLevel = 0;
  const auto save = BattleSaveManager::BattleLoad();
  ASSERT_TRUE(save);
  EXPECT_FALSE(save->CheckResultState());
  ASSERT_TRUE(save->SetBattleData());
  EXPECT_TRUE(session.m_isSaveBattle);
  EXPECT_EQ(session.nestChallengeTime, 3);
  EXPECT_EQ(session.nowNestTimer, 42.5f);
  EXPECT_EQ(session.progress.deletedEnemy, 5);
  EXPECT_EQ(session.getNowEnemyInfo()->monsterLevel, stageLevel) << "at the stage it had reached";
  EXPECT_EQ(session.saveUserData.monsterSkillGage[1], 6.5f);
  // Places and progress are saved apart: the queue keeps 1 and 3, and playedEffects the one effect
  // that the first skill had already played.
  EXPECT_EQ(session.saveUserData.activeSkillQueue, (std::vector{1, 3}));
  EXPECT_EQ(session.saveUserData.playedEffects, 1);
  ASSERT_EQ(session.saveUserData.usedSkillData.size(), 1u) << "an effect on two members is one effect";
  data->EnemyDataSet(*session.getNowEnemyInfo(), &session.saveEnemyData);
  EXPECT_EQ(data->battleEnemyData->hp, 9);

  // The same save is refused once the tables no longer know its enemy, and the flag set by the
  // earlier success must be taken back.
  game().master.dicEnemy.publish(engine::OrderedMap<std::string, EnemyInfo>());
  EXPECT_FALSE(save->SetBattleData()) << "its enemy is gone from the tables";
  EXPECT_FALSE(session.m_isSaveBattle);
}

TEST_F(Session, TheReportTellsWhatWasFought) {
  session.battleMode = BATTLEMODE::MAPBATTLE;
  session.setNowMaster("key", "11", 1, 3, true, 4, 1);
  const auto rare = session.getApiBattleInfo();
  EXPECT_EQ(rare.battle_type, 2);
  EXPECT_EQ(rare.city_id, 3);
  EXPECT_EQ(rare.enemy_id, std::vector<std::string>{"11"});
  session.nestChallengeLevel = 12;
  session.setNestBattleInfo();
  // The test leaves battleMode alone, so setting up the nest is what turns the report into type
  // 100.
  EXPECT_EQ(session.getApiBattleInfo().battle_type, 100);
  EXPECT_FALSE(session.getApiBattleInfo().enemy_id);
}

TEST_F(Session, APortalBossIsFoughtAsTheTablesHaveIt) {
  Net::Api::PortalBattleData::PortalBossDetail boss;
  boss.boss_info.enemy_id = "b";
  boss.boss_info.boss_type = Net::Api::PortalBattleData::BossType::Guardian;
  boss.boss_info.boss_level = 2;
  EXPECT_FALSE(session.setPortalBossMonster(boss)) << "an unknown one cannot be fought";
  MasterPortalBossStatusInfo status;
  status.calu_type = 1, status.bgm_id = 8;
  game().master.dicPortalBossStatusInfo.publish({{"b", status}});
  MasterPortalBossBaseStatusInfo base;
  base.hp = 300;
  game().master.dicPortalBossBaseStatusInfo.publish({{1, {{2, base}}}});
  ASSERT_TRUE(session.setPortalBossMonster(boss));
  EXPECT_EQ(session.getNowBattleMonsterExp(), 0);
  PortalBattleProgressInfo& fight = *session.portalProgressInfo;
  EXPECT_EQ(fight.GetNowEnemyInfo()->hp, 300);
  EXPECT_EQ(fight.nowBattleBGMID(), 8);
  // Reading hands over the sum and sets it back to 0, so no damage is reported twice.
  fight.ADDDamage(5);
  fight.ADDDamage(6);
  EXPECT_EQ(fight.getNowAddDamage(), 11);
  EXPECT_EQ(fight.getNowAddDamage(), 0) << "told once";
}

TEST_F(Session, BeginnersMeetTheMonstersOfTheirLevelAndOthersThoseOfTheCity) {
  const auto rows = [](int group) {
    return std::vector<MasterEnemyTableInfo>{{.platoonGroupID = group},
                                             {.isRare = true, .platoonGroupID = group + 1}};
  };
  // Level 1 names a levelPlatoon of 2 and is sent to the rows under 5 and 2, groups 20 and 21.
  // Level 2 names none and gets those of area 1 and city 3, groups 30 and 31. Each group holds one
  // enemy, so chance plays no part.
  game().master.dicEnemyTableInfo.publish({{1, {{3, rows(30)}}}, {5, {{2, rows(20)}}}});
  engine::OrderedMap<int, engine::OrderedMap<int, std::vector<MasterPlatoonGroup>>> groups;
  for (const int id : {20, 21, 30, 31})
    groups[id][1] = {{.platoonGroupID = id, .roundGroupID = 1, .enemyID = "11", .rate = 1}};
  game().master.dicPlatoonGroup.publish(groups);
  game().master.dicUserLevelTable.publish({{1, {.levelPlatoon = 2}}, {2, {}}});
  for (const auto& [level, rare, group] :
       {std::tuple(1, false, 20), {1, true, 21}, {2, false, 30}, {2, true, 31}}) {
    game().user->level = level;
    EXPECT_EQ(MonsterController::drawingEnemy(1, 3, rare)->platoonGroup, group);
  }
}

TEST(Drawing, WeightsDecide) {
  std::vector<MasterPlatoonGroup> rows(3);
  // The weights are 10, 0 and 30, so the first row should come in a quarter of the draws, 1000 of
  // 4000, and the middle one never. If no row has a weight, there is nothing to draw.
  rows[0].rate = 10, rows[2].rate = 30;
  int first = 0;
  for (int i = 0; i < 4000; ++i) {
    const MasterPlatoonGroup* row = MonsterController::draw(rows);
    ASSERT_NE(row, &rows[1]);
    first += row == &rows[0];
  }
  EXPECT_NEAR(first, 1000, 150);
  EXPECT_EQ(MonsterController::draw({{}, {}}), nullptr);
}

TEST(PortalBoss, MeetsTheBaseOfItsLevel) {
  MasterPortalBossStatusInfo boss;
  MasterPortalBossBaseStatusInfo base;
  boss.hp_col = 1.5f, boss.calu_type = 2, base.hp = 1001;
  // With calu_type 2 the boss's number multiplies the base, 1001 * 1.5 = 1501.5; with 1 it is
  // added, 1002.5. Both lose the fraction at the end.
  EXPECT_EQ(boss.toEnemyInfo(base).hp, 1501);
  boss.calu_type = 1;
  EXPECT_EQ(boss.toEnemyInfo(base).hp, 1002);
}

}  // namespace
