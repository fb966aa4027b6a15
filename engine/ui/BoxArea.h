#pragma once
#include <vector>

#include "engine/object/Object.h"

namespace engine {

// An upright box around an object that can be found by a world point: the touch area of figures on the map,
// drag areas and pagers. It does not stop touches on widgets.
class BoxArea : public Component {
 public:
  Vec2 center;               // from the object's pivot
  std::optional<Vec2> size;  // by default the object's own rectangle
  FIELDS(center, size)

  bool contains(Vec2 world) const;
};

// The areas at a world point, front first: by the object's depth, then the later one in the tree.
std::vector<BoxArea*> areasAt(Vec2 world);
BoxArea* areaAt(Vec2 world);  // the front-most, or null

}  // namespace engine
