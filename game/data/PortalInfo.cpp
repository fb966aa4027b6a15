#include "game/data/PortalInfo.h"

#include "game/data/GameData.h"

namespace Orvane {

void PortalInfo::theme_id(int theme) {
  themeId_ = theme;
  if (objid == 0) icon_obj_id(portal_icon_id());
}

void PortalInfo::portal_icon_id(int icon) {
  iconId_ = icon;
  if (icon != 0 && (objid == 0 || objid == themeId_)) icon_obj_id(icon);
}

// Sets the portal's graphic. If the master tables lack it, the portal's icon or theme is used, and if they
// lack that too, object 0.
void PortalInfo::icon_obj_id(int object) {
  const MasterGameInfo& master = gameData().master;
  for (const int id : {object, portal_icon_id(), 0}) {
    objid = id;
    icon_ = master.getPortalObject(id);
    if (icon_) return;
  }
}

}  // namespace Orvane
