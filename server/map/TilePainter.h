#pragma once

#include <cstdint>
#include <vector>

#include "server/map/Brush.h"
#include "server/map/Landscape.h"

// Draws one tile of the map.
class TilePainter {
 public:
  static constexpr int side = 1030;  // pixels

  TilePainter(int column, int row);

  void paint();

  // Pixels of 32 bits, 0x00RRGGBB, row by row without gaps.
  const std::uint32_t* pixels() const { return brush_.pixels(); }

 private:
  using Point = Landscape::Point;
  struct Cell {
    std::int64_t column, row;
    double chance(int salt) const { return Landscape::chance(column, row, salt); }
  };
  struct Landmark {
    Point at;  // in cells
    int theme;
    double scale = 1;
  };

  void findLandmarks();
  static void fitIntoBlock(Landmark& landmark);
  bool isFree(Point at, double room) const;  // no water or landmark within `room` cells
  void paintWaters();
  void paintWaves(Cell cell);
  void paintStreets(Landscape::Street kind);
  void paintCell(Cell cell);
  void paintLot(Cell cell, Brush::Colour colour);
  void paintHouses(Cell cell);
  void paintPark(Cell cell);
  void paintTree(Point at, double radius, double kind);

  // Converts a position inside a block (0 to 1 in each direction) to cells. The position keeps off the
  // surrounding streets.
  static Point within(Cell cell, double across, double down);
  Point pixel(Point inCells) const;

  const std::int64_t firstColumn_, firstRow_;  // the crossing at the tile's north-western corner
  // All cells whose streets, trees or houses may reach into the tile.
  std::vector<Cell> cells_;
  std::vector<Landmark> landmarks_;
  Brush brush_{side};
};
