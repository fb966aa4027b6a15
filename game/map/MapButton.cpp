#include "engine/draw/Drawable.h"
#include "game/core/GameManager.h"
#include "game/map/MapController.h"
#include "game/map/MapTouches.h"

namespace Orvane {

// The button in the map's corner: a compass that turns the map back to north, or, once the map has been
// dragged away, an arrow that leads back to the player.
class MapButton : public Component {
 public:
  Ref<CanvasGroup> compassCanvasGroup, naviCanvasGroup;
  Ref<Object> compassNeedleGobj, compassShadowGobj;
  FIELDS(compassCanvasGroup, naviCanvasGroup, compassNeedleGobj, compassShadowGobj)

  void FuncOnClick() {
    if (!game().state.isMap()) return;
    MapTouches& touches = *MapController::instance->mapTouches;
    touches.isAwayFromPlayer() ? touches.ResetPosition(true) : touches.ResetDirection(true);
  }
  void operations(Operations& list) override { OPERATION(FuncOnClick) }

 protected:
  void started() override { game().mapButton = object(); }

  void lateFrame() override {
    if (!MapController::instance) return;
    const MapTouches& touches = *MapController::instance->mapTouches;
    compassNeedleGobj->setAngle(touches.object().angle());
    compassShadowGobj->setAngle(touches.object().angle());
    const float step = world().frameSeconds() / effectTime;
    float& navi = naviCanvasGroup->alpha;
    navi = std::clamp(navi + (touches.isAwayFromPlayer() ? step : -step), 0.f, 1.f);
    compassCanvasGroup->alpha = 1 - navi;
  }

 private:
  static constexpr float effectTime = 0.15f;
};

COMPONENT(MapButton)

}  // namespace Orvane
