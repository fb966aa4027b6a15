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
  if (std::ssize(reply.portal_infos) < PortalInfoManager::portalInfoPullCount) return 300;
  const auto& last = reply.portal_infos.back();
  return std::max(100, static_cast<int>(centre.distance({last.latitude, last.longitude})) - 200);
}

}  // namespace

void PortalInfoManager::created() {
  instance = *this;
  PortalManager::Create();
}

void PortalInfoManager::destroyed() {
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
  return world().realTime() - ObjectUpdatedAt < ObjectUpdateLag;
}

void PortalInfoManager::frame() {
  if (!mayRefresh() || isProcessing()) return;
  if (!force_update && requestedPos.is_zero() &&
      lastUpdatePos.distance(GeoPos::GetScreenCenterPos()) < portalInfoUpdateDist)
    return;
  force_update = false;
  StartUpdateInfo();
}

void PortalInfoManager::StartUpdateInfo(double lat, double lng) {
  if (lat != 0 || lng != 0) requestedPos = {lat, lng};
  if (!mayRefresh()) return;
  if (requestedPos.is_zero() && !MapController::instance->bMapImageReceiveBusy) {
    if (isProcessing()) return;
    const GeoPos centre = GeoPos::GetScreenCenterPos();
    const double way = lastLoadedPos.distance(centre);
    // The view has returned to the last loaded area, so the portals that were removed in between are added
    // again.
    if (way < portalInfoUpdateDist && lastUpdatePos.distance(centre) >= portalInfoUpdateDist)
      ApplyCachedPortalInfoList();
    if (way < portalInfoUpdateDist || (way < portalInfoUpdateSkipDist && ApplyCachedPortalInfoList())) return;
  }
  if (isProcessing()) {
    force_update = true;
    return;
  }
  fetchRoutine = runLasting(PortalInfoUpdate(std::exchange(requestedPos, {})));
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
    if (requestedPos.is_zero()) requestedPos = base;
    force_update = true;
    co_await realSeconds(retrySeconds);
    co_return;
  }
  co_await until([] { return mayApply(); });
  lastLoadedPos = centre;
  cache_ = std::make_shared<const Reply>(call->GetResponse());
  portalInfoUpdateSkipDist = skipDistanceOf(*cache_, centre);
  PortalStatManager::instance->remember(cache_->portal_stats);
  ApplyCachedPortalInfoList();
  bInitDone = true;
}

bool PortalInfoManager::ApplyCachedPortalInfoList() {
  if (!cache_ || !cache_->nearest_portal) return false;
  MapController::instance->ApplyObjectDeltaPosition();
  const GeoPos centre = lastUpdatePos = GeoPos::GetScreenCenterPos();
  if (centre.distance(lastLoadedPos) > portalInfoUpdateSkipDist) requestedPos = GeoPos::GetMapCenterPos();

  groups().RemovePortalGroupByRange(centre);
  std::vector<std::pair<float, const Net::Api::PortalData2::PortalInfo2*>> near;
  for (const auto& portal : cache_->portal_infos) {
    const float way = planarDistance(portal.latitude, portal.longitude, centre.Latitude, centre.Longitude);
    if (way <= PortalGroupList::PORTALGROUPREMOVERANGE) near.emplace_back(way, &portal);
  }
  std::ranges::sort(near);
  for (const auto& [way, portal] : near) {
    if (groups().size() > MaxPortalObjects) break;
    groups().AddPortal(*portal);
  }
  UpdateVuvavadaPortal();
  PortalManager::instance->UpdateActorList();
  DataManager::instance->monster.SetCityId(cache_->nearest_portal->city_id);
  ObjectUpdatedAt = world().realTime();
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
  const bool stays = isVuvavadaPortalAppearable() &&
                     (portal || game().user->getUserStep(OrvaneCommon::USERSTEP_FstFakePortalAppear) >= 1);
  const bool regroups = portal ? !stays || oldGroup->size() > 1 : stays;
  if (portal && regroups) {
    oldGroup->Unselect();
    std::erase(*oldGroup, portal);
    if (oldGroup->empty())
      std::erase(groups(), oldGroup);
    else
      oldGroup->SetFirst();
    if (!stays) portal->DestroyPortalObject();
  }
  if (stays) {
    const bool isNew = !portal;
    if (isNew)
      portal = std::make_shared<MapPortal>(
          MasterSpecialPortalInfo::get(VUVAVADA_TRAINING_CENTER_PORTAL_ID)->toPortalInfo());
    portal->m_mapLat = MapController::instance->mapLat + specialPortalNorth;
    portal->m_mapLng = MapController::instance->mapLng;
    if (regroups) (*groups().insert(groups().begin(), std::make_shared<PortalGroup>()))->push_back(portal);
    if (isNew) portal->CreatePortalObject(groups().front()->objectPosition());
  }
  if (regroups) PortalManager::instance->UpdateActorList();
}

}  // namespace Orvane
