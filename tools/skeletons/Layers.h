#pragma once

#include "tools/pictures/Picture.h"

// What the parts of a figure are put together with.

struct Box {
  int left = 0, top = 0, right = 0, bottom = 0;
  [[nodiscard]] bool empty() const { return right <= left; }
};

Box seen(const Picture& picture);  // where there is something to see
Picture cut(const Picture& picture, Box box);

// Lays a picture over another. `inside`: only where that one has something, without changing its shape.
void lay(const Picture& over, Picture& under, int left, int top, bool inside = false);

// The picture in a square of `size` pixels, standing on its lower edge.
Picture fitted(const Picture& picture, int size);
