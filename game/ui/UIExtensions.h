#pragma once
#include "engine/text/Text.h"

struct UIExtensions {
  // Shortens a name until it fits its rectangle.
  static void TextEllipsize(engine::Text& text) { text.ellipsize(); }
};
