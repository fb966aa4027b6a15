#pragma once
#include <optional>
#include <vector>

#include "engine/draw/Drawable.h"

namespace engine {

class Object;
class World;

// A place in the draw order; the lesser lies behind. Among equals the tree decides.
struct DrawPlace {
  Sorting sorting;
  float depth = 0;  // sum of the object's and its parents' depths
  friend bool operator<(const DrawPlace& a, const DrawPlace& b) {
    return a.sorting != b.sorting ? a.sorting < b.sorting : a.depth > b.depth;
  }
};
// Where an object stands that draws nothing itself; nothing below a canvas that is switched off.
std::optional<DrawPlace> placeOf(const Object& object);

// One drawable to draw, with the settings that it inherits from the objects above it.
struct DrawEntry : DrawPlace {
  Drawable* drawable = nullptr;
  float alpha = 1;           // product of the groups above
  std::optional<Rect> clip;  // in the world; an empty rectangle hides the drawable
  // False below a group that lets touches through; see also Drawable::raycastTarget.
  bool touchable = true;
};

// All drawables of the next picture, rear first; hit tests read the list from its end. Needs no window.
// Leaves out everything below a canvas that is switched off, and components that have not started. With `withNew`
// the latter are there too: they can't be seen yet, but already stop touches.
std::vector<DrawEntry> drawOrder(const World& world, bool withNew = false);

// Whether the drawable takes a touch at this world point: it must not be clipped away there, nor let touches
// through, nor be faded out by a group above it.
bool hit(const DrawEntry& entry, Vec2 worldPoint);

}  // namespace engine
