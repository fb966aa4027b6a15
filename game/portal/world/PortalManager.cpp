/*
 * Moves the figures with the map and rebuilds the list of groups in view.
 */
#include "game/portal/world/PortalManager.h"

#include "game/map/MapController.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

void PortalManager::Update() {
  if (!MapController::instance) return;
  // Moves all groups, but only those in the list get a new look.
  for (const auto& group : portalList_) group->UpdatePortalObjectPos();
  actorList.UpdatePortalObjectMotion();
}

void PortalManager::UpdateActorList() {
  const auto selected = actorList.GetSelectedPortalInfo();
  actorList = portalList_.GetPortalListInView(GeoPos::GetScreenCenterPos());
  // The new list starts without a selection, so the portal is looked up again by its id; if it has
  // left the view, nothing is selected.
  if (selected) actorList.SelectByPortal(selected->id);
}

void PortalManager::showMap(bool on) {
  if (!LayerSet::getLayerSet()) return;
  for (const char* canvas : {"DefCanvas", "UIHFCanvas"})
    LayerSet::getLayerSet()->object().child(canvas).setActive(on);
}

void PortalManager::ResetListViewTarget() { actorList.Unselect(); }

}  // namespace Orvane
