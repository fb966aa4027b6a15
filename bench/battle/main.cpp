// Fights a battle of the game's own monsters without a screen and prints what happens: the same for the same
// seed.
//   bench-battle [seed] [11, 12, 13 for a nest, or an enemy's id]
// Then measures ten minutes of a nest battle.
#include <fmt/format.h>

#include <filesystem>

#include "bench/Measure.h"
#include "engine/platform/Resources.h"
#include "game/base/Random.h"
#include "game/battle/BattleManager.h"
#include "game/core/GameManager.h"
#include "game/data/master/MasterConvertManager2.h"

namespace {
using namespace Orvane;

constexpr float frame = 1.0f / 30;

bool loadTables() {
  engine::resources().addFolder(SOURCE_DIR "/content");
  bool whole = MasterConvertManager2::LoadMasterSettingFromResource() > 0;
  for (const std::string& path : engine::resources().below("tables", ".tsv"))
    whole &= MasterConvertManager2::SetByMasterName(std::filesystem::path(path).filename().string(),
                                                    engine::resources().read(path, ".tsv").value());
  return whole;
}

// A new player with the first five monsters of the game.
void makeTeam() {
  game().user.reset();
  game().initGame();
  UserGameInfo& user = *game().user;
  DeckInfo& deck = *user.userDeckInfo.deckList.emplace_back(std::make_shared<DeckInfo>());
  for (const auto& [id, master] : *game().master.dicMonster) {
    const int place = user.userMonsterInfo.count();
    if (place == 5) break;
    MonsterInfo& monster = *user.userMonsterInfo.getMonsterInfo(user.userMonsterInfo.addNewMonster(id));
    monster.activeSkillLevel = 1;
    deck.getMember(place)->initMember(monster);
  }
}

// The battle with every clock that the screen will run: members attack, gauges fill, full ones fire at once.
class Fight {
 public:
  explicit Fight(bool talks) : talks_(talks) {
    rules_.data = data_;
    rules_.skills = skills_;
    data_->SetInit(session_.battleMode);
    skills_->SetInit(data_->userDeckMonster);
    meet();
  }

  // False once the battle is over.
  bool step() {
    time_ += frame;
    skills_->SkillTimeCheck(frame, false);
    gaugeTime_ += frame;
    const bool gaugesFill = gaugeTime_ > 1.5f;
    if (gaugesFill) gaugeTime_ = 0;
    for (const auto& [place, member] : data_->userDeckMonster) {
      if (gaugesFill) fill(*member, 1.5f);
      float& clock = clocks_[static_cast<std::size_t>(place)];
      clock += frame;
      if (clock <= skills_->attackInterval(*member)) continue;
      clock = 0;
      const bool critical = BattleDamageManager::IsCritical(member->info.criticalRate);
      hitEnemy(member->info.name, rules_.Y_GetTotalMemberDamage(place, critical),
               critical ? " (critical)" : "");
      fill(*member, 1);
    }
    if (data_->battleEnemyData->hp < 1 && !next()) return false;
    enemyStep();
    return data_->userData.hp > 0 || lose();
  }

  int defeated() const { return defeated_; }

 private:
  template <class... T>
  void tell(fmt::format_string<T...> text, T&&... values) const {
    if (talks_) fmt::print("{:6.2f}  {}\n", time_, fmt::format(text, std::forward<T>(values)...));
  }

  void meet() {
    data_->EnemyDataSet(*session_.getNowEnemyInfo());
    const BattleEnemyData& enemy = *data_->battleEnemyData;
    tell("{} appears: level {}, life {}", enemy.info.name, enemy.info.monsterLevel, enemy.hp);
  }

  void hitEnemy(const std::string& who, int damage, const char* how) {
    data_->battleEnemyData->hp -= damage;
    tell("{} hits for {}{}", who, damage, how);
  }

  void fill(BattleMonsterData& member, float points) {
    if (!member.ADDSKillGagePoint(points)) return;
    member.nowSkillGage = 0;
    member.m_SkillOkFlag = false;
    const DeckSkillData& skill = *skills_->skillOf(member.deckIndex);
    tell("{} uses {}", member.info.name, skill.info->name);
    for (const SkillStep& step : skill.steps) {
      const auto used = skills_->ADDUseSkillData(member.deckIndex, step.slot);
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
    if (skills_->CheckNowUsedTimeStop()) return;
    enemyClock_ += frame;
    if (enemyClock_ <= enemy.speed) return;
    enemyClock_ = 0;
    int damage = 0;
    const int rate = enemy.info.skillRate;
    if (rate > 0 && Random::between(0, 100) <= rate && enemy.skillData.SetTarget(data_->places())) {
      tell("{} uses {}", enemy.info.name, enemy.skillData.info->name);
      damage = rules_.Y_GetTotalEnemySkillDamage(enemy.skillData);
    } else {
      damage = rules_.Y_GetTotalEnemyAttack();
    }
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
    enemyClock_ = 0;
    if (session_.NextEnemyCheck()) return meet(), true;
    tell("the battle is won");
    return false;
  }

  bool lose() const {
    tell("the party is beaten");
    return false;
  }

  BattleManager& session_ = *game().battle;
  BattleDamageManager& rules_ = session_.battleDamageManager;
  std::shared_ptr<BattleDataManager> data_ = std::make_shared<BattleDataManager>();
  std::shared_ptr<ActiveSkillManager> skills_ = std::make_shared<ActiveSkillManager>();
  std::array<float, 5> clocks_{};
  float time_ = 0, gaugeTime_ = 0, enemyClock_ = 0;
  int defeated_ = 0;
  bool talks_;
};

bool prepare(const std::string& opponent) {
  BattleManager& session = *game().battle;
  makeTeam();
  if (opponent.size() == 2) {
    session.nestChallengeLevel = std::stoi(opponent);
    session.nestChallengeTime = 5;
    return session.setNestBattleInfo();
  }
  session.battleMode = BATTLEMODE::MAPBATTLE;
  return session.setNowMaster("", opponent, 1, 0, false, 1, 1);
}

}  // namespace

int main(int count, char** words) {
  const std::uint64_t seed = count > 1 ? std::stoull(words[1]) : 1;
  const std::string opponent = count > 2 ? words[2] : "11000101";
  if (!loadTables()) return 1;
  Random::seed(seed);
  if (!prepare(opponent)) {
    fmt::print("there is no enemy {}\n", opponent);
    return 1;
  }
  Fight shown(true);
  for (int i = 0; i < 30 * 300 && shown.step(); ++i) {
  }

  int defeated = 0;
  const double time = milliseconds(3, [&] {
    Random::seed(seed);
    defeated = 0;
    for (int frames = 0; frames < 30 * 600;) {
      prepare("11");
      Fight fight(false);
      while (frames++ < 30 * 600 && fight.step()) {
      }
      defeated += fight.defeated();
    }
  });
  fmt::print("ten minutes in a nest, {} enemies: {:.0f} ms (at most 500)\n", defeated, time);
}
