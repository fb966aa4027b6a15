#include "server/map/TilePainter.h"

#include <array>
#include <cmath>
#include <numbers>

using namespace Landscape;

namespace {

constexpr double cell = static_cast<double>(TilePainter::side) / crossings;
constexpr int margin = 2;  // cells around the tile whose streets, trees or houses may reach into it

constexpr std::uint32_t ground = 0xe9efd6, lawn = 0xc3e3a6, lawnEdge = 0xaed48f, water = 0xa5d8f3,
                        bank = 0xd6ead0, ripple = 0xbce4f8, pavement = 0xf1ead8, sand = 0xf0dfb4,
                        sandLine = 0xfdf6e0, treeShade = 0x8fc283, tree = 0x7fc48d, treeLight = 0x9ad6a0,
                        houseSide = 0xcdbfa6;
constexpr std::array<std::uint32_t, 6> roofs = {0xf7e8cf, 0xf4dccb, 0xe6e4ef, 0xdfe9ee, 0xf3e3dc, 0xf9eed8};

struct Look {
  double width, rim;
  std::uint32_t fill, edge;
};
constexpr Look lookOf(Street kind) {
  switch (kind) {
    case Street::avenue:
      return {44, 5, 0xffedb5, 0xe6c987};
    case Street::street:
      return {24, 4, 0xfffdf6, 0xdcd3b8};
    default:
      return {9, 0, 0xf6efdc, 0xf6efdc};
  }
}

}  // namespace

TilePainter::TilePainter(int column, int row)
    : firstColumn(static_cast<std::int64_t>(column) * crossings),
      firstRow(static_cast<std::int64_t>(row) * crossings),
      surface(cairo_image_surface_create(CAIRO_FORMAT_RGB24, side, side)),
      context(cairo_create(surface.get())) {}

const std::uint32_t* TilePainter::pixels() const {
  cairo_surface_flush(surface.get());
  return reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface.get()));
}

void TilePainter::paint() {
  colour(ground);
  cairo_paint(context.get());
  // From here on a place is given by its column and row.
  cairo_scale(context.get(), cell, cell);
  cairo_translate(context.get(), -static_cast<double>(firstColumn), -static_cast<double>(firstRow));
  cairo_set_line_cap(context.get(), CAIRO_LINE_CAP_ROUND);
  cairo_set_line_join(context.get(), CAIRO_LINE_JOIN_ROUND);

  paintRivers();
  for (std::int64_t row = firstRow - margin; row < firstRow + crossings + margin; ++row) {
    for (std::int64_t column = firstColumn - margin; column < firstColumn + crossings + margin; ++column) {
      paintCell(column, row);
    }
  }
  for (const Street kind : {Street::path, Street::street, Street::avenue}) paintStreets(kind);
}

void TilePainter::colour(std::uint32_t value) {
  cairo_set_source_rgb(context.get(), (value >> 16) / 255.0, (value >> 8 & 255) / 255.0,
                       (value & 255) / 255.0);
}

void TilePainter::paintRivers() {
  const double from = static_cast<double>(firstColumn - margin), to = from + crossings + 2 * margin;
  for (std::int64_t band = firstRow / riverBand - 1; band <= (firstRow + crossings) / riverBand + 1; ++band) {
    for (double column = from; column <= to; column += 0.25) {
      cairo_line_to(context.get(), column, riverRow(band, column));
    }
    const double width = riverWidth(band);
    const struct {
      double width;
      std::uint32_t colour;
    } layers[] = {{width + 0.16, bank}, {width, water}, {width * 0.35, ripple}, {width * 0.28, water}};
    for (const auto& layer : layers) {
      colour(layer.colour);
      cairo_set_line_width(context.get(), layer.width);
      cairo_stroke_preserve(context.get());
    }
    cairo_new_path(context.get());
  }
}

TilePainter::Point TilePainter::within(std::int64_t column, std::int64_t row, double across,
                                       double down) const {
  const Point a = crossing(column, row), b = crossing(column + 1, row), c = crossing(column, row + 1),
              d = crossing(column + 1, row + 1);
  const auto wide = [](Street kind) {
    return kind == Street::avenue ? 0.16 : kind == Street::street ? 0.105 : 0.06;
  };
  const double left = wide(streetSouth(column, row)), right = wide(streetSouth(column + 1, row));
  const double top = wide(streetEast(column, row)), bottom = wide(streetEast(column, row + 1));
  const double x = left + across * (1 - left - right), y = top + down * (1 - top - bottom);
  return {(a.x * (1 - x) + b.x * x) * (1 - y) + (c.x * (1 - x) + d.x * x) * y,
          (a.y * (1 - x) + b.y * x) * (1 - y) + (c.y * (1 - x) + d.y * x) * y};
}

void TilePainter::shape(std::int64_t column, std::int64_t row, double left, double top, double right,
                        double bottom) {
  for (const auto& [across, down] : {std::pair(left, top), {right, top}, {right, bottom}, {left, bottom}}) {
    const Point point = within(column, row, across, down);
    cairo_line_to(context.get(), point.x, point.y);
  }
  cairo_close_path(context.get());
}

void TilePainter::paintCell(std::int64_t column, std::int64_t row) {
  switch (nearRiver(within(column, row, 0.5, 0.5), 0.65) ? Use::houses : useOf(column, row)) {
    case Use::houses:
      return paintHouses(column, row);
    case Use::park:
      return paintPark(column, row);
    case Use::field:
      return paintField(column, row);
    case Use::square:
      return paintSquare(column, row);
  }
}

void TilePainter::paintHouses(std::int64_t column, std::int64_t row) {
  const int across = 2 + static_cast<int>(chance(column, row, 61) * 3),
            down = 2 + static_cast<int>(chance(column, row, 62) * 2);
  for (int i = 0; i < across * down; ++i) {
    const int x = i % across, y = i / across, salt = 100 + i * 4;
    const double left = (x + 0.07 + 0.1 * chance(column, row, salt)) / across;
    const double right = (x + 0.93 - 0.16 * chance(column, row, salt + 1)) / across;
    const double top = (y + 0.08 + 0.12 * chance(column, row, salt + 2)) / down;
    const double bottom = (y + 0.9 - 0.2 * chance(column, row, salt + 3)) / down;
    const Point middle = within(column, row, (left + right) / 2, (top + bottom) / 2);
    if (nearRiver(middle, 0.2)) continue;
    const double kind = chance(column, row, salt + 400);
    if (kind < 0.12) {
      paintTree(middle, 0.075);
      continue;
    }
    colour(houseSide);
    cairo_save(context.get());
    cairo_translate(context.get(), 0, 0.022);
    shape(column, row, left, top, right, bottom);
    cairo_restore(context.get());
    cairo_fill(context.get());
    colour(roofs[static_cast<std::size_t>(kind * 997) % roofs.size()]);
    shape(column, row, left, top, right, bottom);
    cairo_fill(context.get());
  }
}

void TilePainter::paintPark(std::int64_t column, std::int64_t row) {
  shape(column, row, 0.03, 0.03, 0.97, 0.97);
  colour(lawn);
  cairo_fill_preserve(context.get());
  colour(lawnEdge);
  cairo_set_line_width(context.get(), 0.03);
  cairo_stroke(context.get());
  if (chance(column, row, 71) < 0.4) {
    const Point pond = within(column, row, 0.35 + 0.3 * chance(column, row, 72), 0.5);
    cairo_save(context.get());
    cairo_translate(context.get(), pond.x, pond.y);
    cairo_scale(context.get(), 0.17, 0.11);
    cairo_arc(context.get(), 0, 0, 1, 0, 2 * std::numbers::pi);
    cairo_restore(context.get());
    colour(water);
    cairo_fill_preserve(context.get());
    colour(bank);
    cairo_stroke(context.get());
  }
  for (int i = 0; i < 11; ++i) {
    // Along the edge, so that the middle stays open.
    const double edge = chance(column, row, 200 + i), along = 0.1 + 0.8 * chance(column, row, 220 + i);
    const double near = 0.1 + 0.08 * chance(column, row, 240 + i), far = 1 - near;
    const Point at = edge < 0.25   ? within(column, row, near, along)
                     : edge < 0.5  ? within(column, row, far, along)
                     : edge < 0.75 ? within(column, row, along, near)
                                   : within(column, row, along, far);
    paintTree(at, 0.06 + 0.04 * chance(column, row, 260 + i));
  }
}

// A sports ground.
void TilePainter::paintField(std::int64_t column, std::int64_t row) {
  shape(column, row, 0.03, 0.03, 0.97, 0.97);
  colour(sand);
  cairo_fill(context.get());
  const Point middle = within(column, row, 0.5, 0.5);
  cairo_save(context.get());
  cairo_translate(context.get(), middle.x, middle.y);
  cairo_scale(context.get(), 0.3, 0.2);
  cairo_arc(context.get(), 0, 0, 1, 0, 2 * std::numbers::pi);
  cairo_restore(context.get());
  colour(lawn);
  cairo_fill_preserve(context.get());
  colour(sandLine);
  cairo_set_line_width(context.get(), 0.03);
  cairo_stroke(context.get());
}

void TilePainter::paintSquare(std::int64_t column, std::int64_t row) {
  shape(column, row, 0.03, 0.03, 0.97, 0.97);
  colour(pavement);
  cairo_fill(context.get());
  const Point middle = within(column, row, 0.5, 0.5);
  for (const auto& [size, value] : {std::pair(0.13, sandLine), {0.1, water}, {0.04, ripple}}) {
    cairo_arc(context.get(), middle.x, middle.y, size, 0, 2 * std::numbers::pi);
    colour(value);
    cairo_fill(context.get());
  }
  for (const double across : {0.15, 0.5, 0.85}) {
    for (const double down : {0.14, 0.86}) paintTree(within(column, row, across, down), 0.06);
  }
}

void TilePainter::paintTree(Point at, double size) {
  const struct {
    double x, y, size;
    std::uint32_t colour;
  } parts[] = {{0.12, 0.25, 1, treeShade}, {0, 0, 1, tree}, {-0.25, -0.3, 0.5, treeLight}};
  for (const auto& part : parts) {
    cairo_arc(context.get(), at.x + part.x * size, at.y + part.y * size, part.size * size, 0,
              2 * std::numbers::pi);
    colour(part.colour);
    cairo_fill(context.get());
  }
}

void TilePainter::paintStreets(Street kind) {
  for (std::int64_t row = firstRow - margin; row <= firstRow + crossings + margin; ++row) {
    for (std::int64_t column = firstColumn - margin; column <= firstColumn + crossings + margin; ++column) {
      const Point from = crossing(column, row);
      const auto add = [&](const Point& to) {
        cairo_move_to(context.get(), from.x, from.y);
        cairo_line_to(context.get(), to.x, to.y);
      };
      if (streetEast(column, row) == kind) add(crossing(column + 1, row));
      if (streetSouth(column, row) == kind) add(crossing(column, row + 1));
    }
  }
  const Look look = lookOf(kind);
  colour(look.edge);
  cairo_set_line_width(context.get(), (look.width + 2 * look.rim) / cell);
  cairo_stroke_preserve(context.get());
  colour(look.fill);
  cairo_set_line_width(context.get(), look.width / cell);
  cairo_stroke(context.get());
}
