#pragma once
#include <optional>
#include <vector>

#include "engine/draw/Drawable.h"

namespace engine {

class World;

// One thing to draw, with what the objects above it say about it.
struct DrawEntry {
  Drawable* drawable = nullptr;
  Sorting sorting;
  float depth = 0;           // of the object and all above it; the lower lies in front
  float alpha = 1;           // of the groups above
  std::optional<Rect> clip;  // in the world; an empty one hides the drawable
  bool touchable = true;     // false below a group that lets touches pass; see also Drawable::raycastTarget
};

// Everything that the next picture shows, rear first; hit tests read it from the end. Needs no window. What
// has not started yet is left out, and so is what stands below a canvas that is switched off.
std::vector<DrawEntry> drawOrder(const World& world);

// Whether the drawable is there for touches at this world point: not cut off, not let through, not
// faded out with the groups above.
bool hit(const DrawEntry& entry, Vec2 worldPoint);

}  // namespace engine
