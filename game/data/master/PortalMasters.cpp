/*
 * Turns portal rows into the objects that the game works with. A boss row is merged with the base
 * values of its type and level into an enemy, and a limited-time portal is first chosen by the
 * clock and then copied into a PortalInfo.
 */
#include "game/data/master/PortalMasters.h"

#include "game/base/Util.h"
#include "game/data/GameData.h"
#include "game/data/PortalInfo.h"

namespace Orvane {

EnemyInfo MasterPortalBossStatusInfo::toEnemyInfo(const MasterPortalBossBaseStatusInfo& base) const {
  EnemyInfo enemy;
  enemy.id = enemy_id;
  enemy.name = name;
  enemy.rarity = rarity;
  enemy.race = race;
  enemy.attribute = static_cast<ACTOR_ATTRIBUTE>(ele);
  enemy.objid = obj_id;
  enemy.scale = static_cast<float>(scale);
  enemy.calcType = calu_type;
  enemy.skillID = skill_id;
  enemy.skillRate = static_cast<int>(rate);
  // With any other type the combat values keep the defaults of EnemyInfo, but identity, looks and
  // skill are already set.
  if (calu_type != 1 && calu_type != 2) return enemy;
  // With a coefficient of 1.5 and a base of 1000, type 1 gives 1001.5, which the cast cuts to
  // 1001, and type 2 gives 1500.
  const auto stat = [&](float own, float common) { return calu_type == 1 ? own + common : own * common; };
  enemy.hp = static_cast<int>(stat(hp_col, static_cast<float>(base.hp)));
  enemy.attack = static_cast<int>(stat(attack_col, static_cast<float>(base.attack)));
  enemy.defence = static_cast<int>(stat(defence_col, static_cast<float>(base.defence)));
  enemy.minDamage = static_cast<int>(stat(min_damage, static_cast<float>(base.min_damage)));
  enemy.speed = stat(speed_col, base.speed);
  return enemy;
}

const MasterSpecialPortalInfo* MasterSpecialPortalInfo::get(std::int64_t portal_id) {
  const auto* windows = gameData().master.dicSpecialPortalInfo->get(portal_id);
  if (!windows) return nullptr;
  // Read once, so that every period is compared with the same moment.
  const DateTime now = Util::nowInJapan();
  // The start is included and the end is not, so of two adjoining periods only the later one
  // matches at the change.
  for (const MasterSpecialPortalInfo& window : *windows)
    if (window.startDate <= now && (window.endDate == minimumDate || now < window.endDate)) return &window;
  return nullptr;
}

PortalInfo MasterSpecialPortalInfo::toPortalInfo() const {
  PortalInfo portal;
  portal.m_mapLat = latitude;
  portal.m_mapLng = longitude;
  portal.theme_id(themeId);
  portal.id = portalId;
  portal.name = name;
  portal.portal_icon_id(portalIconId);
  portal.m_portalLevel = portalLevel;
  portal.m_portalElement = portalElement;
  return portal;
}

}  // namespace Orvane
