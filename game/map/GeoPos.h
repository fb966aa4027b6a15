#pragma once

namespace Orvane {

// A place on the earth, in degrees. Both 0 stands for no place at all.
struct GeoPos {
  double Latitude = 0, Longitude = 0;
  friend bool operator==(GeoPos, GeoPos) = default;

  bool is_zero() const { return Latitude == 0 && Longitude == 0; }
  // Metres on the ellipsoid (Hubeny's formula).
  double distance(GeoPos to) const;

  // Of the running map: what lies under the middle of the screen, and where the player stands.
  static GeoPos GetScreenCenterPos(GeoPos orig = {0, 0});
  static GeoPos GetMapCenterPos();
};

}  // namespace Orvane
