/*
 * Plays a battle in steps of a thirtieth of a second by driving the game's own battle managers.
 * makePlayer first gives the global player a team, then the caller selects an enemy in
 * game().battle, constructs a Fight and calls step() until it returns false. Within a step the
 * members and the tap reduce the enemy's life, next() brings in the following enemy if that life
 * is used up, and then the enemy strikes back.
 */
#pragma once
#include <fmt/format.h>

#include "game/base/Random.h"
#include "game/battle/BattleManager.h"
#include "game/core/GameManager.h"

namespace Orvane {

using Team = std::array<const MonsterInfo*, 5>;  // rows of the master table

// Makes a new player of this level who only owns these five monsters.
inline void makePlayer(const Team& team, int level, int skillLevel) {
  // The old player has to go first; initGame() must then provide the one that `user` refers to, so
  // no reference to the former player may be kept across this call.
  game().user.reset();
  game().initGame();
  UserGameInfo& user = *game().user;
  user.level = level;
  DeckInfo& deck = *user.userDeckInfo.deckList.emplace_back(std::make_shared<DeckInfo>());
  for (int place = 0; const MonsterInfo* kind : team) {
    MonsterInfo& monster = *user.userMonsterInfo.getMonsterInfo(user.userMonsterInfo.addNewMonster(kind->id));
    const auto& rows = *game().master.getMasterMonsterLevelupInfoList(monster.growType, monster.rare);
    StrengthenLevelTable growth;
    growth.SetLevelTable_Monster(rows, monster);
    // A monster can't exceed its own maximum: at player level 50, one with a levelMax of 30 stays
    // at 30. The row for level n is at index n - 1, so the level must be at least 1, and at()
    // throws if the table is too short.
    monster.level = std::min(level, monster.levelMax);
    const auto stats = growth.statsAt(rows.at(static_cast<std::size_t>(monster.level - 1)).grow);
    monster.hp = stats.hp;
    monster.attack = stats.attack;
    monster.defence = stats.defence;
    monster.speed = static_cast<float>(stats.speed);
    monster.activeSkillLevel = skillLevel;
    deck.getMember(place++)->initMember(monster);
  }
}

// A battle with all timers of the battle screen: members attack, gauges fill, full gauges fire at once, and
// the player taps three times a second. There are no heals, and productions take no time.
class Fight {
 public:
  // `element` replaces the enemy's own element.
  explicit Fight(bool talks, std::optional<ACTOR_ATTRIBUTE> element = {}) : element_(element), talks_(talks) {
    // rules_ belongs to the shared battle session, so a new Fight redirects it to its own data.
    // Two fights can't be played in turns.
    rules_.data = data_;
    rules_.skills = skills_;
    const UserGameInfo& user = *game().user;
    // The order matters: the skills are set up from userDeckMonster, which belongs to the data
    // initialised here, and meet() comes last because it adds the enemy to that data.
    data_->SetInit(*user.userDeckInfo.getSelectDeck(), user.userMonsterInfo.monsterDic);
    skills_->SetInit(data_->userDeckMonster);
    meet();
  }

  // Plays one frame. False when the battle is over.
  bool step() {
    time_ += frame;
    skills_->SkillTimeCheck(frame, false);
    gaugeTime_ += frame;
    // Time alone brings 1.5 points whenever the timer passes 1.5 seconds, about one point a
    // second. Each attack adds one more point below.
    const bool gaugesFill = gaugeTime_ > 1.5f;
    if (gaugesFill) gaugeTime_ = 0;
    for (const auto& [place, member] : data_->userDeckMonster) {
      if (gaugesFill) fill(*member, 1.5f);
      // The place in the deck is the index, so it must lie between 0 and 4.
      float& clock = clocks_[static_cast<std::size_t>(place)];
      clock += frame;
      if (clock <= skills_->attackInterval(*member)) continue;
      clock = 0;
      const bool critical = BattleDamageManager::IsCritical(member->info.criticalRate);
      hitEnemy(member->info.name, rules_.Y_GetTotalMemberDamage(place, critical),
               critical ? " (critical)" : "");
      fill(*member, 1);
    }
    // Taps fall on frames 10, 20, 30 and so on. They lower the life without a report.
    if (++frames_ % 10 == 0) data_->battleEnemyData->hp -= rules_.Y_GetTotalTapDamage();
    // Life is checked once, after all members and the tap, so damage beyond zero is not carried
    // over to the next enemy. If next() finds no further enemy, the battle ends before anyone
    // strikes back.
    if (data_->battleEnemyData->hp < 1 && !next()) return false;
    enemyStep();
    return data_->userData.hp > 0 || lose();
  }

  int defeated() const { return defeated_; }

 private:
  static constexpr float frame = 1.0f / 30;

  template <class... T>
  void tell(fmt::format_string<T...> text, T&&... values) const {
    if (talks_) fmt::print("{:6.2f}  {}\n", time_, fmt::format(text, std::forward<T>(values)...));
  }

  void meet() {
    // Works on a copy, so that replacing the element leaves the session's enemy as it was.
    EnemyInfo next = *session_.getNowEnemyInfo();
    next.attribute = element_.value_or(next.attribute);
    data_->EnemyDataSet(next);
    const BattleEnemyData& enemy = *data_->battleEnemyData;
    tell("{} appears: level {}, life {}", enemy.info.name, enemy.info.monsterLevel, enemy.hp);
  }

  void hitEnemy(const std::string& who, int damage, const char* how) {
    data_->battleEnemyData->hp -= damage;
    tell("{} hits for {}{}", who, damage, how);
  }

  void fill(BattleMonsterData& member, float points) {
    // Goes on only when the added points make the skill ready. The gauge is then set to 0, so
    // points above the full mark are lost.
    if (!member.ADDSKillGagePoint(points)) return;
    member.nowSkillGage = 0;
    member.m_SkillOkFlag = false;
    const DeckSkillData& skill = *skills_->skillOf(member.deckIndex);
    tell("{} uses {}", member.info.name, skill.info->name);
    for (const SkillStep& step : skill.steps) {
      const auto used = skills_->ADDUseSkillData(member.deckIndex, step.slot);
      // Rolled anew for each step of the skill, though only steps of type DAMAGE use the result.
      const bool critical = BattleDamageManager::IsCritical(member.info.criticalRate);
      if (used->_Type == SKILL_TYPE::DAMAGE)
        hitEnemy(skill.info->name, rules_.Y_GetTotalSkillDamage(member.deckIndex, *used, critical), "");
      else if (used->_Type == SKILL_TYPE::PERCENTAGE_MAXHP || used->_Type == SKILL_TYPE::PERCENTAGE_NOWHP)
        hitEnemy(skill.info->name, rules_.GetParcentageDamage(*used), "");
      else
        tell("  effect {} of {} for {} s", static_cast<int>(used->_Type), used->_Value, used->_LifeTime);
    }
  }

  void enemyStep() {
    BattleEnemyData& enemy = *data_->battleEnemyData;
    // Returns before the clock advances, so a time stop freezes the enemy's wait instead of
    // letting it run on.
    if (skills_->CheckNowUsedTimeStop()) return;
    enemyClock_ += frame;
    if (enemyClock_ <= enemy.speed) return;
    enemyClock_ = 0;
    int damage = 0;
    const int rate = enemy.info.skillRate;
    // The test for a rate above 0 comes first, as a draw of 0 would otherwise let an enemy without
    // a skill rate use one. If no target can be set, the enemy makes its plain attack.
    if (rate > 0 && Random::between(0, 100) <= rate && enemy.skillData.SetTarget(data_->places())) {
      tell("{} uses {}", enemy.info.name, enemy.skillData.info->name);
      damage = rules_.Y_GetTotalEnemySkillDamage(enemy.skillData);
    } else {
      damage = rules_.Y_GetTotalEnemyAttack();
    }
    // Held at 0, which is the value at which step() declares the party beaten.
    data_->userData.hp = std::max(data_->userData.hp - damage, 0);
    tell("{} hits the party for {}, {} of {} left", enemy.info.name, damage, data_->userData.hp,
         data_->userData.maxHP);
  }

  bool next() {
    tell("{} is defeated", data_->battleEnemyData->info.name);
    ++defeated_;
    session_.progress.addHistory({0, data_->battleEnemyData->info.id});
    for (const int place : data_->MonsterGrowth(session_.getNowBattleMonsterExp()))
      tell("{} reaches level {}", data_->userDeckMonster.at(place)->info.name,
           data_->userDeckMonster.at(place)->info.level);
    // A new enemy waits its full interval before its first blow, whereas the members' clocks and
    // gauges carry over.
    enemyClock_ = 0;
    if (session_.NextEnemyCheck()) return meet(), true;
    tell("the battle is won");
    return false;
  }

  bool lose() const {
    tell("the party is beaten");
    return false;
  }

  // The order of declaration counts: rules_ is bound through session_, which must therefore be
  // initialised before it.
  BattleManager& session_ = *game().battle;
  BattleDamageManager& rules_ = session_.battleDamageManager;
  std::shared_ptr<BattleDataManager> data_ = std::make_shared<BattleDataManager>();
  std::shared_ptr<ActiveSkillManager> skills_ = std::make_shared<ActiveSkillManager>();
  std::array<float, 5> clocks_{};
  float time_ = 0, gaugeTime_ = 0, enemyClock_ = 0;
  int frames_ = 0, defeated_ = 0;
  std::optional<ACTOR_ATTRIBUTE> element_;
  bool talks_;
};

}  // namespace Orvane
