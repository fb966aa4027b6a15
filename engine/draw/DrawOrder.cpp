#include "engine/draw/DrawOrder.h"

#include <algorithm>

#include "engine/object/Object.h"
#include "engine/object/World.h"

namespace engine {
namespace {

// Collects the drawables below one object; `above` carries what its parents say.
void collect(const Object& object, DrawEntry above, std::vector<DrawEntry>& out) {
  if (!object.active()) return;
  above.depth += object.depth();
  const ClipRect* clip = nullptr;
  for (const auto& component : object.components()) {
    // One cast sorts out the many components that have nothing to do with drawing.
    const auto* part = dynamic_cast<const DrawingPart*>(component.get());
    if (!part) continue;
    if (const auto* canvas = dynamic_cast<const Canvas*>(part)) {
      if (!canvas->enabled()) return;
      above.sorting = {canvas->sortingLayer, canvas->order};
    } else if (!part->enabled()) {
      continue;
    } else if (const auto* group = dynamic_cast<const CanvasGroup*>(part)) {
      above.alpha *= group->alpha;
      above.touchable = above.touchable && group->blocksRaycasts;
    } else if (const auto* cut = dynamic_cast<const ClipRect*>(part)) {
      clip = cut;
    }
  }
  for (const auto& component : object.components()) {
    auto* drawable = dynamic_cast<Drawable*>(component.get());
    if (!drawable || !drawable->enabled() || !drawable->hasStarted()) continue;
    out.push_back(above);
    out.back().drawable = drawable;
    if (drawable->ownSorting) out.back().sorting = *drawable->ownSorting;
  }
  if (clip) {
    const Rect rect = object.worldBounds();
    above.clip = above.clip ? above.clip->intersect(rect) : rect;
  }
  for (const auto& child : object.children()) collect(*child, above, out);
}

}  // namespace

std::vector<DrawEntry> drawOrder(const World& world) {
  std::vector<DrawEntry> order;
  for (const auto& root : world.roots()) collect(*root, {}, order);
  std::stable_sort(order.begin(), order.end(), [](const DrawEntry& a, const DrawEntry& b) {
    return a.sorting != b.sorting ? a.sorting < b.sorting : a.depth > b.depth;
  });
  return order;
}

bool hit(const DrawEntry& entry, Vec2 worldPoint) {
  if (!entry.touchable || !entry.drawable->raycastTarget) return false;
  if (entry.clip && !entry.clip->contains(worldPoint)) return false;
  return entry.drawable->hit(entry.drawable->object().toWorld().inverse()(worldPoint));
}

}  // namespace engine
