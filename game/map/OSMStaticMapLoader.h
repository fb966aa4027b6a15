#pragma once
#include <memory>

#include "engine/draw/Texture.h"
#include "game/base/Engine.h"

namespace Orvane {

// Builds a picture of the area around a place from the server's map tiles, which are cached as files. Workers
// read, decode and copy the tiles into a picture that is shown only when it is complete.
class OSMStaticMapLoader : public Component {
 public:
  static constexpr int m_mapImageSize = 1280, m_osmTileSize = 1030, m_osmZoom = 16;

  // Starts a new picture and cancels one that is still being built.
  void createMapImage(double Lat, double Lon);
  bool isDone() const { return done_; }
  bool isOverdue() const;  // the build takes so long that the player should be told

  // The last finished picture. The requested place is in its middle, to the pixel.
  const std::shared_ptr<Texture>& mapTexture() const { return mapTexture_; }
  static void deleteCacheOSM();  // deletes the cached files
  // Offset of the place from the exact middle, relative to the picture's side.
  Vec2 rest() const { return rest_; }
  bool isTextureCreateFailure() const { return textureCreateFailure_; }  // a tile is missing

 private:
  struct Build;
  struct Tile {
    int column, row;  // the tile's numbers on the server
    int x, y;         // its lower left corner in the picture
  };
  Step<> createMap(double Lat, double Lon);
  Step<> fetch(std::shared_ptr<Build> build, Tile tile);

  std::shared_ptr<Texture> mapTexture_, spare_;
  Vec2 rest_;
  int createCount_ = 0;
  double startCreateTime_ = 0;
  bool done_ = false, textureCreateFailure_ = false;
};

}  // namespace Orvane
