#pragma once

namespace Orvane {

// A place on the earth, in degrees. Latitude and longitude 0 mean "no place".
struct GeoPos {
  double Latitude = 0, Longitude = 0;
  friend bool operator==(GeoPos, GeoPos) = default;

  bool is_zero() const { return Latitude == 0 && Longitude == 0; }
  // Metres on the ellipsoid (Hubeny's formula).
  double distance(GeoPos to) const;

  // The place under the middle of the screen, and the player's place. Only while the map runs.
  static GeoPos GetScreenCenterPos(GeoPos orig = {0, 0});
  static GeoPos GetMapCenterPos();
};

}  // namespace Orvane
