/*
 * Decides which cells have a portal, derives its properties from the cell alone, and finds portals
 * by id or by distance. An id encodes column and row, so findPortal() can rebuild a portal without
 * storage, through the same portalIn() that the search uses. The search turns degrees into cells
 * and tries a square of cells around the place, which portalsAround() widens until it has enough.
 */
#include "server/map/Portals.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "server/map/Landscape.h"

namespace Landscape {

namespace {

constexpr std::int64_t side = 65536LL * crossings;  // cells around the world
// Smaller ids belong to the portals that a table names.
constexpr std::int64_t firstId = 1000000000;
constexpr std::int64_t citySide = 40, quarterSide = 8;  // in cells
constexpr double degree = std::numbers::pi / 180, equator = 40075016.7, edge = 85.05;
// paintLandmark() picks its painters by these numbers, so both orders must agree.
constexpr int station = 1, park = 2, shrine = 3, learning = 4, shop = 5, food = 6, art = 7, water = 8,
              tower = 9;

// One of every four cells is certain to have a portal, so that nobody has to walk far.
bool isCertain(std::int64_t column, std::int64_t row) {
  // Each square of two by two cells draws a number from 0 to 3, and the cell with that number
  // wins: 0.6 gives 2, the cell in the odd column and even row.
  return static_cast<int>(chance(column / 2, row / 2, 80) * 4) == column % 2 * 2 + row % 2;
}

// The theme of the cell's portal; 0 for a cell without a portal.
int themeOf(std::int64_t column, std::int64_t row, Point place) {
  // A luck of 0 passes every threshold below.
  const double luck = isCertain(column, row) ? 0 : chance(column, row, 81), kind = chance(column, row, 82);
  if (nearRiver(place, 0.4)) return luck < 0.1 ? water : 0;
  switch (useOf(column, row)) {
    case Use::park:
      return luck < 0.5 ? park : 0;
    case Use::field:
      return learning;
    case Use::square:
      return kind < 0.5 ? station : art;
    default:
      break;
  }
  // Shrine, shop and food stand here twice, so they come up twice as often as tower and station.
  constexpr int others[] = {shrine, shop, food, tower, shrine, shop, food, station};
  return luck < 0.14 ? others[static_cast<std::size_t>(kind * std::size(others))] : 0;
}

std::optional<Portal> portalIn(std::int64_t column, std::int64_t row) {
  const Point from = crossing(column, row), to = crossing(column + 1, row + 1);
  // At most 0.4 cells from the middle of the cell in each direction, so the portal lies inside the
  // cell that its id names.
  const Point place = {(from.x + to.x) / 2, (from.y + to.y) / 2};
  const int theme = themeOf(column, row, place);
  if (theme == 0) return std::nullopt;
  // Dividing by the area first gives all its cells the same number: with 40, columns 40 to 79 all
  // become 1.
  const auto number = [&](int salt, int below, std::int64_t area = 1) {
    return static_cast<int>(chance(column / area, row / area, salt) * below);
  };
  // Cubing makes low levels common: a chance below 0.5 gives level 1. A quarter has four blocks of
  // 16 lots; column 13, row 6 is block 4, lot 10.
  return Portal{.id = firstId + column * side + row,
                .latitude = std::atan(std::sinh(std::numbers::pi * (1 - 2 * place.y / side))) / degree,
                .longitude = std::remainder(place.x / side * 360 - 180, 360),
                .theme = theme,
                .level = 1 + static_cast<int>(std::pow(chance(column, row, 83), 3) * 8),
                .element = 1 + number(84, 5),
                .beginning = number(85, 10000),
                .ending = number(86, 10000),
                .city = number(87, 10000, citySide),
                .quarter = number(88, 10000, quarterSide),
                .block = 1 + static_cast<int>(column % quarterSide / 4 + row % quarterSide / 4 * 2),
                .lot = 1 + static_cast<int>(column % 4 + row % 4 * 4)};
}

// The size of a cell, which shrinks towards the poles.
double metresOfCell(double latitude) { return equator * std::cos(latitude * degree) / side; }

std::vector<Portal> allWithin(double latitude, double longitude, double metres) {
  const double across = (std::remainder(longitude, 360) + 180) / 360 * side;
  const double down = (1 - std::asinh(std::tan(latitude * degree)) / std::numbers::pi) / 2 * side;
  const double reach = metres / metresOfCell(latitude) + 1;
  const auto cell = [](double place) { return static_cast<std::int64_t>(std::floor(place)); };
  std::vector<std::pair<double, Portal>> found;
  for (auto row = std::max<std::int64_t>(cell(down - reach), 0);
       row <= std::min(cell(down + reach), side - 1); ++row) {
    for (auto column = cell(across - reach); column <= cell(across + reach); ++column) {
      // Columns continue around the world, whereas rows end at the top and bottom of the map.
      const auto portal = portalIn((column + side) % side, row);
      if (!portal) continue;
      const double way = metresBetween(latitude, longitude, *portal);
      if (way <= metres) found.emplace_back(way, *portal);
    }
  }
  std::ranges::sort(found, {}, &std::pair<double, Portal>::first);
  std::vector<Portal> portals;
  for (const auto& [way, portal] : found) portals.push_back(portal);
  return portals;
}

}  // namespace

std::optional<Portal> findPortal(std::int64_t id) {
  // Refuses the ids of named portals and those beyond the last cell.
  if (id < firstId || id - firstId >= side * side) return std::nullopt;
  return portalIn((id - firstId) / side, (id - firstId) % side);
}

double metresBetween(double latitude, double longitude, const Portal& portal) {
  const double north = (portal.latitude - latitude) * degree;
  // The remainder takes the short way across the 180th meridian: from 179.9 to -179.9 is 0.2
  // degrees.
  const double east =
      std::remainder(portal.longitude - longitude, 360) * degree * std::cos(latitude * degree);
  return std::hypot(north, east) * equator / (2 * std::numbers::pi);
}

// Widens the search only until enough portals are found: near the poles, where cells are small, a kilometre
// may hold tens of thousands.
std::vector<Portal> portalsAround(double latitude, double longitude, double metres, std::size_t most) {
  if (std::abs(latitude) > edge) return {};
  // Without a limit, most is SIZE_MAX, so the first reach exceeds every distance on earth and one
  // pass is enough.
  for (double reach = metresOfCell(latitude) * std::sqrt(static_cast<double>(most) + 4);; reach *= 2) {
    std::vector<Portal> portals = allWithin(latitude, longitude, std::min(reach, metres));
    if (portals.size() > most) portals.resize(most);
    // A full list is final, because a wider search could add only portals farther away.
    if (portals.size() == most || reach >= metres) return portals;
  }
}

Portal nearestPortal(double latitude, double longitude) {
  // Clamped, because portalsAround() returns nothing beyond the edge.
  return portalsAround(std::clamp(latitude, -edge, edge), longitude, equator, 1).at(0);
}

}  // namespace Landscape
