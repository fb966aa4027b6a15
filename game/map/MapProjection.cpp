// Converts between places on the earth, map units, tiles and the screen.
#include <numbers>

#include "game/base/OrvaneCommon.h"
#include "game/map/GeoGraphyUtility.h"
#include "game/map/MapController.h"

namespace Orvane {
namespace {

constexpr double degree = std::numbers::pi / 180;
constexpr double worldScale = 2 * (1 << 17);
// About 185992, so 0.001 degrees of longitude are some 186 units at every latitude.
constexpr double unitsEast = worldScale * 0.709505;    // map units per degree
constexpr double unitsNorth = worldScale * 40.743664;  // map units per unit of the Mercator scale

double mercator(double latitude) { return std::asinh(std::tan(latitude * degree)); }
double latitudeAt(double mercator) { return std::atan(std::sinh(mercator)) / degree; }

// The short way round, also across the date line.
double wrapped(double longitude) { return std::remainder(longitude, 360); }

}  // namespace

// Treats the stretch as flat, with the earth's radii of curvature taken at the middle latitude, so
// it suits short distances. The result is in metres: at the equator, 0.001 degrees of latitude
// give about 110.6.
double GeoPos::distance(GeoPos to) const {
  const double middle = (Latitude + to.Latitude) / 2 * degree;
  const double w = std::sqrt(1 - 0.00669438 * std::pow(std::sin(middle), 2));
  const double meridian = 6335439.327 / (w * w * w), parallel = 6378137 / w * std::cos(middle);
  return std::hypot((Latitude - to.Latitude) * meridian, wrapped(Longitude - to.Longitude) * parallel) *
         degree;
}

GeoPos GeoPos::GetScreenCenterPos(GeoPos orig) { return MapController::instance->GetScreenCenterCoord(orig); }
GeoPos GeoPos::GetMapCenterPos() { return MapController::instance->GetMapCenterCoord(); }

// The difference is taken in double and only then narrowed, since a float cannot hold whole
// coordinates finely enough. From longitude 179.999 to -179.999, wrapped gives 0.002 degrees,
// about 372 units east.
Vec2 MapController::CoordToLocal(double lat, double lng, double baseLat, double baseLng) {
  return {static_cast<float>(wrapped(lng - baseLng) * unitsEast),
          static_cast<float>((mercator(lat) - mercator(baseLat)) * unitsNorth)};
}

GeoPos MapController::LocalToCoord(Vec2 pos, GeoPos base) {
  return {latitudeAt(mercator(base.Latitude) + static_cast<double>(pos.y) / unitsNorth),
          wrapped(base.Longitude + static_cast<double>(pos.x) / unitsEast)};
}

// Gives fractional tile numbers, counted from the west and the north: at zoom 1, latitude 0 and
// longitude 0 give (1, 1), the middle of the 2 by 2 tiles.
GeoGraphyUtility::TilePos GeoGraphyUtility::worldToTilePos(double lat, double lon, int zoom) {
  const double tiles = std::exp2(zoom);
  return {(lon + 180) / 360 * tiles, (1 - mercator(lat) / std::numbers::pi) / 2 * tiles};
}

GeoPos GeoGraphyUtility::tileToWorldPos(double tile_x, double tile_y, int zoom) {
  const double tiles = std::exp2(zoom);
  return {latitudeAt(std::numbers::pi * (1 - 2 * tile_y / tiles)), tile_x / tiles * 360 - 180};
}

Vec2 GeoGraphyUtility::geoToLocal(Vec2 size, GeoPos place, GeoPos center, GeoPos ld) {
  const auto share = [](double at, double middle, double low) {
    return static_cast<float>((at - low) / (middle - low) / 2);
  };
  return Vec2{share(place.Longitude, center.Longitude, ld.Longitude),
              share(place.Latitude, center.Latitude, ld.Latitude)} *
         size;
}

GeoPos MapController::ScreenToCoord(Vec2 world) const {
  // Inverting the ground's whole transform undoes pan, turn, zoom and glide together.
  return LocalToCoord(ground->toWorld().inverse()(world), GetMapCenterCoord());
}

GeoPos MapController::GetScreenCenterCoord(GeoPos orig) const {
  // The plane moves against the view: with it at x = -300, the screen's middle is 300 units east
  // of the player. A zero `orig` stands for the centre.
  return LocalToCoord(GetPlanePos() * -1, orig.is_zero() ? GetMapCenterCoord() : orig);
}

Vec2 MapController::GetObjectmapViewScreenPos(Vec2 pos) const { return ground->toWorld()(pos); }

bool MapController::IsInnerObjectActiveArea(Vec2 pos, float margine) const {
  return pos.length() < mapViewScreenSizeHalf.length() / OrvaneCommon::scaleMapValue + margine;
}

bool MapController::IsInnerObjectCloudArea(Vec2 pos, float margine) const {
  // With a picture 2000 units wide and a margin of 50, the radius is 950.
  return pos.length() < margine - 100 + mapImageSize.x / 2;
}

}  // namespace Orvane
