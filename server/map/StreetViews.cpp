/*
 * Builds a picture's name from the scene at the place, where water comes before the use of the
 * block, and a suffix for the light there.
 */
#include "server/map/StreetViews.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "server/map/Landscape.h"

using namespace Landscape;

namespace {

std::string sceneOf(double latitude, double longitude, double heading) {
  constexpr double around = 65536.0 * crossings, pi = std::numbers::pi;
  // The projection runs off to infinity at the poles, hence the clamp.
  const Point place{
      (std::remainder(longitude, 360) + 180) / 360 * around,
      (1 - std::asinh(std::tan(std::clamp(latitude, -85.0, 85.0) * pi / 180)) / pi) / 2 * around};
  const auto column = static_cast<std::int64_t>(place.x), row = static_cast<std::int64_t>(place.y);
  if (nearRiver(place, 0.5)) return isSea(row / riverBand) ? "street/sea" : "street/river";
  const Use use = useOf(column, row);
  if (use == Use::square) return "street/square";
  // Folds the heading into -180 to 180, so 270 becomes -90 and counts as westwards.
  const bool eastwards = std::remainder(heading, 360) >= 0;
  if (use == Use::houses) return eastwards ? "street/lane" : "street/town";
  return eastwards ? "street/park" : "street/blossom";
}

// The suffix for the time of day, by the position of the sun at this longitude.
const char* lightOf(double longitude, std::int64_t now) {
  // Fifteen degrees are one hour, and the remainder folds the sum into the day around noon: a now
  // of 0 at longitude 135 gives 9.
  const double hour = 12 + std::remainder(static_cast<double>(now % 86400) / 3600 + longitude / 15 - 12, 24);
  if (hour < 5 || hour >= 19) return "_night";
  return hour < 6 || hour >= 17 ? "_dusk" : "";
}

}  // namespace

std::string streetViewOf(double latitude, double longitude, double heading, std::int64_t now) {
  return sceneOf(latitude, longitude, heading) + lightOf(longitude, now);
}
