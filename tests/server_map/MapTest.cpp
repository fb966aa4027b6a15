#include <gtest/gtest.h>

#include <cstdlib>

#include "server/map/TilePainter.h"

namespace {

constexpr int side = TilePainter::side;

// The difference between two pixels, from 0 to 3 · 255.
int distance(std::uint32_t one, std::uint32_t other) {
  int sum = 0;
  for (const int shift : {0, 8, 16}) {
    sum += std::abs(static_cast<int>(one >> shift & 255) - static_cast<int>(other >> shift & 255));
  }
  return sum;
}

}  // namespace

// Streets and rivers must continue on the next tile, also where the world closes.
TEST(Map, TilesMeetAtTheirEdges) {
  const struct {
    int column, row, eastern, southern;
  } cases[] = {{58210, 25801, 58211, 25802}, {65535, 30000, 0, 30001}, {100, 65535, 101, 0}};
  for (const auto& place : cases) {
    TilePainter tile(place.column, place.row), east(place.eastern, place.row),
        south(place.column, place.southern);
    for (TilePainter* each : {&tile, &east, &south}) each->paint();
    int breaksEast = 0, breaksSouth = 0;
    for (int i = 0; i < side; ++i) {
      if (distance(tile.pixels()[i * side + side - 1], east.pixels()[i * side]) > 60) ++breaksEast;
      if (distance(tile.pixels()[(side - 1) * side + i], south.pixels()[i]) > 60) ++breaksSouth;
    }
    // An outline along the edge may differ by a few pixels.
    EXPECT_LT(breaksEast, side / 20) << place.column << ',' << place.row;
    EXPECT_LT(breaksSouth, side / 20) << place.column << ',' << place.row;
  }
}
