#include "game/portal/world/PortalStatManager.h"

#include "game/core/GameManager.h"
#include "game/net/api/GetPortalList2.h"
#include "game/portal/boss/PortalBossMarkers.h"
#include "game/portal/world/PortalInfoManager.h"
#include "game/portal/world/PortalManager.h"

namespace Orvane {

COMPONENT(PortalStatManager)

void PortalStatManager::frame() {
  const PortalInfoManager& list = *PortalInfoManager::instance;
  if (!list.IsInitDone() || list.isProcessing() || !PortalInfoManager::mayRefresh() || statRoutine_.running())
    return;
  if (world().realTime() - updatedAt_ > portalStatUpdateInterval)
    statRoutine_ = runLasting(PortalStatUpdate());
}

Step<> PortalStatManager::PortalStatUpdate() {
  const GeoPos centre = GeoPos::GetScreenCenterPos();
  const auto call = std::make_shared<Net::Api::GetPortalStats2>(nullptr, centre.Latitude, centre.Longitude,
                                                                portalStatPullCount, portalStatPullRange);
  call->SetNoRetry();
  call->SetFatalErrorProcess(false);
  call->Request();
  co_await *call;
  if (!call->GetResponse().success) {
    updatedAt_ = world().realTime();
    co_return;
  }
  const double answered = world().realTime();
  co_await until([] { return PortalInfoManager::mayApply(); });
  // After a battle, this reply is outdated: its boss may have been beaten.
  if (world().realTime() - answered > portalStatUpdateInterval) co_return;
  PortalInfoManager::instance->UpdateVuvavadaPortal();
  remember(call->GetResponse().portal_stats);
  // A guardian leaves the portal to everybody who has hit it, also to a player who did not stay. Only the list tells
  // whose the portals are.
  if (ApplyPortalStats()) PortalInfoManager::instance->renew();
}

bool PortalStatManager::ApplyPortalStats() {
  bool isBossGone = false;
  for (const auto& group : PortalManager::instance->GetPortalList())
    for (const auto& portal : *group) {
      const PortalBossInfo before = portal->m_portalBossInfo;
      const auto* stat = cachedStats_.get(portal->id);
      stat ? portal->UpdatePortalStat(*stat) : portal->reset();
      isBossGone |= before.bExist() && before.bossId != portal->m_portalBossInfo.bossId;
    }
  updatedAt_ = world().realTime();
  announceBosses();
  return isBossGone;
}

void PortalStatManager::update(const Net::Api::PortalData2::PortalDetail2& detail) {
  StopUpdateStat();
  cachedStats_.insert_or_assign(detail.stat.portal_id, detail.stat);
  if (const auto portal =
          PortalManager::instance->GetPortalList().GetPortalInfoByPortalId(detail.stat.portal_id)) {
    portal->UpdatePortalStat(detail.stat);
    if (std::exchange(portal->m_bOoccupied, detail.info.occupied) != detail.info.occupied)
      PortalInfoManager::instance->renew();
  }
}

// Announces a new boss. Bosses that were there when the map opened, or that appeared while the player was
// busy, are not announced.
void PortalStatManager::announceBosses() {
  bool announced = !game().state.isMap();
  for (const auto& group : PortalManager::instance->GetPortalList())
    for (const auto& portal : *group) {
      const PortalBossInfo& boss = portal->m_portalBossInfo;
      if (!boss.bExist() || !PortalManager::instance->meetBoss(boss.bossId) || std::exchange(announced, true))
        continue;
      PortalBossEmerge::Create();
      PortalBossNaviView::showHelpRequest(*portal);
    }
}

}  // namespace Orvane
