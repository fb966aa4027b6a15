#pragma once

#include <cstdint>

// The country that the map shows, generated from coordinates alone. The same place always gives the same
// answer, so neighbouring tiles fit together. The country is a grid of street crossings, five for each side
// of a tile, each moved a little at random. A cell of the grid is a block between its streets.
namespace Landscape {

inline constexpr int crossings = 5;  // for each side of a tile

struct Point {
  double x, y;  // in cells; x grows to the east, y to the south
};

// A random-looking number in [0, 1) that is always the same for a place. `salt` separates the questions asked
// about one place.
double chance(std::int64_t column, std::int64_t row, int salt);

// The actual position of the crossing with this column and row.
Point crossing(std::int64_t column, std::int64_t row);

enum class Street { none, path, street, avenue };
// The street from a crossing to the next one, to the east or to the south. Only some streets cross a river.
Street streetEast(std::int64_t column, std::int64_t row);
Street streetSouth(std::int64_t column, std::int64_t row);

enum class Use { houses, park, field, square };
Use useOf(std::int64_t column, std::int64_t row);

// Rivers run from west to east, one in every band of 20 rows. Every fourth one is an arm of the sea.
inline constexpr int riverBand = 20;
double riverRow(std::int64_t band, double column);  // row of the river's middle, in cells
double riverWidth(std::int64_t band, double column);
bool isSea(std::int64_t band);
bool nearRiver(Point point, double margin);

}  // namespace Landscape
