#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/fields/Fields.h"

// Points, rectangles, colours and placements. One unit everywhere: the design unit, y up.
namespace engine {

struct Vec2 {
  float x = 0, y = 0;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
  friend Vec2 operator/(Vec2 a, float s) { return {a.x / s, a.y / s}; }
  Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  friend bool operator==(Vec2, Vec2) = default;
  float length() const { return std::hypot(x, y); }
};

// Given by its lower left corner and size.
struct Rect {
  float x = 0, y = 0, w = 0, h = 0;
  friend bool operator==(Rect, Rect) = default;
  float right() const { return x + w; }
  float top() const { return y + h; }
  Vec2 center() const { return {x + w / 2, y + h / 2}; }
  bool contains(Vec2 p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < top(); }
  // Where the rectangles don't overlap, the result is empty (w or h is 0).
  Rect intersect(Rect other) const {
    const float left = std::max(x, other.x), low = std::max(y, other.y);
    return {left, low, std::max(0.f, std::min(right(), other.right()) - left),
            std::max(0.f, std::min(top(), other.top()) - low)};
  }
};

// Straight (not premultiplied) colour, channels 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  friend bool operator==(Color, Color) = default;
  friend Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
  Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
  static Color rgba(std::uint32_t value);  // 0xRRGGBBAA
  // "#rrggbb", "#rrggbbaa", or a name that rich text knows (white, black, red, orange, …).
  static bool parse(std::string_view text, Color& out);
};

// A placement in the plane: rotated, scaled, moved.
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  static Affine place(Vec2 position, float degrees, Vec2 scale);
  Vec2 operator()(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  friend Affine operator*(const Affine& outer, const Affine& inner);  // first inner, then outer
  // A placement with scale 0 gives one that sends every point far away, so nothing is hit.
  Affine inverse() const;
  // The upright rectangle around the transformed one.
  Rect bounds(Rect rect) const;
  bool upright() const { return b == 0 && c == 0; }
};

template <>
struct TextForm<Vec2> {
  static bool parse(Vec2& value, std::string_view text);  // "12 -4", or "2" for both x and y
  static std::string print(const Vec2& value);
};

// A colour by its name in the palette (Text/palette). Throws when the palette has no such colour.
Color paletteColor(std::string_view name);

template <>
struct TextForm<Color> {
  static bool parse(Color& value, std::string_view text);  // "#ffc42e", "gold", "gold 0.5" (half transparent)
  static std::string print(const Color& value);
};

}  // namespace engine
