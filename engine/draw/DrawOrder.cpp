/*
 * Flattens the object tree into a list of drawables, rear first. collect() goes down from each
 * root with a DrawEntry passed by value, so what one object changes reaches its own subtree and
 * not its siblings. drawOrder() then sorts the result by sorting and depth. placeOf() works the
 * other way, upwards from one object, and hit() tests a point against a finished entry.
 */
#include "engine/draw/DrawOrder.h"

#include <algorithm>

#include "engine/object/Object.h"
#include "engine/object/World.h"

namespace engine {
namespace {

// Collects the drawables below one object; `above` holds the settings inherited from its parents.
void collect(const Object& object, DrawEntry above, bool withNew, std::vector<DrawEntry>& out) {
  if (!object.active()) return;
  const auto counts = [withNew](const DrawingPart& part) {
    return part.enabled() && (withNew || part.hasStarted());
  };
  above.depth += object.depth();
  bool draws = false, clips = false;
  for (const auto& component : object.components()) {
    const DrawingPart* part = component->drawingPart();
    if (!part) continue;
    switch (part->role) {
      case DrawingPart::Role::canvas:
        if (!part->enabled()) return;
        // Replaces the inherited sorting, so the innermost canvas wins, while depth goes on adding
        // up across canvases.
        above.sorting = {static_cast<const Canvas*>(part)->sortingLayer,
                         static_cast<const Canvas*>(part)->order};
        break;
      case DrawingPart::Role::group:
        if (!part->enabled()) break;
        // Nested groups multiply: 0.5 inside 0.5 gives 0.25.
        above.alpha *= static_cast<const CanvasGroup*>(part)->alpha;
        above.touchable = above.touchable && static_cast<const CanvasGroup*>(part)->blocksRaycasts;
        break;
      case DrawingPart::Role::clip:
        clips |= part->enabled();
        break;
      case DrawingPart::Role::drawable:
        draws |= counts(*part);
        break;
    }
  }
  if (draws)  // in a second pass, because the object's own canvas and group apply to its drawables too
    for (const auto& component : object.components()) {
      const DrawingPart* part = component->drawingPart();
      if (!part || part->role != DrawingPart::Role::drawable || !counts(*part)) continue;
      out.push_back(above);
      out.back().drawable = static_cast<Drawable*>(component.get());
      if (out.back().drawable->ownSorting) out.back().sorting = *out.back().drawable->ownSorting;
    }
  // Comes after the object's own drawables were added, so the clip cuts its children but not the
  // object itself. Nested clips can only shrink the area.
  if (clips) {
    const Rect rect = object.worldBounds();
    above.clip = above.clip ? above.clip->intersect(rect) : rect;
  }
  for (const auto& child : object.children()) collect(*child, above, withNew, out);
}

}  // namespace

std::vector<DrawEntry> drawOrder(const World& world, bool withNew) {
  std::vector<DrawEntry> order;
  for (const auto& root : world.roots()) collect(*root, {}, withNew, order);
  // Must be stable, so that equals keep their tree order. The greater depth sorts first: 5 lies
  // behind 0.
  if (!std::is_sorted(order.begin(), order.end())) std::stable_sort(order.begin(), order.end());
  return order;
}

std::optional<DrawPlace> placeOf(const Object& object) {
  DrawPlace place;
  const Canvas* nearest = nullptr;
  for (const Object* at = &object; at; at = at->parent()) {
    place.depth += at->depth();
    const auto* canvas = at->find<Canvas>();
    // A disabled canvas at any level hides the object, so the walk goes on to the root even after
    // the nearest canvas is found.
    if (canvas && !canvas->enabled()) return {};
    if (canvas && !nearest) nearest = canvas;
  }
  if (nearest) place.sorting = {nearest->sortingLayer, nearest->order};
  return place;
}

bool hit(const DrawEntry& entry, Vec2 worldPoint) {
  if (!entry.touchable || entry.alpha <= 0 || !entry.drawable->raycastTarget) return false;
  if (entry.clip && !entry.clip->contains(worldPoint)) return false;
  return entry.drawable->hit(entry.drawable->object().toWorld().inverse()(worldPoint));
}

}  // namespace engine
