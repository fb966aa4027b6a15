#pragma once
#include "engine/draw/Geometry.h"
#include "game/map/GeoPos.h"

namespace Orvane {

// Map tiles: the world has 2^zoom columns and rows of tiles, counted to the east and to the south.
struct GeoGraphyUtility {
  struct TilePos {
    double x, y;  // the integer parts number the tile, the fractions are the position in it
  };
  static TilePos worldToTilePos(double lat, double lon, int zoom);
  static GeoPos tileToWorldPos(double tile_x, double tile_y, int zoom);
  // The position in a picture of one tile, measured from the tile's lower left corner `ld`.
  static engine::Vec2 geoToLocal(engine::Vec2 size, GeoPos place, GeoPos center, GeoPos ld);
};

}  // namespace Orvane
