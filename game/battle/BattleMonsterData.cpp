/*
 * Builds a team member from a copy of the player's monster and lets it grow during the battle.
 * Stats start in `info` and reach the battle values through CalcPassiveSkill, both at the start
 * and after a level-up. SetInit has to run first, since it finds the skill gauge's size and the
 * level rows that the other methods depend on.
 */
#include "game/battle/BattleMonsterData.h"

#include <algorithm>

#include "game/data/GameData.h"

namespace Orvane {

void BattleMonsterData::SetInit(const MonsterInfo& monster, int slot) {
  const MasterGameInfo& master = gameData().master;
  info = monster;
  deckIndex = slot;
  rows_ = master.getMasterMonsterLevelupInfoList(info.growType, info.rare);
  if (rows_) levels_.SetLevelTable_Monster(*rows_, info);
  CalcPassiveSkill();
  const MasterActiveSkillInfo* skill = master.getActiveSkillInfo(info.activeSkillID);
  // The gauge starts half full: a skill of 80 points begins at 40. Without a skill both values are
  // 0, and ADDSKillGagePoint refuses points.
  maxSkillGage = skill ? static_cast<float>(skill->gagePoint) : 0;
  nowSkillGage = maxSkillGage / 2;
  m_SkillOkFlag = false;
}

void BattleMonsterData::CalcPassiveSkill() {
  if (const auto& user = gameData().user) user->userPassiveSkillInfo.calcPassiveSkill(info);
  maxhp = info.hp;
  attack = info.attack;
  defence = info.defence;
  speed = info.speed;
}

bool BattleMonsterData::ADDSKillGagePoint(float value) {
  if (maxSkillGage <= 0) return false;  // has no skill
  nowSkillGage = std::min(nowSkillGage + value, maxSkillGage);
  if (nowSkillGage < maxSkillGage) return false;
  return m_SkillOkFlag = true;
}

int BattleMonsterData::LevelUpCheck(int experience) {
  if (info.level >= info.levelMax || !rows_) return -1;
  const StrengthenLevelTable::Progress gained = levels_.CheckExp(experience, info);
  // The row count is a limit too, so that `rows_->at(info.level - 1)` below exists. Level 9 of 10
  // plus three levels gives 10.
  info.level = std::min({info.level + gained.levels, info.levelMax, static_cast<int>(rows_->size())});
  info.exp = gained.exp;
  // A monster that reaches its highest level keeps its stats until it is loaded again.
  if (gained.levels == 0 || info.level == info.levelMax) return -1;
  const StrengthenLevelTable::Stats stats = levels_.statsAt(rows_->at(info.level - 1).grow);
  info.attack = stats.attack;
  info.hp = stats.hp;
  info.defence = stats.defence;
  info.speed = static_cast<float>(stats.speed);
  levels_.SetLevelTable_Monster(*rows_, info);
  if (const auto& user = gameData().user) user->userPassiveSkillInfo.addPassiveSkill(info, true);
  CalcPassiveSkill();
  return deckIndex;
}

}  // namespace Orvane
