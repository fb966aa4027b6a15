#pragma once
#include <memory>
#include <set>

#include "game/portal/world/PortalGroup.h"

namespace Orvane {

// All portals around the map, and the one that the player has entered. Exists while the map does;
// PortalInfoManager and PortalStatManager keep it up to date.
class PortalManager {
 public:
  static inline std::unique_ptr<PortalManager> instance;
  static void Create() { instance = std::make_unique<PortalManager>(); }
  static void Destroy() { instance.reset(); }

  SelectablePortalList actorList;
  PortalGroupList& GetPortalList() { return portalList_; }

  void Update();           // updates the figures' positions and looks
  void UpdateActorList();  // call after every change of the groups; keeps the selection
  void ResetListViewTarget();

  // The portal that the player has entered last, on foot or through a share.
  void SetCurrentPortal(std::int64_t id) { currentPortal_ = id; }
  std::int64_t getCurrentPortalId() const { return currentPortal_; }

  // Hide and show the map during an event.
  static void StartPortalBossEvent() { showMap(false); }
  static void EndPortalBossEvent() { showMap(true); }

  // Returns true the first time for each boss: a known boss is not announced again.
  bool meetBoss(std::int64_t bossId) { return bosses_.insert(bossId).second; }

 private:
  static void showMap(bool on);

  PortalGroupList portalList_;
  std::int64_t currentPortal_ = 0;
  std::set<std::int64_t> bosses_;
};

}  // namespace Orvane
