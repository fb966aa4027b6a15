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
  // Turn the map back to north, and move it back to the player: gliding or at once.
  void ResetDirection(bool bSmooth);
  void ResetPosition(bool bSmooth);
  bool isAwayFromPlayer() const;      // false also while the map returns or a gesture is going on
  static bool isCovered(Vec2 world);  // a widget takes touches there

  // The place of the monster or nest that was tapped last, and its direction from the player in degrees. For
  // the battle's background.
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
    suspended,  // waits until no finger or exactly two fingers touch
    foreign,    // the touch belongs to something else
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
  double touchAt_ = 0;
  Vec2 startTouchPos_, moveTouchPos_;  // world coordinates
  Vec2 span_;                          // vector between the two fingers
  Vec2 mapInertiaVec_, mapInertiaVecPrev_;
  std::optional<double> mapInertiaAt_;
  Tween northGlide_, returnGlide_;
};

}  // namespace Orvane
