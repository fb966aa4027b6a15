#pragma once
#include <optional>

#include "engine/input/Input.h"
#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"
#include "game/map/GeoPos.h"

namespace Orvane {

// The fingers on the map: one drags it or taps an actor, two turn and zoom it, three do nothing. On a desktop
// also the wheel, some keys and the second mouse button. Stands on the map's view.
class MapTouches : public Component {
 public:
  static constexpr float m_scaleMinScale = OrvaneCommon::scaleMapMin,
                         m_scaleMaxScale = OrvaneCommon::scaleMapMax;

  void scaleMap(float scale);
  float getMapScale() const { return object().scale().x; }
  // Until north is up, or the player in the middle: in a glide, or at once.
  void ResetDirection(bool bSmooth);
  void ResetPosition(bool bSmooth);
  bool isAwayFromPlayer() const;      // and not on its way back, or in the middle of a gesture
  static bool isCovered(Vec2 world);  // by something that takes touches there

  // Where the monster or nest tapped last stands, and its bearing from the player: for the battle's
  // background.
  GeoPos selectActor;
  float selectActorHeading = 0;

 protected:
  void frame() override;
  void lateFrame() override { SetMapObjectOrder(); }

 private:
  enum class Mode {
    idle,
    pressed,  // may become a tap
    dragging,
    pinching,
    suspended,  // until no finger or exactly two are down
    foreign,    // the touch is not the map's
  };
  void readFingers();
  void followFinger(const Touch& touch);
  void pinch(const Touch& one, const Touch& other);
  void readDesktop();
  void pan(Vec2 world);
  void coast();
  void limitPan();
  void endGesture();

  // Taps and draw order (MapTaps.cpp).
  void updateActorTouch(Vec2 world, bool lifted);
  void SetSelectActorInfo(Vec2 pos);
  Step<> TutorialPortalEvent();
  void SetMapObjectOrder();

  Mode mode_ = Mode::idle;
  double m_touchAt = 0;
  Vec2 _StartTouchPos, _MoveTouchPos;  // in the world
  Vec2 span_;                          // between the two fingers
  Vec2 _MapInertiaVec, _MapInertiaVecPrev;
  std::optional<double> _MapInertiaAt;
  Tween northGlide_, returnGlide_;
};

}  // namespace Orvane
