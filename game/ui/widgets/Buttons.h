#pragma once
#include <functional>
#include <vector>

#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Control.h"
#include "engine/ui/Layout.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

class CharacterBoxScript;

// Small components that screens add to their buttons and cells.

// Tracks whether a finger holds the object and is inside it. Derived classes first call the base's function,
// then update their look.
class PointerHandlerBase : public Component, public PointerListener {
 public:
  bool pressed = false, inRect = false;
  bool pointerDown(const PointerEvent&) override { return pressed = inRect = true; }
  void pointerUp(const PointerEvent&) override { pressed = inRect = false; }
  void pointerEntered(const PointerEvent&) override { inRect = true; }
  void pointerExited(const PointerEvent&) override { inRect = false; }
};

// Reports which button was tapped, for screens that handle several buttons with one callback.
// The game does not use it at present.
class UIButton : public Component {
 public:
  using FuncOnClickDelegate = std::function<void(Object&)>;
  FuncOnClickDelegate funcOnClick;
  void OnClick() {
    if (funcOnClick) funcOnClick(object());
  }
  void operations(Operations& list) override { OPERATION(OnClick) }
};

// Adds a long press of one second to a button. The button is then disabled, so that lifting the finger is not
// a tap; its screen has to enable it again.
class UIButtonLongPress : public Component, public PointerListener {
 public:
  using onClickEvent = std::function<void()>;
  static constexpr float holdSeconds = 1;
  void setLongPressEvent(onClickEvent callback) { callback_ = std::move(callback); }

  bool pointerDown(const PointerEvent& event) override;
  void pointerUp(const PointerEvent&) override { timer_.cancel(); }
  void pointerExited(const PointerEvent&) override { timer_.cancel(); }

 protected:
  void switchedOff() override { timer_.cancel(); }

 private:
  void EventStart();
  Tween timer_;
  onClickEvent callback_;
};

// Gives texts and pictures beside a button the same tint as the button when it is pressed or disabled.
class ButtonColorLink : public Component {
 public:
  Ref<Button> m_myButton;  // by default the button on the same object
  std::vector<Ref<Drawable>> m_targets;
  FIELDS(m_myButton, m_targets)

 protected:
  void created() override;
  void lateFrame() override;
  void switchedOff() override;
};

// A button that shrinks a little more than others when pressed.
class ButtonPressedAnimation : public Component {
 public:
  static constexpr float pressScale = 0.95f;
  bool pressed() const { return button_ && button_->pressed(); }

 protected:
  void started() override;

 private:
  Ref<Button> button_;
};

// Animates the parent's skeleton: plays "MouseOver" while a finger holds the object, and "Pressed" when it is
// tapped.
class ButtonTapAnim : public Component, public PointerListener {
 public:
  bool pointerDown(const PointerEvent&) override;
  void pointerUp(const PointerEvent&) override { release(); }
  void pointerExited(const PointerEvent&) override { release(); }
  void clicked(const PointerEvent&) override;

 protected:
  void started() override;
  void switchedOff() override { release(); }

 private:
  void release();
  Ref<Skeleton> animator_;
  bool entered_ = false;
};

// Places buttons in a column below the object's origin, and grows with them.
class ButtonAutoLayout : public Layout {
 public:
  float interval = 15;
  FIELDS(interval)
  void arrange() override;
};

// The value of a button in the battle settings. The game does not use it at present.
struct ConditionButton {
  Orvane::RecoveryUseCondition Condition = Orvane::RecoveryUseCondition::Under20;
};

// Receives the monster cell that was tapped.
using TouchCallBack = std::function<void(CharacterBoxScript&)>;

// A button that does not block touches for what lies behind it. The game does not use it at present.
class UIIgnoreTouch : public Button, public TouchFilter {
 public:
  bool stopsTouch(Vec2) const override { return false; }
};
