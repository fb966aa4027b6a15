/*
 * Shows boss fights on the map: an entry animation, a help icon above a portal, and arrows at the
 * edge of the view. In each late frame the view draws a line from the player to every portal with
 * a boss and puts a marker where that line leaves its rectangle. Markers are reused by position in
 * the list, so one marker can stand for different bosses in successive frames and must keep no
 * state of its own.
 */
#include "game/portal/boss/PortalBossMarkers.h"

#include "engine/skeleton/Skeleton.h"
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/map/MapController.h"
#include "game/portal/world/PortalManager.h"
#include "game/portal/world/PortalUtils.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

COMPONENT(PortalBossEmerge)
COMPONENT(PortalSOSIcon)
COMPONENT(PortalButton)
COMPONENT(PortalBossNaviMarker)
COMPONENT(PortalBossNaviView)

namespace {

// Solves a0 + a * t = b0 + b * u with cross products. For (0,0)-(10,0) and (5,-5)-(5,5), den is
// 100 and both t and u are 0.5, which gives the point (5,0).
std::optional<Vec2> CalcIntersectionPoint(Vec2 a0, Vec2 a1, Vec2 b0, Vec2 b1) {
  const Vec2 a = a1 - a0, b = b1 - b0, between = b0 - a0;
  const float den = a.x * b.y - a.y * b.x;
  // Parallel segments, or one of zero length, such as when player and portal share a point, have
  // no single crossing and would divide by zero.
  if (den == 0) return {};
  const float t = (b.y * between.x - b.x * between.y) / den, u = (a.y * between.x - a.x * between.y) / den;
  if (t < 0 || t > 1 || u < 0 || u > 1) return {};
  return a0 + a * t;
}

}  // namespace

void PortalBossEmerge::Create() {
  Template("Prefabs/Production/PortalBossEmerge").instantiate(LayerSet::getParentCanvasPoint("FrontPoint"));
}

void PortalBossEmerge::started() {
  playSE("SE-24MAP_BOSS_ENCOUNT");
  Skeleton& figure = object().get<Skeleton>();
  figure.play("portalboss_Emerge", false);
  // The instance removes itself, since Create() keeps no reference to it.
  figure.on(Skeleton::Moment::end, [this](const auto&) { object().destroy(); });
}

PortalSOSIcon& PortalSOSIcon::Create(Object& parent, const Template& reused, std::function<void()> callback) {
  const Template used = reused ? reused : Template("Prefabs/Production/PortalSOS");
  auto& mark = used.instantiate<PortalSOSIcon>(&parent);
  mark.template_ = used;
  mark.m_funcComplete = std::move(callback);
  Skeleton& figure = mark.object().get<Skeleton>();
  figure.play("portal_sos", false);
  // The callback is looked up when the animation ends, not here, so a caller may still set or
  // replace m_funcComplete after Create() has returned.
  figure.on(Skeleton::Moment::end, [&mark](const auto&) {
    if (mark.m_funcComplete) mark.m_funcComplete();
  });
  return mark;
}

auto PortalBossNaviMarker::CalcIntersectionScreenSide(Vec2 from, Vec2 to, Vec2 rectSize)
    -> std::optional<Crossing> {
  const Vec2 h = rectSize / 2;
  const struct {
    Side side;
    bool inside;
    Vec2 one, other;
  } sides[] = {{bottom, from.y > -h.y, {-h.x, -h.y}, {h.x, -h.y}},
               {left, from.x > -h.x, {-h.x, -h.y}, {-h.x, h.y}},
               {top, from.y < h.y, h, {-h.x, h.y}},
               {right, from.x < h.x, h, {h.x, -h.y}}};
  // `inside` drops an edge through which the line enters. With a 100 by 100 rectangle, from
  // (0,-80) to (0,80) skips the bottom edge and returns (0,50) on top. At a corner the first match
  // in the table wins.
  for (const auto& [side, inside, one, other] : sides)
    if (const auto point = CalcIntersectionPoint(from, to, one, other); point && inside)
      return Crossing{*point, side};
  return {};
}

void PortalBossNaviMarker::SetParam(const Crossing& crossing, float userDistance) {
  // The arrows must be stored in the order of the Side enum, which differs from the order of the
  // table above.
  for (std::size_t side = 0; side < arrows.size(); ++side) arrows[side]->setActive(side == crossing.side);
  // Keeps the whole marker within its parent: with a parent 600 wide and a marker 100 wide, a
  // crossing at x 300 moves to 250. The marker must not be larger than the parent, or the clamp
  // bounds would be reversed.
  const Vec2 room = (object().parent()->size() - object().size()) / 2;
  object().setLocalPosition(
      {std::clamp(crossing.point.x, -room.x, room.x), std::clamp(crossing.point.y, -room.y, room.y)});
  const auto distance = PortalUtils::GetDistanceData(userDistance);
  distText->text = distance.number() + distance.unit;
}

void PortalBossNaviView::showHelpRequest(const MapPortal& portal) {
  const ActorDetector* view = portal.view();
  if (!view || !view->isRenderEnabled() ||
      !game().commonEventInfo.checkFlag(CommonEventInfo::fPortalBossHelpRequest))
    return;
  PortalSOSIcon& mark = PortalSOSIcon::Create(*view->actorObject());
  mark.m_funcComplete = [&mark] { mark.object().destroy(); };
}

void PortalBossNaviView::lateFrame() {
  std::size_t shown = 0;
  if (MapController::instance && game().state.isNaviControl()) {
    // Both ends are taken relative to the middle, because the intersection works on a rectangle
    // around the origin.
    const Vec2 middle = object().worldPosition();
    const Vec2 player = MapController::instance->GetObjectmapViewScreenPos({}) - middle;
    for (const auto& group : PortalManager::instance->GetPortalList()) {
      if (!group->isBossExist()) continue;
      const auto crossing = PortalBossNaviMarker::CalcIntersectionScreenSide(
          player, group->GetMapViewScreenPos() - middle, object().size());
      if (!crossing) continue;
      if (shown == markers_.size()) markers_.push_back(marker.instantiate<PortalBossNaviMarker>(&object()));
      markers_[shown++]->SetParam(*crossing, group->distanceFromPlayer());
    }
  }
  // Surplus markers are hidden and kept for later frames. Outside map navigation `shown` is still
  // 0, so this hides them all.
  for (std::size_t i = 0; i < markers_.size(); ++i) markers_[i]->object().setActive(i < shown);
}

}  // namespace Orvane
