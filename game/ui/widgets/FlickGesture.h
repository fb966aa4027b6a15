#pragma once
#include <functional>
#include <vector>

#include "engine/ui/BoxArea.h"
#include "game/base/Engine.h"

// Turns the movements of the first finger on an area into press, move, release and flick. Unlike a
// PointerListener, also gets touches that a button or a list below the finger has taken. Lengths are in
// design units.
class FlickGesture : public Component {
 public:
  enum class GestureDirection { NONE, UP, DOWN, RIGHT, LEFT };
  // The data passed to all callbacks.
  struct GestureInfo {
    Vec2 pos;                                             // world position
    Vec2 deltaPos;                                        // from the current position to the press position
    GestureDirection direction = GestureDirection::NONE;  // set on release
    bool isClick = false;                                 // the finger is down
    float elapseTime = 0;                                 // real seconds since the press
    bool inRect = false;                                  // the finger is inside the area
  };
  using OnEvent = std::function<void(const GestureInfo&)>;
  using OnDownEvent = OnEvent;
  using OnMoveEvent = OnEvent;
  using OnUpEvent = OnEvent;
  using OnFlickEvent = OnEvent;
  using OnCancelEvent = std::function<void()>;

  static constexpr float flickLength = 54;  // a tenth of the layout's width
  static constexpr float flickSeconds = 0.333f;

  void SetTouchArea(BoxArea& area) { hitArea_ = area; }  // ignored when a rectangle is set
  void SetTouchRectArea(Object& rectangle) { hitRectTransformArea_ = rectangle; }
  void SetIgnoreTouchRectArea(Object& rectangle) { ignoreRectTransformAreas_.push_back(rectangle); }
  void SetOnDownEvent(OnDownEvent call) { downEvent_ = std::move(call); }
  void SetOnMoveEvent(OnMoveEvent call) { moveEvent_ = std::move(call); }
  void SetOnUpEvent(OnUpEvent call) { upEvent_ = std::move(call); }
  // Called instead of the release callback.
  void SetOnFlickEvent(OnFlickEvent call) { flickEvent_ = std::move(call); }
  void SetOnCancelEvent(OnCancelEvent call) { cancelEvent_ = std::move(call); }
  void EventIgnore(bool flag) { ignore_ = flag; }
  void OnCancel();

  bool isClick = false;  // a gesture is in progress; setting it to false ends the gesture without a callback

 protected:
  void frame() override;

 private:
  bool mustCancel() const;
  bool onArea(Vec2 point) const;
  bool isCovered(Vec2 point) const;
  void press(Vec2 point);
  void follow(Vec2 point);
  void release(Vec2 point);
  void tell(const OnEvent& call);

  Ref<BoxArea> hitArea_;
  Ref<Object> hitRectTransformArea_;
  std::vector<Ref<Object>> ignoreRectTransformAreas_;
  Vec2 downPoint_;
  double downTime_ = 0;
  GestureInfo gestureInfo_;
  OnEvent downEvent_, upEvent_, moveEvent_, flickEvent_;
  OnCancelEvent cancelEvent_;
  bool ignore_ = false;
};

// Keeps its object at the position and angle of another one.
class FixPositon : public Component {
 public:
  Ref<Object> m_Target;
  FIELDS(m_Target)

 protected:
  void lateFrame() override;
};
