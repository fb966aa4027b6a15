#pragma once
#include <memory>
#include <vector>

#include "game/map/GeoPos.h"
#include "game/portal/world/MapPortal.h"
#include "game/ui/widgets/SelectableList.h"

namespace Orvane {

// Approximate distance in metres: 30 for each second of arc, in latitude and longitude alike.
float planarDistance(double lat, double lng, double otherLat, double otherLng);

// The portals that stand at one spot; the map shows one of them. Never empty.
class PortalGroup : public SelectableList<std::shared_ptr<MapPortal>> {
 public:
  static constexpr float ACTIVEAREA_RANGE = 295;  // map units

  double lat() const { return front()->m_mapLat; }
  double lng() const { return front()->m_mapLng; }
  float GetDistance(double otherLat, double otherLng) const {
    return planarDistance(lat(), lng(), otherLat, otherLng);
  }
  float distanceFromPlayer() const;

  engine::Vec2 GetMapViewPos() const;        // relative to the player, in map units
  engine::Vec2 GetMapViewScreenPos() const;  // relative to the middle of the screen
  engine::Vec2 objectPosition() const;       // position in the map's actor list
  bool isInView() const;
  // The player can check in and fight only when this is true.
  bool isInActiveArea() const { return GetMapViewPos().length() < ACTIVEAREA_RANGE; }

  bool isPosInRange(double otherLat, double otherLng, float range) const {
    return GetDistance(otherLat, otherLng) <= range;
  }

  std::shared_ptr<MapPortal> GetPortalInfoByPortalId(std::int64_t id) const;
  void SetCurrentPortalByPortalId(std::int64_t id);  // no change when the portal is not in this group
  bool isBossExist() const;
  MapPortal& GetActorToDisp() const;

  void Show();
  void Hide();
  void UpdatePortalObjectPos();
};

// The groups that the map shows and that the cards go through, with the selected group and its selected
// portal.
class SelectablePortalList : public SelectableList<std::shared_ptr<PortalGroup>> {
 public:
  void Next(bool isLoop) override;
  void Prev(bool isLoop) override;
  // These return null when nothing is selected.
  std::shared_ptr<MapPortal> GetSelectedPortalInfo() const;
  std::shared_ptr<MapPortal> GetNextPortalInfo() const;
  std::shared_ptr<MapPortal> GetPrevPortalInfo() const;
  void SelectByPortal(std::int64_t id);  // selects nothing when the portal is not in the list
  void UpdatePortalObjectMotion();
};

// All groups that the game knows around the middle of the screen.
class PortalGroupList : public std::vector<std::shared_ptr<PortalGroup>> {
 public:
  static constexpr float PORTALGROUPINGRANGE = 10, PORTALGROUPREMOVERANGE = 200;
  static constexpr std::size_t MAX_PORTALS_INVIEW = 30;

  // The portal joins the group at its spot; otherwise, and with `newGroup`, it gets a group of its own.
  std::shared_ptr<PortalGroup> AddPortal(std::shared_ptr<MapPortal> pi, bool newGroup = false);
  // A known portal is brought up to date; a new one gets its record and its figure.
  void AddPortal(const Net::Api::PortalData2::PortalInfo2& portal);
  std::shared_ptr<PortalGroup> GetByPortalId(std::int64_t id) const;
  // Searches for this object, not its id.
  std::shared_ptr<PortalGroup> GetByPortalInfo(const std::shared_ptr<MapPortal>& pi) const;
  std::shared_ptr<MapPortal> GetPortalInfoByPortalId(std::int64_t id) const;

  // Removes groups that are far away, except those with a boss, so that the player can find the way back to
  // it.
  void RemovePortalGroupByRange(const GeoPos& centre);
  SelectablePortalList GetPortalListInView(const GeoPos& centre);
};

}  // namespace Orvane
