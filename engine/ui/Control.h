#pragma once
#include "engine/draw/Image.h"
#include "engine/ui/Action.h"
#include "engine/ui/Event.h"
#include "engine/ui/Pointers.h"

namespace engine {

// What players press: the base of buttons, switches, sliders and fields. Shows by a tint and a slightly
// smaller size that it is pressed, and by a tint that it does not answer.
class Control : public Component, public PointerListener {
 public:
  bool interactable = true;
  Ref<Drawable> target;  // takes the tints; by default the first drawable on the object
  Color normalColor, pressedColor{0.8f, 0.8f, 0.8f, 1}, disabledColor{0.6f, 0.6f, 0.6f, 1};
  Sprite pressedSprite, disabledSprite;  // on the target, in place of the tints
  float fadeSeconds = 0.08f;
  float pressScale = 0.96f;
  FIELDS(interactable, target, normalColor, pressedColor, disabledColor, pressedSprite, disabledSprite,
         fadeSeconds, pressScale)

  // Whether it answers now: switched on, interactable, and in no group that is blocked.
  bool usable() const;
  bool pressed() const { return held_ && inside_; }

  bool pointerDown(const PointerEvent& event) override;
  void pointerUp(const PointerEvent& event) override;
  void pointerEntered(const PointerEvent& event) override;
  void pointerExited(const PointerEvent& event) override;

 protected:
  void copied(const Component& from) override;
  void created() override;
  void frame() override;
  void switchedOff() override;

 private:
  void swap(const Sprite& sprite);
  void show(Color shade, float shrink);

  bool held_ = false, inside_ = false;
  Sprite swapped_, ownSprite_;  // while another one is shown
  float shrink_ = 0;            // 0: its own size, 1: pressed
  Vec2 ownScale_;
};

// Calls its listeners, and the operation that its template names, when it is tapped.
class Button : public Control {
 public:
  Event<> onClick{this};
  Action click;
  FIELDS_OF(Control, click)

  void press();  // as if tapped, also when it would not answer
  void clicked(const PointerEvent& event) override;
};

}  // namespace engine
