/*
 * Decides when to request portals, and turns the last reply into groups and figures on the map.
 * Each frame compares the screen's centre with the place of the last update; StartUpdateInfo then
 * either applies the cached reply again or starts PortalInfoUpdate, which waits for a reply and
 * for a moment when the map may change. ApplyCachedPortalInfoList does the actual work for both
 * ways. A wanted place waits in requestedPos_ and a repeat in forceUpdate_, so neither is lost
 * while a request runs.
 */
#include "game/portal/world/PortalInfoManager.h"

#include <algorithm>

#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/map/DataManager.h"
#include "game/map/MapController.h"
#include "game/net/api/GetPortalList2.h"
#include "game/portal/world/PortalManager.h"
#include "game/portal/world/PortalStatManager.h"

namespace Orvane {

COMPONENT(PortalInfoManager)

namespace {

constexpr double retrySeconds = 3;
constexpr double specialPortalNorth = 0.000189;  // degrees from the player, about 21 metres

PortalGroupList& groups() { return PortalManager::instance->GetPortalList(); }

// The distance in metres within which the reply stays usable. A reply with the maximum number of portals
// covers only the area up to its last portal.
int skipDistanceOf(const Net::Api::GetPortalList2Response& reply, const GeoPos& centre) {
  // Fewer portals than the maximum means that the reply was not cut short.
  if (std::ssize(reply.portal_infos) < PortalInfoManager::portalInfoPullCount) return 300;
  const auto& last = reply.portal_infos.back();
  // 200 metres is also the radius filled around the view. With the last portal 450 metres away the
  // reply serves for 250 metres; with it at 260 metres the minimum of 100 applies.
  return std::max(100, static_cast<int>(centre.distance({last.latitude, last.longitude})) - 200);
}

}  // namespace

void PortalInfoManager::created() {
  instance = *this;
  PortalManager::Create();
}

void PortalInfoManager::destroyed() {
  // A newer component has already replaced the instance and created its own PortalManager, which
  // must survive the end of the old one.
  if (instance.get() == this) PortalManager::Destroy();
}

void PortalInfoManager::lateFrame() { PortalManager::instance->Update(); }

bool PortalInfoManager::mayRefresh() {
  return MapController::instance && game().state.isMapControl() && DataManager::Running();
}

bool PortalInfoManager::mayApply() {
  if (!mayRefresh()) return false;
  const MapController& map = *MapController::instance;
  return !map.bMapImageReceiveBusy && !instance->isObjectProcessing() &&
         (map.mapStatus == MapController::MapStatus::MapWait ||
          map.mapStatus == MapController::MapStatus::Run);
}

bool PortalInfoManager::isObjectProcessing() const {
  // objectUpdatedAt_ starts at -0.5, so at time 0 the difference is exactly 0.5 and nothing counts
  // as processing.
  return world().realTime() - objectUpdatedAt_ < ObjectUpdateLag;
}

void PortalInfoManager::frame() {
  if (!mayRefresh() || isProcessing()) return;
  if (!forceUpdate_ && requestedPos_.is_zero() &&
      lastUpdatePos_.distance(GeoPos::GetScreenCenterPos()) < portalInfoUpdateDist)
    return;
  // Cleared before the call, because StartUpdateInfo may set it again.
  forceUpdate_ = false;
  StartUpdateInfo();
}

void PortalInfoManager::StartUpdateInfo(double lat, double lng) {
  // 0, 0 stands for no place and leaves an earlier request untouched. The place is stored before
  // the check below, so it is kept until the map runs.
  if (lat != 0 || lng != 0) requestedPos_ = {lat, lng};
  if (!mayRefresh()) return;
  // A requested place skips the cache and always leads to a request.
  if (requestedPos_.is_zero() && !MapController::instance->bMapImageReceiveBusy) {
    if (isProcessing()) return;
    const GeoPos centre = GeoPos::GetScreenCenterPos();
    const double way = lastLoadedPos_.distance(centre);
    // The view has returned to the last loaded area, so the portals that were removed in between are added
    // again.
    if (way < portalInfoUpdateDist && lastUpdatePos_.distance(centre) >= portalInfoUpdateDist)
      ApplyCachedPortalInfoList();
    // With a skip distance of 250, a view 5 metres from the loaded place needs no request, one at
    // 120 metres uses the cached reply, and one at 260 loads anew. Without a usable reply the
    // second case loads too.
    if (way < portalInfoUpdateDist || (way < updateSkipDistance_ && ApplyCachedPortalInfoList())) return;
  }
  if (isProcessing()) {
    // The running work is not interrupted; frame() comes back here once it has ended.
    forceUpdate_ = true;
    return;
  }
  // Takes the place out of requestedPos_, so whatever is stored there during the request is a
  // newer wish.
  fetchRoutine_ = runLasting(PortalInfoUpdate(std::exchange(requestedPos_, {})));
}

Step<> PortalInfoManager::PortalInfoUpdate(GeoPos base) {
  const GeoPos centre = MapController::instance->GetScreenCenterCoord(base);
  PortalStatManager::instance->StopUpdateStat();
  const auto call = std::make_shared<Net::Api::GetPortalList2>(
      nullptr, centre.Latitude, centre.Longitude, portalInfoPullCount, portalInfoPullRange, false);
  // No retries: the player keeps walking, so the next attempt needs another place.
  call->SetNoRetry();
  call->SetFatalErrorProcess(false);
  call->Request();
  co_await *call;
  if (!call->GetResponse().success) {
    // A place requested in the meantime takes precedence over the one that failed.
    if (requestedPos_.is_zero()) requestedPos_ = base;
    forceUpdate_ = true;
    // Waiting inside the routine keeps isProcessing() true, which holds off the next attempt.
    co_await realSeconds(retrySeconds);
    co_return;
  }
  co_await until([] { return mayApply(); });
  // These values are set together and only now, so that the cached reply, its place and its reach
  // match when ApplyCachedPortalInfoList reads them.
  lastLoadedPos_ = centre;
  cache_ = std::make_shared<const Reply>(call->GetResponse());
  updateSkipDistance_ = skipDistanceOf(*cache_, centre);
  PortalStatManager::instance->remember(cache_->portal_stats);
  ApplyCachedPortalInfoList();
  // Set even when the reply had no nearest portal and nothing was applied.
  isInitialized_ = true;
}

bool PortalInfoManager::ApplyCachedPortalInfoList() {
  if (!cache_ || !cache_->nearest_portal) return false;
  MapController::instance->ApplyObjectDeltaPosition();
  const GeoPos centre = lastUpdatePos_ = GeoPos::GetScreenCenterPos();
  // The view may have left the covered area while the reply was waiting; the stored place makes a
  // later frame() load again.
  if (centre.distance(lastLoadedPos_) > updateSkipDistance_) requestedPos_ = GeoPos::GetMapCenterPos();

  groups().RemovePortalGroupByRange(centre);
  std::vector<std::pair<float, const Net::Api::PortalData2::PortalInfo2*>> near;
  for (const auto& portal : cache_->portal_infos) {
    const float way = planarDistance(portal.latitude, portal.longitude, centre.Latitude, centre.Longitude);
    // The same range as in the removal above, so that portals are not added only to be dropped the
    // next time.
    if (way <= PortalGroupList::PORTALGROUPREMOVERANGE) near.emplace_back(way, &portal);
  }
  std::ranges::sort(near);
  for (const auto& [way, portal] : near) {
    // The limit counts groups, so several portals at one spot count once. The nearest come first,
    // and the farthest miss out.
    if (groups().size() > MaxPortalObjects) break;
    groups().AddPortal(*portal);
  }
  UpdateVuvavadaPortal();
  PortalManager::instance->UpdateActorList();
  DataManager::instance->monster.SetCityId(cache_->nearest_portal->city_id);
  // Starts the pause of ObjectUpdateLag during which no other list is loaded or applied.
  objectUpdatedAt_ = world().realTime();
  PortalStatManager::instance->ApplyPortalStats();
  return true;
}

// --- the guide's own portal

bool PortalInfoManager::isVuvavadaPortalAppearable() const {
  if (!MasterSpecialPortalInfo::is_valid(VUVAVADA_TRAINING_CENTER_PORTAL_ID)) return false;
  for (const auto& group : groups())
    for (const auto& portal : *group)
      if (portal->m_portalLevel == 1 && portal->id != VUVAVADA_TRAINING_CENTER_PORTAL_ID &&
          group->isInActiveArea())
        return false;
  return true;
}

// The guide's portal has a group of its own, because it moves with the player.
void PortalInfoManager::UpdateVuvavadaPortal() {
  auto portal = groups().GetPortalInfoByPortalId(VUVAVADA_TRAINING_CENTER_PORTAL_ID);
  const auto oldGroup = groups().GetByPortalId(VUVAVADA_TRAINING_CENTER_PORTAL_ID);
  // The user's step matters only for the first appearance; a portal that is already there stays as
  // long as it is appearable.
  const bool stays = isVuvavadaPortalAppearable() &&
                     (portal || game().user->getUserStep(OrvaneCommon::USERSTEP_FstFakePortalAppear) >= 1);
  // A present portal changes groups when it has to go or when others have joined its group; a new
  // one always needs a group. Otherwise only its position changes.
  const bool regroups = portal ? !stays || oldGroup->size() > 1 : stays;
  if (portal && regroups) {
    oldGroup->Unselect();
    std::erase(*oldGroup, portal);
    if (oldGroup->empty())
      std::erase(groups(), oldGroup);
    else
      oldGroup->SetFirst();
    // A portal that only changes groups keeps its figure.
    if (!stays) portal->DestroyPortalObject();
  }
  if (stays) {
    const bool isNew = !portal;
    if (isNew)
      portal = std::make_shared<MapPortal>(
          MasterSpecialPortalInfo::get(VUVAVADA_TRAINING_CENTER_PORTAL_ID)->toPortalInfo());
    // The position is set before the figure is created, because the group takes its place from its
    // first portal.
    portal->m_mapLat = MapController::instance->mapLat + specialPortalNorth;
    portal->m_mapLng = MapController::instance->mapLng;
    if (regroups) (*groups().insert(groups().begin(), std::make_shared<PortalGroup>()))->push_back(portal);
    // A new portal always regroups, so the front group is the one just inserted.
    if (isNew) portal->CreatePortalObject(groups().front()->objectPosition());
  }
  if (regroups) PortalManager::instance->UpdateActorList();
}

}  // namespace Orvane
