/*
 * Gathers portals that stand close together into groups, picks the groups in view and steps
 * through them portal by portal. PortalGroupList owns the full set; GetPortalListInView takes the
 * nearest visible groups from it into a SelectablePortalList. Both lists share the same group
 * objects, so a selection made inside a group is seen through either. Selection has two levels,
 * the group in the list and the portal in the group, and a group shows one figure at a time,
 * chosen by GetActorToDisp.
 */
#include "game/portal/world/PortalGroup.h"

#include <algorithm>
#include <cmath>

#include "game/map/MapController.h"

namespace Orvane {

float planarDistance(double lat, double lng, double otherLat, double otherLng) {
  // One degree counts as 3600 * 30 = 108000 metres. The remainder takes the short way round the
  // date line: 179.9999 and -179.9999 differ by 0.0002 degrees, or 21.6 metres, not by almost 360
  // degrees.
  return static_cast<float>(std::hypot(lat - otherLat, std::remainder(lng - otherLng, 360)) * 3600 * 30);
}

// --- a group

float PortalGroup::distanceFromPlayer() const {
  return GetDistance(MapController::instance->mapLat, MapController::instance->mapLng);
}

Vec2 PortalGroup::GetMapViewPos() const {
  const MapController& map = *MapController::instance;
  return MapController::CoordToLocal(lat(), lng(), map.mapLat, map.mapLng);
}

Vec2 PortalGroup::GetMapViewScreenPos() const {
  return MapController::instance->GetObjectmapViewScreenPos(GetMapViewPos());
}

Vec2 PortalGroup::objectPosition() const {
  // GetMapViewPos is relative to the player; adding half the view size moves the origin for the
  // actor list.
  return GetMapViewPos() + MapController::instance->mapViewScreenSizeHalf;
}

bool PortalGroup::isInView() const {
  return MapController::instance->IsInnerObjectCloudArea(GetMapViewPos(), 0);
}

std::shared_ptr<MapPortal> PortalGroup::GetPortalInfoByPortalId(std::int64_t id) const {
  for (const auto& portal : *this)
    if (portal->id == id) return portal;
  return nullptr;
}

void PortalGroup::SetCurrentPortalByPortalId(std::int64_t id) {
  if (const auto portal = GetPortalInfoByPortalId(id)) SetCurrentEntry(portal);
}

bool PortalGroup::isBossExist() const {
  return std::ranges::any_of(*this, [](const auto& portal) { return portal->m_portalBossInfo.bExist(); });
}

MapPortal& PortalGroup::GetActorToDisp() const {
  // The selected portal comes first, then the first one with a boss, then the first of the group.
  // The last case relies on the group not being empty.
  if (const auto selected = GetSelectedEntry()) return *selected;
  for (const auto& portal : *this)
    if (portal->m_portalBossInfo.bExist()) return *portal;
  return *front();
}

void PortalGroup::Show() {
  const MapPortal* shown = &GetActorToDisp();
  for (const auto& portal : *this) portal->setRenderEnable(portal.get() == shown);
}

void PortalGroup::Hide() {
  for (const auto& portal : *this) portal->setRenderEnable(false);
}

void PortalGroup::UpdatePortalObjectPos() {
  const Vec2 position = objectPosition();
  for (const auto& portal : *this) portal->UpdatePortalObjectPosition(position);
}

// --- the groups on the map

void SelectablePortalList::Next(bool isLoop) {
  const auto group = GetSelectedEntry();
  if (!group) return;
  // Steps through the portals of a group before leaving it: with groups (a, b) and (c), a leads to
  // b and b to c.
  if (!group->isLast()) return group->Next(isLoop);
  SelectableList::Next(isLoop);
  // The group may still hold an earlier selection, so it is set to its first portal on entry; Prev
  // enters at the last one for the same reason.
  GetSelectedEntry()->SetFirst();
}

void SelectablePortalList::Prev(bool isLoop) {
  const auto group = GetSelectedEntry();
  if (!group) return;
  if (!group->isFirst()) return group->Prev(isLoop);
  SelectableList::Prev(isLoop);
  GetSelectedEntry()->SetLast();
}

std::shared_ptr<MapPortal> SelectablePortalList::GetSelectedPortalInfo() const {
  const auto group = GetSelectedEntry();
  return group ? group->GetSelectedEntry() : nullptr;
}

std::shared_ptr<MapPortal> SelectablePortalList::GetNextPortalInfo() const {
  const auto group = GetSelectedEntry();
  if (!group) return nullptr;
  // Only looks ahead and leaves the selection alone. Past the end of a group it asks for the next
  // group with wrapping on, whatever loop setting Next is given.
  return group->isLast() ? GetNextEntry(true)->front() : group->GetNextEntry(false);
}

std::shared_ptr<MapPortal> SelectablePortalList::GetPrevPortalInfo() const {
  const auto group = GetSelectedEntry();
  if (!group) return nullptr;
  return group->isFirst() ? GetPrevEntry(true)->back() : group->GetPrevEntry(false);
}

void SelectablePortalList::SelectByPortal(std::int64_t id) {
  // The old group is reached through the list's selection, so it must be cleared before the list's
  // own. If it kept its selection, GetActorToDisp would go on preferring that portal.
  if (const auto group = GetSelectedEntry()) group->Unselect();
  Unselect();
  for (const auto& group : *this)
    if (group->GetPortalInfoByPortalId(id)) {
      SetCurrentEntry(group);
      return group->SetCurrentPortalByPortalId(id);
    }
}

void SelectablePortalList::UpdatePortalObjectMotion() {
  const auto selected = GetSelectedEntry();
  for (const auto& group : *this) {
    // Figures are hidden when they finish loading, so this repeated call is what makes a new one
    // visible.
    group->Show();
    group->GetActorToDisp().SetPortalObjectMotion(group == selected);
  }
}

// --- all groups

std::shared_ptr<PortalGroup> PortalGroupList::AddPortal(std::shared_ptr<MapPortal> pi, bool newGroup) {
  // Takes the first group in range, measured to that group's first portal, so groups do not grow
  // in a chain: with portals at 0, 8 and 16 metres in a line, the second joins the first and the
  // third gets its own group.
  const auto near = std::ranges::find_if(*this, [&pi, newGroup](const auto& group) {
    return !newGroup && group->isPosInRange(pi->m_mapLat, pi->m_mapLng, PORTALGROUPINGRANGE);
  });
  const auto group = near != end() ? *near : emplace_back(std::make_shared<PortalGroup>());
  group->push_back(std::move(pi));
  return group;
}

void PortalGroupList::AddPortal(const Net::Api::PortalData2::PortalInfo2& portal) {
  // A known portal stays in its group even if its position has changed.
  if (const auto known = GetPortalInfoByPortalId(portal.portal_id)) return known->UpdatePortalData(portal);
  const auto made = MapPortal::CreatePortalInfo(portal, nullptr);
  // The portal joins its group first, because the figure is placed at the group's position.
  made->CreatePortalObject(AddPortal(made)->objectPosition());
}

std::shared_ptr<PortalGroup> PortalGroupList::GetByPortalId(std::int64_t id) const {
  for (const auto& group : *this)
    if (group->GetPortalInfoByPortalId(id)) return group;
  return nullptr;
}

std::shared_ptr<PortalGroup> PortalGroupList::GetByPortalInfo(const std::shared_ptr<MapPortal>& pi) const {
  for (const auto& group : *this)
    if (std::ranges::find(*group, pi) != group->end()) return group;
  return nullptr;
}

std::shared_ptr<MapPortal> PortalGroupList::GetPortalInfoByPortalId(std::int64_t id) const {
  const auto group = GetByPortalId(id);
  return group ? group->GetPortalInfoByPortalId(id) : nullptr;
}

void PortalGroupList::RemovePortalGroupByRange(const GeoPos& centre) {
  std::erase_if(*this, [&centre](const auto& group) {
    if (group->isPosInRange(centre.Latitude, centre.Longitude, PORTALGROUPREMOVERANGE) ||
        group->isBossExist())
      return false;
    // Others may still hold the group, such as the list in view until it is rebuilt, so the
    // figures are destroyed here and not left to the destructor.
    for (const auto& portal : *group) portal->DestroyPortalObject();
    return true;
  });
}

SelectablePortalList PortalGroupList::GetPortalListInView(const GeoPos& centre) {
  SelectablePortalList list;
  for (const auto& group : *this) {
    // Hides every group first, so that those out of view or beyond the limit stay hidden; only the
    // groups kept in the list are shown again below.
    group->Hide();
    if (group->isInView()) list.push_back(group);
  }
  std::ranges::stable_sort(list, {}, [&centre](const auto& group) {
    return group->GetDistance(centre.Latitude, centre.Longitude);
  });
  // The list is sorted by distance, so the limit drops the farthest groups.
  if (list.size() > MAX_PORTALS_INVIEW) list.resize(MAX_PORTALS_INVIEW);
  for (const auto& group : list) group->Show();
  return list;
}

}  // namespace Orvane
