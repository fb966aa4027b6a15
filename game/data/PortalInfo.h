#pragma once
#include "game/data/Actor.h"

namespace Orvane {

struct PortalObjectInfo;

// A portal on the map. It shows the icon that the server gives it, or else the icon of its theme.
struct PortalInfo : Actor {
  PortalInfo() { actorType = ACTORTYPE::PORTAL; }

  std::int64_t id = 0;  // the server's id
  double m_mapLat = 0, m_mapLng = 0;
  std::int64_t cooldown = 0;  // Unix seconds until which nobody can check in
  bool sharing = false;
  int m_portalLevel = 1;
  int m_portalElement = 0;
  bool m_bOoccupied = false;
  bool in_event_flag = false;

  int theme_id() const { return themeId_; }
  void theme_id(int theme);
  int portal_icon_id() const { return iconId_ != 0 ? iconId_ : themeId_; }
  void portal_icon_id(int icon);
  int icon_obj_id() const { return objid; }
  void icon_obj_id(int object);
  const PortalObjectInfo* icon_obj_info() const { return icon_; }  // null when the master tables have none

 private:
  int themeId_ = 0;
  int iconId_ = 0;
  const PortalObjectInfo* icon_ = nullptr;
};

}  // namespace Orvane
