/*
 * Copies a portal's data into the card's texts and images, so a later change of the portal shows
 * only after another setParameter(); unfolding is a separate step that scales the height.
 */
#include "game/portal/lists/PortalInfoElement.h"

#include "game/base/OrvaneCommon.h"
#include "game/portal/world/MapPortal.h"
#include "game/portal/world/PortalUtils.h"

namespace Orvane {

COMPONENT(PortalInfoElement)

void PortalInfoElement::setParameter(const MapPortal& info) {
  m_portalName->text = info.name;
  m_portalName->ellipsize();
  m_portalLevel->text = "Lv." + std::to_string(info.m_portalLevel);
  m_occupation->setActive(info.m_bOoccupied);
  PortalUtils::showIcon(*m_icon, info.icon_obj_info());
  PortalUtils::showElement(*m_elements, info.m_portalElement);
}

void PortalInfoElement::showPortalInfo() { scaleY(object(), 1, OrvaneCommon::UIMoveTime); }

}  // namespace Orvane
