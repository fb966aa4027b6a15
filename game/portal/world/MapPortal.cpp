/*
 * Copies server data into a portal's record and keeps the portal's figure in step with it. The
 * updates only write fields; SetPortalObjectMotion later turns those fields into a look and passes
 * it to the figure when it differs from the last one. The figure loads in its own time, so view()
 * decides whether its look can be changed yet.
 */
#include "game/portal/world/MapPortal.h"

#include <algorithm>

#include "game/actor/ActorDetector.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"

namespace Orvane {
namespace {

bool marksPortals(const std::vector<std::uint32_t>& campaigns) {
  if (campaigns.empty()) return false;
  const auto running = MasterCampaignInfo::getCurrentCampaign();
  return std::ranges::any_of(campaigns, [&running](std::uint32_t id) {
    const auto* campaign = running.get(static_cast<int>(id));
    return campaign && (*campaign)->portalIconEventFlag;
  });
}

}  // namespace

// The data go in before the state, because UpdatePortalStat falls back on the icon that
// UpdatePortalData stores.
std::shared_ptr<MapPortal> MapPortal::CreatePortalInfo(const PortalData2::PortalInfo2& portal,
                                                       const PortalData2::PortalStat2* stat) {
  auto made = std::make_shared<MapPortal>();
  made->UpdatePortalData(portal);
  if (stat) made->UpdatePortalStat(*stat);
  return made;
}

void MapPortal::UpdatePortalData(const PortalData2::PortalInfo2& portal) {
  id = portal.portal_id;
  name = portal.name;
  m_mapLat = portal.latitude;
  m_mapLng = portal.longitude;
  m_portalLevel = portal.portal_level;
  m_portalElement = portal.portal_element;
  m_bOoccupied = portal.occupied;
  theme_id(static_cast<int>(portal.theme_id));
  portal_icon_id(portal.portal_icon_id);
}

void MapPortal::UpdatePortalStat(const PortalData2::PortalStat2& stat) {
  cooldown = stat.cooldown_to;
  sharing = stat.sharing;
  m_portalBossInfo.bossId = stat.boss_id;
  // 0 means no special icon, so the portal's own icon comes back when a special one ends.
  icon_obj_id(stat.special_icon_id != 0 ? static_cast<int>(stat.special_icon_id) : portal_icon_id());
  in_event_flag = marksPortals(stat.campaign_list);
}

bool MapPortal::isCoolingDown() const { return cooldown != 0 && Util::UnixNow() < cooldown; }

// --- the figure

void MapPortal::CreatePortalObject(Vec2 position) {
  // The portal may be gone, or its figure destroyed, by the time this runs, so it holds a weak
  // pointer and checks both.
  const auto arrived = [weak = weak_from_this()](Object*) {
    if (const auto self = weak.lock(); self && self->actorDetector_)
      self->actorDetector_->setRenderEnable(false);
  };
  // Forgets the old look; otherwise a new figure for an unchanged portal would not get its motion.
  shown_ = {};
  actorDetector_ = game().createPortalActorObject(shared_from_this(), position.x, position.y, arrived);
}

void MapPortal::DestroyPortalObject() {
  if (actorDetector_) actorDetector_->destroy();
  actorDetector_ = nullptr;
}

ActorDetector* MapPortal::view() const {
  return actorDetector_ && actorDetector_->isComplete() ? actorDetector_.get() : nullptr;
}

void MapPortal::SetPortalObjectMotion(bool bSelect) {
  ActorDetector* figure = view();
  if (!figure) return;
  const bool boss = m_portalBossInfo.bExist();
  // A boss takes precedence over a cooldown.
  const MOTION motion = boss              ? MOTION::PORTAL_BOSS
                        : isCoolingDown() ? MOTION::PORTAL_COOLDOWN
                                          : MOTION::PORTAL_IDLE;
  const Look look{static_cast<int>(motion), objid, m_portalLevel, m_bOoccupied, in_event_flag, bSelect};
  // An unfinished figure has returned above without storing a look, so the first call after
  // loading still applies it.
  if (look == shown_) return;
  shown_ = look;
  figure->setPortalMotion(motion, *this, true);
  figure->setPortalMotionSelect(bSelect, boss, objid, in_event_flag);
}

void MapPortal::UpdatePortalObjectPosition(Vec2 position) {
  // Tests the figure itself and not view(), so a figure that is still loading is moved too.
  if (actorDetector_) actorDetector_->setPosition(position.x, position.y);
}

void MapPortal::setRenderEnable(bool on) {
  if (ActorDetector* figure = view(); figure && figure->isRenderEnabled() != on) figure->setRenderEnable(on);
}

}  // namespace Orvane
