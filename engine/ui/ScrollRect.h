#pragma once
#include "engine/ui/Control.h"

namespace engine {

class ScrollBar;

// Shows a part of its content, which players drag. Released content glides on, and springs back at its ends.
// A ClipRect on the viewport hides the rest. Screens may derive from this class to react to drags.
class ScrollRect : public Component, public PointerListener {
 public:
  Ref<Object> content;
  Ref<Object> viewport;  // by default the object itself
  bool horizontal = false, vertical = true;
  bool inertia = true;
  float slowdown = 0.135f;  // the share of the speed that is left after a second
  bool elastic = true;      // false: stops hard at the ends
  Ref<ScrollBar> horizontalBar, verticalBar;
  FIELDS(content, viewport, horizontal, vertical, inertia, slowdown, elastic, horizontalBar, verticalBar)

  // Fired with the new normalised position: 0 is left or bottom, 1 is right or top. Listeners may set the
  // position; that does not call them again.
  Event<Vec2> onScroll{this};

  Vec2 position() const;
  void setPosition(Vec2 normalised);
  float verticalPosition() const { return position().y; }
  void setVerticalPosition(float y) { setPosition({position().x, y}); }
  void setHorizontalPosition(float x) { setPosition({x, position().y}); }
  void toTop() { setPosition({0, 1}); }
  // Scrolls by the shortest way until an object of the content is completely visible.
  void show(const Object& row);

  Vec2 velocity;  // of the content, in units a second
  void stopMovement() { velocity = {}; }
  bool dragging() const { return dragging_; }
  Vec2 hidden() const;  // by how much the content is larger than the viewport

  void pointerEntered(const PointerEvent& event) override;
  bool dragBegan(const PointerEvent& event) override;
  void dragged(const PointerEvent& event) override;
  void dragEnded(const PointerEvent& event) override;
  bool scrolled(const PointerEvent& event) override;

 protected:
  void lateFrame() override;
  void switchedOff() override;

 private:
  Rect view() const;
  Rect extent() const;
  Vec2 wayBack(Vec2 move) const;
  void moveContent(Vec2 by);
  void glide(float seconds);
  void report();

  bool dragging_ = false;
  int finger_ = 0;
  Vec2 fingerStart_, contentStart_, lastContent_;
  Vec2 reported_{-1, -1};
};

// Shows which part of a scroll view's content is visible; its handle can be dragged. Hidden when there is
// nothing to scroll.
class ScrollBar : public Control {
 public:
  Ref<Object> handle;
  bool vertical = true;
  FIELDS_OF(Control, handle, vertical)

  bool dragBegan(const PointerEvent& event) override;
  void dragged(const PointerEvent& event) override;

 private:
  friend class ScrollRect;
  void show(ScrollRect& view, float position, float visibleShare);
  Ref<ScrollRect> view_;
  float visible_ = 1;
};

}  // namespace engine
