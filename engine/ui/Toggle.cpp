/*
 * Switches a toggle on a tap and, in a group, turns the others off first through set(), so their
 * listeners hear of it earlier.
 */
#include "engine/ui/Toggle.h"

namespace engine {

COMPONENT(Toggle)
COMPONENT(ToggleGroup)

void Toggle::created() {
  Control::created();
  if (!group) group = object().findInParents<ToggleGroup>();
  if (group) group->toggles_.push_back(this);
  show();
}

void Toggle::destroyed() {
  if (group) std::erase(group->toggles_, Ref<Toggle>(this));
}

void Toggle::set(bool on) {
  if (on == on_) return;
  setSilently(on);
  // Goes through a copy, as a listener may create or destroy toggles and so change the list.
  if (on && group)
    for (const Ref<Toggle> other : std::vector(group->toggles_))
      if (other && other.get() != this) other->set(false);
  onChanged.fire(on);
}

void Toggle::setSilently(bool on) {
  on_ = on;
  show();
}

void Toggle::clicked(const PointerEvent&) {
  if (usable() && !(on_ && group && !group->mayBeOff)) set(!on_);
}

void Toggle::show() {
  if (mark) mark->setActive(on_);
}

}  // namespace engine
