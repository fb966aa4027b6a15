/*
 * Does the arithmetic behind colours and placements and converts points and colours to and from
 * text. The parsers write their result only on success, so a caller's value survives bad input.
 * Placements are 2x3 matrices: (a, b) is where the x axis goes, (c, d) where the y axis goes, and
 * (tx, ty) the shift.
 */
#include "engine/draw/Geometry.h"

#include <array>
#include <cstdio>
#include <cstdlib>
#include <numbers>

namespace engine {

Color Color::rgba(std::uint32_t value) {
  return {static_cast<float>(value >> 24) / 255, static_cast<float>(value >> 16 & 255) / 255,
          static_cast<float>(value >> 8 & 255) / 255, static_cast<float>(value & 255) / 255};
}

bool Color::parse(std::string_view text, Color& out) {
  static constexpr std::pair<std::string_view, std::uint32_t> names[] = {
      {"white", 0xffffffff},  {"black", 0x000000ff},  {"red", 0xff0000ff},  {"green", 0x008000ff},
      {"blue", 0x0000ffff},   {"yellow", 0xffff00ff}, {"cyan", 0x00ffffff}, {"magenta", 0xff00ffff},
      {"orange", 0xffa500ff}, {"grey", 0x808080ff},   {"gray", 0x808080ff}, {"clear", 0x00000000},
  };
  for (const auto& [name, value] : names)
    if (text == name) return out = rgba(value), true;
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
  std::uint32_t value = 0;
  for (const char digit : text.substr(1)) {
    const char* digits = "0123456789abcdef";
    // Setting bit 0x20 makes capitals small. It is done only from 'A' upwards, because the control
    // character 0x10 would otherwise turn into '0'.
    const char* at =
        std::char_traits<char>::find(digits, 16, static_cast<char>(digit | (digit >= 'A' ? 0x20 : 0)));
    if (!at) return false;
    value = value << 4 | static_cast<std::uint32_t>(at - digits);
  }
  // Six digits get full alpha appended: "#ffa500" becomes 0xffa500ff.
  out = rgba(text.size() == 7 ? value << 8 | 255 : value);
  return true;
}

// Turns counterclockwise, with scale applied before rotation: at 90 degrees and scale (2, 1), the
// point (1, 0) lands at (0, 2) from the position.
Affine Affine::place(Vec2 position, float degrees, Vec2 scale) {
  if (degrees == 0) return {scale.x, 0, 0, scale.y, position.x, position.y};
  const float turn = degrees * std::numbers::pi_v<float> / 180, cosine = std::cos(turn),
              sine = std::sin(turn);
  return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
}

// The order matters. With an outer scale of 2 and shift of 10 and an inner shift of 3, tx is 2 * 3
// + 10 = 16; swapped, it would be 13.
Affine operator*(const Affine& o, const Affine& i) {
  return {o.a * i.a + o.c * i.b, o.b * i.a + o.d * i.b,          o.a * i.c + o.c * i.d,
          o.b * i.c + o.d * i.d, o.a * i.tx + o.c * i.ty + o.tx, o.b * i.tx + o.d * i.ty + o.ty};
}

Affine Affine::inverse() const {
  const float size = a * d - b * c;
  if (size == 0) return {0, 0, 0, 0, 1e9f, 1e9f};
  Affine back{d / size, -b / size, -c / size, a / size, 0, 0};
  // The shift is undone in the already inverted axes. For scale 2 and tx 10, back.a is 0.5 and
  // back.tx is -5, so 14 goes back to 2.
  back.tx = -(back.a * tx + back.c * ty);
  back.ty = -(back.b * tx + back.d * ty);
  return back;
}

// Looks at all four corners, since rotation or a negative scale can make any of them the lowest or
// highest. The size therefore never comes out negative.
Rect Affine::bounds(Rect rect) const {
  const std::array corners = {(*this)({rect.x, rect.y}), (*this)({rect.right(), rect.y}),
                              (*this)({rect.x, rect.top()}), (*this)({rect.right(), rect.top()})};
  Vec2 low = corners[0], high = corners[0];
  for (const Vec2 p : corners) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool TextForm<Vec2>::parse(Vec2& value, std::string_view text) {
  // strtof needs a terminating zero, which a string_view does not promise.
  const std::string copy(text);
  char* end = nullptr;
  Vec2 read;
  // Sets both, so that a single number counts for x and y; a second number then replaces y. "12 "
  // fails, because a space must be followed by a number.
  read.x = read.y = std::strtof(copy.c_str(), &end);
  if (end == copy.c_str()) return false;
  if (*end == ' ') {
    const char* second = end + 1;
    read.y = std::strtof(second, &end);
    if (end == second) return false;
  }
  if (*end != 0) return false;
  value = read;
  return true;
}

std::string TextForm<Vec2>::print(const Vec2& value) {
  char text[64];
  std::snprintf(text, sizeof text, "%g %g", static_cast<double>(value.x), static_cast<double>(value.y));
  return text;
}

std::string TextForm<Color>::print(const Color& value) {
  const auto byte = [](float channel) {
    // Clamping keeps each channel to two digits, which the buffer relies on. Rounding turns 0.5
    // into 128, printed as 80.
    return static_cast<unsigned>(std::lround(std::clamp(channel, 0.f, 1.f) * 255));
  };
  char text[10];
  std::snprintf(text, sizeof text, "#%02x%02x%02x%02x", byte(value.r), byte(value.g), byte(value.b),
                byte(value.a));
  return text;
}

}  // namespace engine
