#pragma once
#include "engine/draw/Geometry.h"
#include "game/map/GeoPos.h"

namespace Orvane {

// The tiles that the map is made of: 2^zoom of them around the earth, counted to the east and to the south.
struct GeoGraphyUtility {
  struct TilePos {
    double x, y;  // the whole parts number a tile, the rest lies in it
  };
  static TilePos worldToTilePos(double lat, double lon, int zoom);
  static GeoPos tileToWorldPos(double tile_x, double tile_y, int zoom);
  // In a picture of one tile, from its lower left corner, which lies at `ld`. The game does not use it at
  // present.
  static engine::Vec2 geoToLocal(engine::Vec2 size, GeoPos place, GeoPos center, GeoPos ld);
};

}  // namespace Orvane
