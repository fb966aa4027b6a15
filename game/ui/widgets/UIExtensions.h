#pragma once
#include "engine/text/Text.h"

struct UIExtensions {
  // Shortens a name until it fits its rectangle.
  static void TextEllipsize(engine::Text& text) { text.ellipsize(); }
  // `val` is 0xRRGGBB.
  static engine::Color ToRGB(std::uint32_t val) { return engine::Color::rgba(val << 8 | 0xff); }
};
