#include "game/data/master/PortalMasters.h"

#include "game/core/GameManager.h"
#include "game/core/Util.h"

namespace Orvane {

const MasterSpecialPortalInfo* MasterSpecialPortalInfo::get(std::int64_t portal_id) {
  const auto* windows = GameManager::getInstance().master.dicSpecialPortalInfo->get(portal_id);
  if (!windows) return nullptr;
  const DateTime now = Util::Now();
  for (const MasterSpecialPortalInfo& window : *windows)
    if (window.startDate <= now && (window.endDate == minimumDate || now < window.endDate)) return &window;
  return nullptr;
}

}  // namespace Orvane
