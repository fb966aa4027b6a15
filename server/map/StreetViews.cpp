#include "server/map/StreetViews.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "server/map/Landscape.h"

using namespace Landscape;

std::string streetViewOf(double latitude, double longitude, double heading) {
  constexpr double around = 65536.0 * crossings, pi = std::numbers::pi;
  const Point place{
      (std::remainder(longitude, 360) + 180) / 360 * around,
      (1 - std::asinh(std::tan(std::clamp(latitude, -85.0, 85.0) * pi / 180)) / pi) / 2 * around};
  const auto column = static_cast<std::int64_t>(place.x), row = static_cast<std::int64_t>(place.y);
  if (nearRiver(place, 0.5)) return isSea(row / riverBand) ? "street/sea" : "street/river";
  const Use use = useOf(column, row);
  if (use == Use::square) return "street/square";
  const bool eastwards = std::remainder(heading, 360) >= 0;
  if (use == Use::houses) return eastwards ? "street/lane" : "street/town";
  return eastwards ? "street/park" : "street/blossom";
}
