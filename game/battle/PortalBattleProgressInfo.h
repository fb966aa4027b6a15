#pragma once
#include <optional>

#include "game/data/EnemyInfo.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

// The player's side of one fight against a portal boss: the boss as the server last told it, and the damage
// that the server has not heard of yet.
class PortalBattleProgressInfo {
 public:
  using PortalBattleData = Net::Api::PortalBattleData;

  PortalBattleData::PortalBossInfo info;
  PortalBattleData::PortalBossStat stat;  // replaced whole by newer ones

  void SetInit(const PortalBattleData::PortalBossInfo& boss, const PortalBattleData::PortalBossStat& now);
  const std::string& nowPortalName() const { return info.portal_info.name; }
  std::string nowPortalAddress() const { return info.portal_info.prefecture + info.portal_info.city; }
  std::int64_t portalBossID() const { return info.portal_boss_id; }
  int nowBattleBGMID() const { return music_; }  // known once the enemy is
  // The helper with that id, written in decimal; null when the fight has none.
  const Net::Api::UserData::UserProfilData* getHelperData(const std::string& userID) const;

  void ADDDamage(int damage) { damage_ += damage; }
  int getNowAddDamage() { return std::exchange(damage_, 0); }  // since it was last asked for
  int getNowEnemyHp() const { return stat.before_hp; }
  std::int64_t getEndTime() const;  // seconds left; negative after the end

  // The boss as the battle fights it. Nothing when the master tables lack it.
  std::optional<EnemyInfo> GetNowEnemyInfo();

 private:
  int music_ = 0;
  int damage_ = 0;
};

}  // namespace Orvane
