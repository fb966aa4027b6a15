/*
 * Holds the server's view of a portal boss fight and answers questions about it, partly from the
 * master tables. SetInit has to supply `info` and `stat` before the queries mean anything.
 */
#include "game/battle/PortalBattleProgressInfo.h"

#include "game/base/Util.h"
#include "game/data/GameData.h"

namespace Orvane {

// Damage not yet collected by getNowAddDamage is left alone, so a newer report from the server
// does not lose it.
void PortalBattleProgressInfo::SetInit(const PortalBattleData::PortalBossInfo& boss,
                                       const PortalBattleData::PortalBossStat& now) {
  info = boss;
  stat = now;
}

const Net::Api::UserData::UserProfilData* PortalBattleProgressInfo::getHelperData(
    const std::string& userID) const {
  for (const auto& helper : stat.helpers)
    if (std::to_string(helper.user_id) == userID) return &helper;
  return nullptr;
}

std::int64_t PortalBattleProgressInfo::getEndTime() const { return info.end_at - Util::UnixNow(); }

int PortalBattleProgressInfo::nowBattleBGMID() const {
  const auto* boss = gameData().master.getPortalBossStatusInfo(info.enemy_id);
  return boss ? boss->bgm_id : 0;
}

std::optional<EnemyInfo> PortalBattleProgressInfo::GetNowEnemyInfo() const {
  const MasterGameInfo& master = gameData().master;
  const auto* boss = master.getPortalBossStatusInfo(info.enemy_id);
  const auto* base = master.getPortalBossBaseStatusInfo(static_cast<int>(info.boss_type), info.boss_level);
  // One record describes the boss, the other its base values for type and level; both are needed.
  if (!boss || !base) return std::nullopt;
  return boss->toEnemyInfo(*base);
}

}  // namespace Orvane
