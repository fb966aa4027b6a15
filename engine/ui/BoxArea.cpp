/*
 * Finds the areas under a world point by testing those in each object tree and sorting the hits.
 */
#include "engine/ui/BoxArea.h"

#include <algorithm>

#include "engine/object/World.h"

namespace engine {

COMPONENT(BoxArea)

bool BoxArea::contains(Vec2 point) const {
  if (!active()) return false;
  // Testing in the object's own space lets the box follow its position and other transforms.
  const Vec2 local = object().toWorld().inverse()(point);
  if (!size) return object().rect().contains(local);
  return Rect{center.x - size->x / 2, center.y - size->y / 2, size->x, size->y}.contains(local);
}

std::vector<BoxArea*> areasAt(Vec2 point) {
  std::vector<BoxArea*> found;
  for (const auto& root : world().roots())
    for (BoxArea* area : root->allInChildren<BoxArea>())
      if (area->contains(point)) found.push_back(area);
  // Reversing puts later areas first, and the stable sort keeps that order among equal depths.
  std::reverse(found.begin(), found.end());
  std::stable_sort(found.begin(), found.end(), [](const BoxArea* a, const BoxArea* b) {
    return a->object().depth() < b->object().depth();
  });
  return found;
}

BoxArea* areaAt(Vec2 point) {
  const std::vector<BoxArea*> areas = areasAt(point);
  return areas.empty() ? nullptr : areas.front();
}

}  // namespace engine
