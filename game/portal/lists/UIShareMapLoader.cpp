/*
 * Shows a map image around one portal with markers for the portals nearby, and the card of the
 * selected one. LoadMap starts two independent steps: one fetches the image until it succeeds, the
 * other requests the portals and fills portals_ with their markers. Every selection, the first one
 * included, goes through onUpdateSelectPortal, which stores the id, refreshes the markers and
 * passes the portal to the card.
 */
#include "game/portal/lists/UIShareMapLoader.h"

#include <algorithm>

#include "game/actor/ActorDetector.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/map/MapController.h"
#include "game/map/OSMStaticMapLoader.h"
#include "game/net/api/GetPortalList2.h"
#include "game/portal/world/MapPortal.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

COMPONENT(UIShareMapLoader)

namespace {

constexpr int portalCount = 20, portalRange = 100;
constexpr double retrySeconds = 2;
// Must match the height after which the pattern repeats, or the jump back in frame becomes
// visible.
constexpr float patternHeight = 6;

}  // namespace

UIShareMapLoader& UIShareMapLoader::Create() {
  return Template("Prefabs/Map/ShareMap")
      .instantiate<UIShareMapLoader>(LayerSet::getParentCanvasPoint("FrontPoint"));
}

void UIShareMapLoader::LoadMap(const Net::Api::PortalData2::PortalInfo2& portal) {
  portal_ = portal;
  // Fills the card at once from the data at hand, without statistics. No markers exist yet, but
  // the stored id lets showIcons highlight the right one later.
  onUpdateSelectPortal(*MapPortal::CreatePortalInfo(portal, nullptr));
  run(waitCreateMap());
  run(placeMarkers());
}

void UIShareMapLoader::frame() {
  const float y = m_bg->anchoredPosition().y - 1;
  // The offset runs 0, -1, up to -5 and then returns to 0, so one round takes six frames.
  m_bg->setAnchoredPosition({0, y <= -patternHeight ? 0 : y});
}

Step<> UIShareMapLoader::waitCreateMap() {
  OSMStaticMapLoader& loader = object().get<OSMStaticMapLoader>();
  for (;;) {
    loader.createMapImage(portal_.latitude, portal_.longitude);
    co_await until([&loader] { return loader.isDone(); });
    // Assigned before the check for failure, so the loader's texture is also in place during the
    // pause before the next attempt. The attempts have no upper limit.
    m_map->texture = loader.mapTexture();
    if (!loader.isTextureCreateFailure()) break;
    co_await realSeconds(retrySeconds);
  }
}

Step<> UIShareMapLoader::placeMarkers() {
  const auto call = Net::Api::send<Net::Api::GetPortalList2>(nullptr, portal_.latitude, portal_.longitude,
                                                             portalCount, portalRange, true);
  co_await *call;
  auto portals = call->GetResponse().portal_infos;
  // Portals further south are drawn in front. Of two portals at one place, the requested portal is shown.
  std::ranges::stable_sort(portals, {}, [this](const auto& portal) {
    // The negated latitude puts the north first: 35.2 comes before 35.1. At equal coordinates
    // false sorts before true, so the requested portal comes first and is the one that is kept
    // below.
    return std::tuple(-portal.latitude, portal.longitude, portal.portal_id != portal_.portal_id);
  });
  std::optional<Vec2> before;
  for (const auto& info : portals) {
    const Vec2 place =
        MapController::CoordToLocal(info.latitude, info.longitude, portal_.latitude, portal_.longitude);
    // Sorting has put portals at one place next to each other, so a comparison with the previous
    // place is enough. The empty optional equals no place, so the first portal is never skipped.
    if (std::exchange(before, place) == place) continue;
    const auto portal =
        MapPortal::CreatePortalInfo(info, call->GetResponse().portal_stats.get(info.portal_id));
    ActorDetector& view = game().createEmptyActorObject(&m_map->object());
    view.setPosition(place.x, place.y);
    view.setPortal(portal, [this](Object*) { showIcons(); });
    portals_.push_back({view, portal});
  }
  m_portalElement->showPortalInfo();
}

void UIShareMapLoader::showIcons() {
  for (const auto& [view, portal] : portals_) {
    view->setPortalMotion(MOTION::PORTAL_IDLE, *portal, true);
    view->setPortalMotionSelect(portal->id == selected_, false, portal->icon_obj_id(), portal->in_event_flag);
  }
}

void UIShareMapLoader::clicked(const PointerEvent& event) {
  // A tap that hits none of the markers in portals_ leaves the selection and the card as they are.
  const ActorDetector* hit = ActorDetector::at(m_map->object(), event.position);
  for (const auto& [view, portal] : portals_)
    if (view.get() == hit) {
      playSE(SoundManager::TAP_OK);
      onUpdateSelectPortal(*portal);
    }
}

void UIShareMapLoader::onUpdateSelectPortal(const MapPortal& hit) {
  // Must be set before showIcons, which compares each marker's id with it.
  selected_ = hit.id;
  showIcons();
  m_portalElement->setParameter(hit);
}

void UIShareMapLoader::backEvent() {
  playSE(SoundManager::TAP_OK);
  object().destroy();
}

}  // namespace Orvane
