#pragma once
#include <memory>
#include <set>

#include "game/portal/world/PortalGroup.h"

namespace Orvane {

// What the game knows of the portals around the map, and which of them the player is busy with. It exists
// while the map does; PortalInfoManager and PortalStatManager keep it in step with the server.
class PortalManager {
 public:
  static inline std::unique_ptr<PortalManager> instance;
  static void Create() { instance = std::make_unique<PortalManager>(); }
  static void Destroy() { instance.reset(); }

  SelectablePortalList actorList;
  PortalGroupList& GetPortalList() { return m_portalList; }

  void Update();           // puts the figures in their places and gives them their looks
  void UpdateActorList();  // after every change of the groups; the chosen portal stays chosen
  void ResetListViewTarget();

  // The one that the player has entered last, on foot or through a share.
  void SetCurrentPortal(std::int64_t id) { currentPortal_ = id; }
  std::int64_t getCurrentPortalId() const { return currentPortal_; }

  // Puts the map away while an event has the screen. The game does not use it at present.
  static void StartPortalBossEvent() { showMap(false); }
  static void EndPortalBossEvent() { showMap(true); }

  // True the first time for each boss: one that the player knows does not emerge again.
  bool meetBoss(std::int64_t bossId) { return bosses_.insert(bossId).second; }

 private:
  static void showMap(bool on);

  PortalGroupList m_portalList;
  std::int64_t currentPortal_ = 0;
  std::set<std::int64_t> bosses_;
};

}  // namespace Orvane
