#pragma once

#include "tools/pictures/Picture.h"

// Helpers that combine the pictures of a figure's parts.

struct Box {
  int left = 0, top = 0, right = 0, bottom = 0;
  bool empty() const { return right <= left; }
};

Box seen(const Picture& picture);  // the bounds of the visible pixels
Picture cut(const Picture& picture, Box box);

// Draws a picture over another. With `inside` it only appears where the lower picture is visible, and does
// not change that picture's outline.
void lay(const Picture& over, Picture& under, int left, int top, bool inside = false);

// Scales the picture to a square of `size` pixels; it stands on the lower edge.
Picture fitted(const Picture& picture, int size);
