#pragma once

#include <cairo.h>

#include <cstdint>
#include <initializer_list>
#include <memory>

#include "server/map/Landscape.h"

// Paints the things on the map, all seen straight from above, because players may turn the map. Colours are
// 0xRRGGBB; the light comes from the north-west.
class Brush {
 public:
  using Point = Landscape::Point;
  using Colour = std::uint32_t;

  explicit Brush(int side);
  const std::uint32_t* pixels() const;  // 0x00RRGGBB, row by row without gaps

  // While a Place exists, the brush paints around another origin, with axes that are rotated (in radians) and
  // scaled.
  class Place {
   public:
    Place(Brush& brush, Point origin, double turn = 0, double scale = 1);
    ~Place() { cairo_restore(context_); }
    Place(const Place&) = delete;
    Place& operator=(const Place&) = delete;

   private:
    cairo_t* context_;
  };

  // Shapes, which are then filled or stroked. Boxes and ovals are given by their middle.
  Brush& moveTo(Point point);
  Brush& lineTo(Point point);
  Brush& line(Point from, Point to) { return moveTo(from).lineTo(to); }
  Brush& polygon(std::initializer_list<Point> corners);
  Brush& box(Point middle, double width, double height, double radius = 0);
  Brush& oval(Point middle, double width, double height);
  Brush& disc(Point middle, double radius) { return oval(middle, 2 * radius, 2 * radius); }

  // These paint the current shape and then clear it, unless keep() was called before.
  Brush& keep();
  Brush& fill(Colour colour, double alpha = 1);
  Brush& stroke(Colour colour, double width, double dash = 0, double gap = 0);
  Brush& shadow(double height);

  void house(Point middle, double width, double height, Colour roof);  // with a tiled, pitched roof
  void block(Point middle, double width, double height, Colour roof);  // with a flat roof
  void tree(Point middle, double radius, Colour leaves);
  void parasol(Point middle, double radius, Colour colour);
  void pool(Point middle, double width, double height);

  static Colour mix(Colour from, Colour to, double share);
  static Colour lighter(Colour colour, double share) { return mix(colour, 0xffffff, share); }
  static Colour darker(Colour colour, double share) { return mix(colour, night, share); }

  static constexpr Colour night = 0x2a3468, white = 0xfffdf6, sand = 0xf5e2b0, stone = 0xe9e2d4,
                          wood = 0xc9955c, lawn = 0x9fd983, leaves = 0x56b673, blossom = 0xf9b3cb,
                          water = 0x72c6f2, shallows = 0xa9e2f7, coral = 0xf2705f, gold = 0xffcf52,
                          blue = 0x6fa3e6;

 private:
  struct Free {
    void operator()(cairo_t* what) const { cairo_destroy(what); }
    void operator()(cairo_surface_t* what) const { cairo_surface_destroy(what); }
  };
  void use(Colour colour, double alpha);
  Brush& done();

  std::unique_ptr<cairo_surface_t, Free> surface_;
  std::unique_ptr<cairo_t, Free> context_;
  bool kept_ = false;
};
