#pragma once
#include <functional>
#include <vector>

#include "engine/ui/BoxArea.h"
#include "game/base/Engine.h"

// Turns the first finger on an area into a press, its movement, and a release or a flick. Unlike a pointer
// listener it also hears fingers that a button or a list beneath them has taken. All lengths are design
// units.
class FlickGesture : public Component {
 public:
  enum class GestureDirection { NONE, UP, DOWN, RIGHT, LEFT };
  // One record for all calls.
  struct GestureInfo {
    Vec2 pos;                                             // in the world
    Vec2 deltaPos;                                        // from here to where the finger went down
    GestureDirection direction = GestureDirection::NONE;  // when lifted
    bool isClick = false;                                 // the finger is down
    float elapseTime = 0;                                 // real seconds since it went down
    bool inRect = false;                                  // it is on the area
  };
  using OnEvent = std::function<void(const GestureInfo&)>;
  using OnDownEvent = OnEvent;
  using OnMoveEvent = OnEvent;
  using OnUpEvent = OnEvent;
  using OnFlickEvent = OnEvent;
  using OnCancelEvent = std::function<void()>;

  static constexpr float flickLength = 54;  // a tenth of the layout's width
  static constexpr float flickSeconds = 0.333f;

  void SetTouchArea(BoxArea& area) { m_hitArea = area; }  // counts only without a rectangle
  void SetTouchRectArea(Object& rectangle) { m_hitRectTransformArea = rectangle; }
  void SetIgnoreTouchRectArea(Object& rectangle) { m_ignoreRectTransformAreas.push_back(rectangle); }
  void SetOnDownEvent(OnDownEvent call) { m_downEvent = std::move(call); }
  void SetOnMoveEvent(OnMoveEvent call) { m_moveEvent = std::move(call); }
  void SetOnUpEvent(OnUpEvent call) { m_upEvent = std::move(call); }
  void SetOnFlickEvent(OnFlickEvent call) { m_flickEvent = std::move(call); }  // in place of the release
  void SetOnCancelEvent(OnCancelEvent call) { m_cancelEvent = std::move(call); }
  void EventIgnore(bool flag) { m_ignore = flag; }
  void OnCancel();

  bool isClick = false;  // a gesture is under way; whoever puts it off ends it unheard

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

// Keeps its object where another one is.
class FixPositon : public Component {
 public:
  Ref<Object> m_Target;
  FIELDS(m_Target)

 protected:
  void lateFrame() override;
};
