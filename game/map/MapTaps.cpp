// Finds the actor that was tapped, and sets the draw order of all actors.
#include <numbers>

#include "game/actor/ActorDetector.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/core/SceneSteps.h"
#include "game/map/MapController.h"
#include "game/map/MapTouches.h"
#include "game/map/PortalWorld.h"

namespace Orvane {
namespace {

constexpr const char* portalGuide = OrvaneCommon::USERSTEP_FirstPortalIcon;
constexpr float reachMargin = 10;
constexpr int frontGroup = 200;  // monsters and nests are drawn over all portals

}  // namespace

// Runs twice for a tap: when the finger lands, which only calls the actor's setTapAction, and when
// it lifts, which triggers the click. A point without an actor closes the portal cards both times.
void MapTouches::updateActorTouch(Vec2 point, bool lifted) {
  const MapController& map = *MapController::instance;
  ActorDetector* actor = ActorDetector::at(*map.listOfActor, point);
  if (!actor) return PortalWorld::closeCards();
  const std::string& kind = actor->object().tag;
  const Vec2 offset = actor->object().localPosition() - map.mapViewScreenSizeHalf;
  // Portals answer at any distance, monsters and nests only within reach.
  if (kind != "Portal" && !map.IsInnerObjectActiveArea(offset, reachMargin)) return;
  if (!lifted) return actor->setTapAction();

  if (kind != "Portal") {
    PortalWorld::closeCards();
    SetSelectActorInfo(offset);
    kind == "Nest" ? actor->onMonsterNestEventClick() : actor->onMonsterEventClick();
  } else if (game().user->getUserStep(portalGuide) < 1 && game().master.isTextAsset(portalGuide)) {
    // The first tap on a portal tells the guide instead of opening the portal, and the step
    // recorded afterwards lets later taps through.
    runLasting(TutorialPortalEvent());
  } else {
    actor->onPortalEventClick();
  }
}

void MapTouches::SetSelectActorInfo(Vec2 pos) {
  selectActor = MapController::LocalToCoord(pos, GeoPos::GetMapCenterPos());
  // With x first, atan2 gives the heading clockwise from north. West, (-10, 0), gives -90, and
  // adding 360 makes it 270.
  selectActorHeading = std::fmod(std::atan2(pos.x, pos.y) * 180 / std::numbers::pi_v<float> + 360, 360.f);
}

Step<> MapTouches::TutorialPortalEvent() {
  game().state.setMapState(StateManager::MAPSTATE::EVENT);
  Step<> telling = tellScenario(portalGuide);
  co_await telling;
  game().user->setUserStep(portalGuide, 1);
  co_await saveStepsOrTell();
  game().state.setMapState(StateManager::MAPSTATE::DEFAULT);
}

// Actors stand upright, and the lower on the screen the further in front.
void MapTouches::SetMapObjectOrder() {
  std::vector<std::pair<Vec2, ActorDetector*>> actors;
  for (const auto& actor : MapController::instance->listOfActor->children()) {
    actor->setAngle(-object().angle());
    if (auto* view = actor->find<ActorDetector>()) actors.emplace_back(actor->worldPosition(), view);
  }
  // World positions make the order follow the screen even when the map is turned, and the id keeps
  // actors on one spot from swapping between frames. As third in order, a portal gets layer 3 and
  // a monster 203.
  std::ranges::sort(actors, std::greater(), [](const auto& actor) {
    return std::tuple(actor.first.y, actor.first.x, actor.second->object().id());
  });
  int rank = 0;
  for (const auto& [place, view] : actors)
    view->setLayer({}, ++rank + (view->object().tag == "Portal" ? 0 : frontGroup));
}

}  // namespace Orvane
