/*
 * Turns portal data into what a screen can show: a distance with its unit, an icon, an element
 * picture, a name or a player's portrait. Distances prefer the group that PortalManager holds for
 * the portal and fall back to the coordinates in the record. Icons and names are looked up in the
 * master tables.
 */
#include "game/portal/world/PortalUtils.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/draw/Sheets.h"
#include "engine/platform/Resources.h"
#include "game/core/GameManager.h"
#include "game/map/MapController.h"
#include "game/portal/world/PortalManager.h"
#include "game/ui/icons/ProfileIconFactory.h"

namespace Orvane {

std::string PortalUtils::Distance::number() const {
  // The cast drops the fraction, so 999.9 m reads "999" and never "1000".
  return unit == "m" ? std::to_string(static_cast<int>(value)) : fmt::format("{}", value);
}

PortalUtils::Distance PortalUtils::GetDistanceData(float metres) {
  if (metres < 1000) return {std::max(metres, 0.f), "m"};
  if (metres >= 1000000) return {999, "km"};
  // Keeps about three digits: 1234 m becomes 1.23 km, 12345 m becomes 12.3 km and 123456 m becomes
  // 123 km.
  const double steps = metres < 10000 ? 100 : metres < 100000 ? 10 : 1;
  return {static_cast<float>(std::round(static_cast<double>(metres / 1000) * steps) / steps), "km"};
}

float PortalUtils::metresTo(const PortalInfo2& portal) {
  if (!MapController::instance || !PortalManager::instance) return 0;
  if (const auto group = PortalManager::instance->GetPortalList().GetByPortalId(portal.portal_id))
    return group->distanceFromPlayer();
  // A portal outside the loaded list is measured from its own coordinates to the map's position.
  return planarDistance(portal.latitude, portal.longitude, MapController::instance->mapLat,
                        MapController::instance->mapLng);
}

void PortalUtils::showIcon(Image& image, const PortalObjectInfo* kind) {
  const std::string path = "bundle:portals/portalicon/" + (kind ? kind->iconImageName : "icon_portal_non");
  image.setEnabled(resources().exists(path, ".png"));
  if (image.enabled()) image.sprite = sprite(path);
}

void PortalUtils::showIcon(Image& image, const PortalInfo2& portal) {
  const PortalObjectInfo* own =
      portal.portal_icon_id ? game().master.getPortalObject(portal.portal_icon_id) : nullptr;
  // An icon id of 0 or one without a record falls back to the theme's picture.
  showIcon(image, own ? own : game().master.getPortalObject(static_cast<int>(portal.theme_id)));
}

void PortalUtils::showElement(Image& image, int element) {
  image.setEnabled(element >= 1 && element <= 5);
  if (image.enabled()) image.sprite = sprite("Textures/UI/icons:element" + std::to_string(element));
}

std::string PortalUtils::kindName(const PortalInfo2& portal) {
  const PortalObjectInfo* kind = game().master.getPortalObject(static_cast<int>(portal.theme_id));
  return kind ? kind->name : "";
}

void PortalUtils::showPlayer(Object& holder, const std::string& profileImage) {
  // The callback uses holder by reference, so holder must still exist when the icon arrives.
  ProfileIconFactory::Create(profileImage, [&holder](Object& icon) {
    icon.setParent(&holder);
    icon.setLocalPosition({});
    // Only the widths count: a holder 60 wide scales an icon 120 wide by 0.5.
    icon.setScale(holder.size().x / icon.size().x);
  });
}

}  // namespace Orvane
