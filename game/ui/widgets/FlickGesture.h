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

  void SetTouchArea(BoxArea& area) { m_hitArea = area; }  // ignored when a rectangle is set
  void SetTouchRectArea(Object& rectangle) { m_hitRectTransformArea = rectangle; }
  void SetIgnoreTouchRectArea(Object& rectangle) { m_ignoreRectTransformAreas.push_back(rectangle); }
  void SetOnDownEvent(OnDownEvent call) { m_downEvent = std::move(call); }
  void SetOnMoveEvent(OnMoveEvent call) { m_moveEvent = std::move(call); }
  void SetOnUpEvent(OnUpEvent call) { m_upEvent = std::move(call); }
  // Called instead of the release callback.
  void SetOnFlickEvent(OnFlickEvent call) { m_flickEvent = std::move(call); }
  void SetOnCancelEvent(OnCancelEvent call) { m_cancelEvent = std::move(call); }
  void EventIgnore(bool flag) { m_ignore = flag; }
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

  Ref<BoxArea> m_hitArea;
  Ref<Object> m_hitRectTransformArea;
  std::vector<Ref<Object>> m_ignoreRectTransformAreas;
  Vec2 m_downPoint;
  double tap_downTime = 0;
  GestureInfo m_gestureInfo;
  OnEvent m_downEvent, m_upEvent, m_moveEvent, m_flickEvent;
  OnCancelEvent m_cancelEvent;
  bool m_ignore = false;
};

// Keeps its object at the position and angle of another one.
class FixPositon : public Component {
 public:
  Ref<Object> m_Target;
  FIELDS(m_Target)

 protected:
  void lateFrame() override;
};
