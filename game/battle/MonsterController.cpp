/*
 * Draws an enemy in up to three steps: an enemy table row names a platoon group, a weighted draw
 * picks a row of that group, and the row names the enemy record. The public functions differ in
 * where they enter this path and in the key they use. The record is copied and given its own guid,
 * so callers may change it freely.
 */
#include "game/battle/MonsterController.h"

#include "game/base/Random.h"
#include "game/data/GameData.h"

namespace Orvane {
namespace {

constexpr const char* fallbackEnemy = "11000101";

std::optional<EnemyInfo> fromGroup(std::optional<int> platoonGroup, POPTYPE poptype, int decision,
                                   bool isRare) {
  const MasterGameInfo& master = gameData().master;
  const auto* rows = platoonGroup ? master.getMasterPlatoonGroupList(*platoonGroup, 1) : nullptr;
  const MasterPlatoonGroup* row = rows ? MonsterController::draw(*rows) : nullptr;
  // A missing group or a draw without result leads to the fallback enemy. Only when the chosen
  // record itself is missing is there no enemy.
  const EnemyInfo* record = master.getEnemyInfo(row ? row->enemyID : fallbackEnemy);
  if (!record) return std::nullopt;
  EnemyInfo enemy = *record;
  enemy.createGuid();
  // The origin is written only for a drawn enemy; the fallback keeps the values of its own record.
  if (row) {
    enemy.popType = static_cast<int>(poptype);
    enemy.decisionValue = decision;
    enemy.isRare = isRare;
    enemy.platoonGroup = row->platoonGroupID;
    enemy.roundGroup = row->roundGroupID;
  }
  return enemy;
}

std::optional<EnemyInfo> fromTable(POPTYPE poptype, int decision, bool wanted, bool isRare) {
  const MasterEnemyTableInfo* table =
      gameData().master.getEnemyTableInfo(static_cast<int>(poptype), decision, wanted);
  if (!table) return fromGroup({}, poptype, decision, isRare);
  std::optional<EnemyInfo> enemy = fromGroup(table->platoonGroupID, poptype, decision, isRare);
  // The time limit belongs to the table's group, so an enemy from another group, such as the
  // fallback, does not receive it.
  if (enemy && enemy->platoonGroup == table->platoonGroupID) enemy->popLimitTime = table->limitTime;
  return enemy;
}

}  // namespace

const MasterPlatoonGroup* MonsterController::draw(const std::vector<MasterPlatoonGroup>& rows) {
  int sum = 0;
  for (const MasterPlatoonGroup& row : rows) sum += row.rate;
  if (sum <= 0) return nullptr;
  // With weights 50, 30 and 20 the number lies between 0 and 99. A 60 passes the first row,
  // becomes 10 and falls into the second, so a row of weight 0 is never drawn.
  int drawn = Random::between(0, sum - 1);
  for (const MasterPlatoonGroup& row : rows) {
    if (drawn < row.rate) return &row;
    drawn -= row.rate;
  }
  return nullptr;
}

std::optional<EnemyInfo> MonsterController::drawingEnemy(int poptype, int decision, bool bRare) {
  if (poptype == static_cast<int>(POPTYPE::NEST)) return drawingEnemyFromNestLevel(decision, false);
  if (poptype != static_cast<int>(POPTYPE::MONSTER)) return std::nullopt;
  const MasterUserLevelTable* level =
      gameData().user ? gameData().master.getUserLevelTable(gameData().user->level) : nullptr;
  // Beginners meet the enemies of their level, wherever they are.
  if (level && level->levelPlatoon > 0)
    return fromTable(POPTYPE::LEVELMONSTER, level->levelPlatoon, bRare, bRare);
  return fromTable(POPTYPE::MONSTER, decision, bRare, bRare);
}

std::optional<EnemyInfo> MonsterController::drawingEnemyFromCityCode(int decision, bool bRare, int poptype) {
  return fromTable(static_cast<POPTYPE>(poptype), decision, bRare, bRare);
}

std::optional<EnemyInfo> MonsterController::drawingEnemyFromNestLevel(int nestlevel, bool bRare) {
  // Here `bRare` only selects the table row; the enemy itself is not marked as rare.
  return fromTable(POPTYPE::NEST, nestlevel, bRare, false);
}

std::optional<EnemyInfo> MonsterController::getNestBattleEnemy(const MasterNestInfo& nest) {
  // The nest's record names the group directly, so no enemy table is read and no time limit is
  // set.
  return fromGroup(nest.platoonGroup, POPTYPE::NEST, nest.nestId, false);
}

}  // namespace Orvane
