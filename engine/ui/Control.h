#pragma once
#include "engine/draw/Image.h"
#include "engine/ui/Event.h"
#include "engine/ui/Pointers.h"

namespace engine {

// Base class of what players press: buttons, switches, sliders and fields. While pressed, a control is tinted
// and slightly smaller; while disabled, it has another tint.
class Control : public Component, public PointerListener {
 public:
  bool interactable = true;
  Ref<Drawable> target;  // the drawable to tint; by default the first one on the object
  Color normalColor, pressedColor{0.8f, 0.8f, 0.8f, 1}, disabledColor{0.6f, 0.6f, 0.6f, 1};
  Sprite pressedSprite, disabledSprite;  // shown on the target in place of the tints
  float fadeSeconds = 0.08f;
  float pressScale = 0.96f;
  FIELDS(interactable, target, normalColor, pressedColor, disabledColor, pressedSprite, disabledSprite,
         fadeSeconds, pressScale)

  // Whether the control reacts now: active, interactable, and in no group that is blocked.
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
  // The sprite shown while pressed or disabled, and the target's own sprite meanwhile.
  Sprite swapped_, ownSprite_;
  float shrink_ = 0;  // 0: full size, 1: pressed size
  Vec2 ownScale_;
};

class Button : public Control {
 public:
  Event<> onClick{this};
  FIELDS_OF_AS(Control, "click", onClick)

  void press() { onClick.fire(); }  // acts as if tapped, even when the button is disabled
  void clicked(const PointerEvent& event) override;
};

}  // namespace engine
