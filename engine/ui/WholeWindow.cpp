#include "engine/ui/WholeWindow.h"

#include <cmath>

#include "engine/draw/View.h"

namespace engine {

COMPONENT(WholeWindow)

void WholeWindow::arrange() {
  const Rect shown = view().world();
  const Vec2 scale{std::abs(object().toWorld().a), std::abs(object().toWorld().d)};
  if (scale.x == 0 || scale.y == 0) return;
  object().setSize({shown.w / scale.x, shown.h / scale.y});
  const Vec2 off = shown.center() - object().toWorld()(object().rect().center());
  // A picture that lies right already is not moved, as otherwise the layout would never come to rest.
  if (off.length() > 0.01f) object().setWorldPosition(object().worldPosition() + off);
}

}  // namespace engine
