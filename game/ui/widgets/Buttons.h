#pragma once
#include <functional>
#include <vector>

#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Control.h"
#include "engine/ui/Layout.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

class CharacterBoxScript;

// Small behaviours that screens add to their buttons and tiles.

// Knows whether a finger holds the element, and is on it. Whoever derives from it redraws himself after the
// base's own call.
class PointerHandlerBase : public Component, public PointerListener {
 public:
  bool pressed = false, inRect = false;
  bool pointerDown(const PointerEvent&) override { return pressed = inRect = true; }
  void pointerUp(const PointerEvent&) override { pressed = inRect = false; }
  void pointerEntered(const PointerEvent&) override { inRect = true; }
  void pointerExited(const PointerEvent&) override { inRect = false; }
};

// Tells whoever looks after several buttons which one was tapped.
class UIButton : public Component {
 public:
  using FuncOnClickDelegate = std::function<void(Object&)>;
  FuncOnClickDelegate funcOnClick;
  void OnClick() {
    if (funcOnClick) funcOnClick(object());
  }
  void operations(Operations& list) override { OPERATION(OnClick) }
};

// A button that also answers when it is held for a second. It is switched off then, so that lifting the
// finger is no tap; its screen switches it on again.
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

// Gives texts and pictures beside a button the tint that it has while it is pressed or does not answer.
class ButtonColorLink : public Component {
 public:
  Ref<Button> m_myButton;  // by default the one on the same object
  std::vector<Ref<Drawable>> m_targets;
  FIELDS(m_myButton, m_targets)

 protected:
  void created() override;
  void lateFrame() override;
  void switchedOff() override;
};

// A button that gives way a little more than others.
class ButtonPressedAnimation : public Component {
 public:
  static constexpr float pressScale = 0.95f;
  bool pressed() const { return targetButton && targetButton->pressed(); }

 protected:
  void started() override;

 private:
  Ref<Button> targetButton;
};

// Plays on the figure that its object lies on: "MouseOver" while a finger holds it, "Pressed" when it is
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
  Ref<Skeleton> _animator;
  bool _entertrigger = false;
};

// Buttons below each other from the object's own place downwards, which grows with them.
class ButtonAutoLayout : public Layout {
 public:
  float interval = 15;
  FIELDS(interval)
  void arrange() override;
};

// What a button of the battle settings stands for.
struct ConditionButton {
  Orvane::RecoveryUseCondition Condition = Orvane::RecoveryUseCondition::Under20;
};

// Hears which monster cell was tapped.
using TouchCallBack = std::function<void(CharacterBoxScript&)>;

// A button that lets touches through to what lies behind.
class UIIgnoreTouch : public Button, public TouchFilter {
 public:
  bool stopsTouch(Vec2) const override { return false; }
};
