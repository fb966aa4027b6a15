#pragma once

#include <cairo.h>

#include <cstdint>
#include <memory>

#include "server/map/Landscape.h"

// Draws one tile of the map.
class TilePainter {
 public:
  static constexpr int side = 1030;  // pixels

  TilePainter(int column, int row);

  void paint();

  // Pixels of 32 bits, 0x00RRGGBB, row by row without gaps.
  const std::uint32_t* pixels() const;

 private:
  struct Free {
    void operator()(cairo_t* what) const { cairo_destroy(what); }
    void operator()(cairo_surface_t* what) const { cairo_surface_destroy(what); }
  };
  using Point = Landscape::Point;

  void paintRivers();
  void paintCell(std::int64_t column, std::int64_t row);
  void paintHouses(std::int64_t column, std::int64_t row);
  void paintPark(std::int64_t column, std::int64_t row);
  void paintField(std::int64_t column, std::int64_t row);
  void paintSquare(std::int64_t column, std::int64_t row);
  void paintStreets(Landscape::Street kind);
  void paintTree(Point at, double size);

  // A place inside a block, 0 to 1 each way, that keeps off the streets around it.
  Point within(std::int64_t column, std::int64_t row, double across, double down) const;
  void shape(std::int64_t column, std::int64_t row, double left, double top, double right, double bottom);
  void colour(std::uint32_t value);

  const std::int64_t firstColumn, firstRow;  // the crossing at the tile's corner
  std::unique_ptr<cairo_surface_t, Free> surface;
  std::unique_ptr<cairo_t, Free> context;
};
