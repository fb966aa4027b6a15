/*
 * Draws shapes and small map pictures, seen from above, into an image in memory through cairo.
 * Calls chain: shape methods add to the context's one current path, and fill() or stroke() paints
 * it and then clears it, unless keep() came just before. That path and the flag kept_ are the
 * state all the drawing shares, so a shape left unpainted would join the next one. The things at
 * the end, from house to pool, are such chains and leave no path behind.
 */
#include "server/map/Brush.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

constexpr double pi = std::numbers::pi;

}  // namespace

Brush::Brush(int side)
    : surface_(cairo_image_surface_create(CAIRO_FORMAT_RGB24, side, side)),
      context_(cairo_create(surface_.get())) {
  cairo_set_line_join(context_.get(), CAIRO_LINE_JOIN_ROUND);
}

// The flush makes cairo finish pending drawing before the memory is read. The pixels belong to the
// surface, so the pointer must not outlive the Brush.
const std::uint32_t* Brush::pixels() const {
  cairo_surface_flush(surface_.get());
  return reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface_.get()));
}

Brush::Place::Place(Brush& brush, Point origin, double turn, double scale) : context_(brush.context_.get()) {
  cairo_save(context_);
  // Cairo applies the latest change first: a point is scaled, then turned, then moved to the
  // origin.
  cairo_translate(context_, origin.x, origin.y);
  cairo_rotate(context_, turn);
  cairo_scale(context_, scale, scale);
}

Brush::Colour Brush::mix(Colour from, Colour to, double share) {
  Colour mixed = 0;
  // Blends each channel by itself and drops the fraction: halfway from 0 to 255 is 127.5, stored
  // as 127. The share must lie within 0 and 1, or a channel would spill into its neighbours.
  for (const int shift : {0, 8, 16})
    mixed |= static_cast<Colour>((from >> shift & 255) * (1 - share) + (to >> shift & 255) * share) << shift;
  return mixed;
}

// --- shapes

Brush& Brush::moveTo(Point point) { return cairo_move_to(context_.get(), point.x, point.y), *this; }
Brush& Brush::lineTo(Point point) { return cairo_line_to(context_.get(), point.x, point.y), *this; }

Brush& Brush::polygon(std::initializer_list<Point> corners) {
  cairo_new_sub_path(context_.get());
  // After a new sub-path there is no current point, so the first lineTo only sets the start.
  for (const Point& corner : corners) lineTo(corner);
  cairo_close_path(context_.get());
  return *this;
}

Brush& Brush::box(Point middle, double width, double height, double radius) {
  const double x = width / 2 - radius, y = height / 2 - radius;
  cairo_new_sub_path(context_.get());
  double from = 0;
  // These are the centres of the corner arcs; cairo joins one arc to the next with a straight
  // side. A box of 20 by 10 with radius 3 has them 7 and 2 from its middle.
  for (const Point corner : {Point{x, y}, {-x, y}, {-x, -y}, {x, -y}}) {
    cairo_arc(context_.get(), middle.x + corner.x, middle.y + corner.y, radius, from, from + pi / 2);
    from += pi / 2;
  }
  cairo_close_path(context_.get());
  return *this;
}

Brush& Brush::oval(Point middle, double width, double height) {
  // Only the path is built under this scale, so a later stroke has the same width all round.
  // Neither side may be 0, because cairo refuses such a scale and then stops drawing.
  const Place place(*this, middle);
  cairo_scale(context_.get(), width / 2, height / 2);
  cairo_new_sub_path(context_.get());
  cairo_arc(context_.get(), 0, 0, 1, 0, 2 * pi);
  return *this;
}

// --- paint

void Brush::use(Colour colour, double alpha) {
  cairo_set_source_rgba(context_.get(), (colour >> 16) / 255.0, (colour >> 8 & 255) / 255.0,
                        (colour & 255) / 255.0, alpha);
}

Brush& Brush::keep() { return kept_ = true, *this; }

Brush& Brush::done() {
  // Reading the flag also resets it, so keep() holds for one paint only.
  if (!std::exchange(kept_, false)) cairo_new_path(context_.get());
  return *this;
}

Brush& Brush::fill(Colour colour, double alpha) {
  use(colour, alpha);
  cairo_fill_preserve(context_.get());
  return done();
}

Brush& Brush::stroke(Colour colour, double width, double dash, double gap) {
  const double pattern[] = {dash, gap};
  use(colour, 1);
  cairo_set_line_width(context_.get(), width);
  // Round ends would reach into the gaps between dashes.
  cairo_set_line_cap(context_.get(), dash > 0 ? CAIRO_LINE_CAP_BUTT : CAIRO_LINE_CAP_ROUND);
  cairo_set_dash(context_.get(), pattern, dash > 0 ? 2 : 0, 0);
  cairo_stroke_preserve(context_.get());
  return done();
}

// Paints the shape's shadow; the shape itself stays current.
Brush& Brush::shadow(double height) {
  cairo_t* const to = context_.get();
  const std::unique_ptr<cairo_path_t, decltype(&cairo_path_destroy)> shape(cairo_copy_path(to),
                                                                           cairo_path_destroy);
  cairo_new_path(to);
  {
    Point way{height * 0.6, height};
    // Turns the offset back into the current axes, so that shadows fall the same way on the
    // picture even for a turned house. With height 5 it is (3, 5), which becomes (-5, 3) under a
    // turn of -pi/2.
    cairo_device_to_user_distance(to, &way.x, &way.y);
    const Place aside(*this, way);
    cairo_append_path(to, shape.get());
  }
  // This fill uses up a pending keep(), so keep() has to follow shadow(), not precede it.
  fill(night, 0.17);
  cairo_append_path(to, shape.get());
  return *this;
}

// --- things

void Brush::house(Point middle, double width, double height, Colour roof) {
  // The ridge runs along the longer side.
  const Place place(*this, middle, width < height ? -pi / 2 : 0);
  const double x = std::max(width, height) / 2, y = std::min(width, height) / 2;
  // The fill covers the inner half of the outline, leaving 1.25 visible.
  box({0, 0}, 2 * x, 2 * y, 3).shadow(5).keep().stroke(darker(roof, 0.3), 2.5).fill(darker(roof, 0.07));
  box({0, -y / 2}, 2 * x, y, 3).fill(lighter(roof, 0.25));
  for (const double side : {-1, 1}) {
    for (double along = 3.5; along < x - 2; along += 7)
      line({along, side * 2}, {along, side * (y - 1.5)}).line({-along, side * 2}, {-along, side * (y - 1.5)});
    stroke(side < 0 ? lighter(roof, 0.05) : darker(roof, 0.17), 1.2);
  }
  line({-x, 0}, {x, 0}).stroke(darker(roof, 0.25), 3);
  box({x * 0.55, -y * 0.5}, 7, 7, 1)
      .shadow(3)
      .fill(white)
      .box({x * 0.55, -y * 0.5}, 3, 3)
      .fill(darker(roof, 0.5));
}

void Brush::block(Point middle, double width, double height, Colour roof) {
  box(middle, width, height, 3).shadow(8).keep().stroke(darker(roof, 0.25), 2.5).fill(lighter(roof, 0.5));
  box(middle, width - 7, height - 7, 2).fill(roof);
  box({middle.x - width / 6, middle.y - height / 7}, 9, 8, 1.5).shadow(2).fill(white);
}

void Brush::tree(Point middle, double radius, Colour colour) {
  const auto crown = [&](double x, double y, double size) -> Brush& {
    // Six discs in a ring form one path, so overlaps aren't painted twice. Each reaches past the
    // ring's centre (0.55 against 0.5), which leaves no hole. Adding the radius to the angle turns
    // trees of different sizes differently.
    for (int i = 0; i < 6; ++i)
      disc({middle.x + (x + 0.5 * size * std::cos(i * pi / 3 + radius)) * radius,
            middle.y + (y + 0.5 * size * std::sin(i * pi / 3 + radius)) * radius},
           0.55 * size * radius);
    return *this;
  };
  disc({middle.x + radius * 0.25, middle.y + radius * 0.4}, radius).fill(night, 0.16);
  crown(0, 0, 1).fill(darker(colour, 0.1));
  crown(-0.1, -0.12, 0.8).fill(lighter(colour, 0.08));
  disc({middle.x - radius * 0.28, middle.y - radius * 0.32}, radius * 0.33).fill(lighter(colour, 0.32));
}

void Brush::parasol(Point middle, double radius, Colour colour) {
  disc(middle, radius * 0.95).shadow(4).fill(white);
  const auto rim = [&](int i) {
    return Point{middle.x + radius * std::cos(i * pi / 4), middle.y + radius * std::sin(i * pi / 4)};
  };
  // Every second wedge joins the path; the white disc shows through between them.
  for (int i = 0; i < 8; i += 2) polygon({middle, rim(i), rim(i + 1)});
  fill(colour);
}

void Brush::pool(Point middle, double width, double height) {
  oval(middle, width, height).keep().stroke(white, 6).fill(shallows);
  // Being 9 smaller and moved by 1, the deep water leaves 5.5 of shallows at the left and top, but
  // 3.5 at the right and bottom.
  oval({middle.x + 1, middle.y + 1}, width - 9, height - 9).fill(water);
}
