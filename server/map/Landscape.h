#pragma once

#include <cstdint>

// The country that the map shows, made up from nothing but the coordinates: whoever asks about a place always
// gets the same answer, so neighbouring tiles meet. It lies on a grid of crossings, five a tile and side,
// whose points are moved about a little; a cell of the grid is a block between its streets.
namespace Landscape {

inline constexpr int crossings = 5;  // a tile

struct Point {
  double x, y;  // in cells, growing east and south
};

// A number in [0, 1) that belongs to a place; `salt` tells apart the questions asked there.
double chance(std::int64_t column, std::int64_t row, int salt);

// Where the crossing of this column and row really stands.
Point crossing(std::int64_t column, std::int64_t row);

enum class Street { none, path, street, avenue };
// What runs from a crossing to the next one, to the east or to the south. Only some streets cross a river.
Street streetEast(std::int64_t column, std::int64_t row);
Street streetSouth(std::int64_t column, std::int64_t row);

enum class Use { houses, park, field, square };
Use useOf(std::int64_t column, std::int64_t row);

// Rivers run from west to east, one in every band of rows. Some are arms of the sea.
inline constexpr int riverBand = 20;
double riverRow(std::int64_t band, double column);  // its middle, in cells
double riverWidth(std::int64_t band, double column);
bool isSea(std::int64_t band);
bool nearRiver(Point point, double margin);

}  // namespace Landscape
