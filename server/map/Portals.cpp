#include "server/map/Portals.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "server/map/Landscape.h"

namespace Landscape {

namespace {

constexpr std::int64_t side = 65536LL * crossings;  // cells around the world
constexpr std::int64_t firstId = 1000000000;        // smaller ids belong to portals that a table names
constexpr double degree = std::numbers::pi / 180, equator = 40075016.7;
constexpr int station = 1, park = 2, shrine = 3, school = 4, shop = 5, food = 6, art = 7, water = 8,
              tower = 9;

// 0 for a cell without a portal.
int themeOf(std::int64_t column, std::int64_t row, Point place) {
  const double luck = chance(column, row, 81);
  if (nearRiver(place, 0.4)) return luck < 0.2 ? water : 0;
  switch (useOf(column, row)) {
    case Use::park:
      return luck < 0.5 ? park : 0;
    case Use::field:
      return school;
    case Use::square:
      return luck < 0.5 ? station : art;
    case Use::houses:
      break;
  }
  constexpr int others[] = {shrine, shop, food, tower};
  return luck < 0.06 ? others[static_cast<std::size_t>(chance(column, row, 82) * 4)] : 0;
}

std::optional<Portal> portalIn(std::int64_t column, std::int64_t row) {
  const Point from = crossing(column, row), to = crossing(column + 1, row + 1);
  const Point place = {(from.x + to.x) / 2, (from.y + to.y) / 2};
  const int theme = themeOf(column, row, place);
  if (theme == 0) return std::nullopt;
  const auto number = [&](int salt, int below) {
    return static_cast<int>(chance(column, row, salt) * below);
  };
  return Portal{.id = firstId + column * side + row,
                .latitude = std::atan(std::sinh(std::numbers::pi * (1 - 2 * place.y / side))) / degree,
                .longitude = place.x / side * 360 - 180,
                .theme = theme,
                .level = 1 + static_cast<int>(std::pow(chance(column, row, 83), 3) * 8),
                .element = 1 + number(84, 5),
                .beginning = number(85, 10000),
                .ending = number(86, 10000)};
}

}  // namespace

std::optional<Portal> findPortal(std::int64_t id) {
  const std::int64_t place = id - firstId;
  if (place < 0 || place >= side * side) return std::nullopt;
  return portalIn(place / side, place % side);
}

double metresBetween(double latitude, double longitude, const Portal& portal) {
  const double north = (portal.latitude - latitude) * degree;
  const double east = (portal.longitude - longitude) * degree * std::cos(latitude * degree);
  return std::hypot(north, east) * equator / (2 * std::numbers::pi);
}

std::vector<Portal> portalsAround(double latitude, double longitude, double metres) {
  const double across = (longitude + 180) / 360 * side;
  const double down = (1 - std::asinh(std::tan(latitude * degree)) / std::numbers::pi) / 2 * side;
  const double reach = metres / (equator * std::cos(latitude * degree) / side) + 1;
  std::vector<Portal> portals;
  for (auto row = static_cast<std::int64_t>(down - reach); row <= static_cast<std::int64_t>(down + reach);
       ++row) {
    if (row < 0 || row >= side) continue;
    for (auto column = static_cast<std::int64_t>(across - reach);
         column <= static_cast<std::int64_t>(across + reach); ++column) {
      const auto portal = portalIn((column + side) % side, row);
      if (portal && metresBetween(latitude, longitude, *portal) <= metres) portals.push_back(*portal);
    }
  }
  std::sort(portals.begin(), portals.end(), [&](const Portal& one, const Portal& other) {
    return metresBetween(latitude, longitude, one) < metresBetween(latitude, longitude, other);
  });
  return portals;
}

}  // namespace Landscape
