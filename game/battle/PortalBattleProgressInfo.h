#pragma once
#include <optional>

#include "game/data/EnemyInfo.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

// The player's side of one fight against a portal boss: the boss as the server last reported it, and the
// damage that has not been sent yet.
class PortalBattleProgressInfo {
 public:
  using PortalBattleData = Net::Api::PortalBattleData;

  PortalBattleData::PortalBossInfo info;
  PortalBattleData::PortalBossStat stat;  // always replaced as a whole

  void SetInit(const PortalBattleData::PortalBossInfo& boss, const PortalBattleData::PortalBossStat& now);
  const std::string& nowPortalName() const { return info.portal_info.name; }
  std::string nowPortalAddress() const { return info.portal_info.prefecture + info.portal_info.city; }
  std::int64_t portalBossID() const { return info.portal_boss_id; }
  int nowBattleBGMID() const;  // 0 when the master tables lack the boss
  // The helper with that id, written in decimal; null when the fight has none.
  const Net::Api::UserData::UserProfilData* getHelperData(const std::string& userID) const;

  void ADDDamage(int damage) { damage_ += damage; }
  int getNowAddDamage() { return std::exchange(damage_, 0); }  // since the last call
  int getNowEnemyHp() const { return stat.before_hp; }
  std::int64_t getEndTime() const;  // seconds left; negative after the end

  // The boss as an enemy for the battle. Nothing when the master tables lack it.
  std::optional<EnemyInfo> GetNowEnemyInfo() const;

 private:
  int damage_ = 0;
};

}  // namespace Orvane
