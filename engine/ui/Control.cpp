#include "engine/ui/Control.h"

namespace engine {

COMPONENT(Button)

namespace {

float approach(float from, float to, float step) {
  return from < to ? std::min(to, from + step) : std::max(to, from - step);
}

}  // namespace

bool Control::usable() const { return active() && interactable && !blockingGroup(object()); }

// The original may be pressed while it is copied: the copy gets the original's own sprite and size back.
void Control::copied(const Component& from) {
  const auto& other = static_cast<const Control&>(from);
  swapped_ = other.swapped_;
  ownSprite_ = other.ownSprite_;
  if (other.shrink_ > 0) object().setScale(other.ownScale_);
}

void Control::created() {
  if (!target) target = object().find<Drawable>();
}

bool Control::pointerDown(const PointerEvent&) {
  held_ = interactable;
  return true;  // a disabled control still keeps the touch from what is behind it
}
void Control::pointerUp(const PointerEvent&) { held_ = false; }
void Control::pointerEntered(const PointerEvent&) { inside_ = true; }
void Control::pointerExited(const PointerEvent&) { inside_ = false; }

void Control::frame() {
  const Sprite& sprite = !interactable ? disabledSprite : pressed() ? pressedSprite : Sprite();
  if (sprite != swapped_) swap(sprite);
  const Color wanted = sprite          ? normalColor
                       : !interactable ? disabledColor
                       : pressed()     ? pressedColor
                                       : normalColor;
  const float step = fadeSeconds > 0 ? world().frameSeconds() / fadeSeconds : 1;
  const float shrink = approach(shrink_, pressed() ? 1 : 0, step);
  const Color now = target ? target->shade : wanted;
  if (now == wanted && shrink == shrink_) return;
  show({approach(now.r, wanted.r, step), approach(now.g, wanted.g, step), approach(now.b, wanted.b, step),
        approach(now.a, wanted.a, step)},
       shrink);
}

// Puts a sprite on the target, or its own sprite back. If the screen has set another sprite meanwhile, that
// one stays.
void Control::swap(const Sprite& sprite) {
  auto* image = dynamic_cast<Image*>(target.get());
  if (!image) return;
  if (swapped_ && image->sprite == swapped_) image->sprite = ownSprite_;
  swapped_ = sprite;
  ownSprite_ = image->sprite;
  if (sprite) image->sprite = sprite;
}

void Control::show(Color shade, float shrink) {
  if (target) target->shade = shade;
  if (shrink == shrink_) return;
  if (shrink_ == 0) ownScale_ = object().scale();
  shrink_ = shrink;
  object().setScale(ownScale_ * (1 - (1 - pressScale) * shrink));
}

void Control::switchedOff() {
  held_ = inside_ = false;
  swap(interactable ? Sprite() : disabledSprite);
  show(interactable || disabledSprite ? normalColor : disabledColor, 0);
}

void Button::clicked(const PointerEvent&) {
  if (usable()) press();
}

}  // namespace engine
