#pragma once
#include <memory>

#include "engine/draw/Texture.h"
#include "game/base/Engine.h"

namespace Orvane {

// Puts a picture of the surroundings of a place together from the server's tiles, which are kept as files.
// Reading, decoding and fitting happen on workers, into a picture that nobody sees before it is done.
class OSMStaticMapLoader : public Component {
 public:
  static constexpr int m_mapImageSize = 1280, m_osmTileSize = 1030, m_osmZoom = 16;

  // A build that still runs is given up.
  void createMapImage(double Lat, double Lon);
  bool isDone() const { return m_bDone; }
  bool isOverdue() const;  // the build takes long enough for the player to notice

  // Of the last build that was done. The place lies in its middle, to the pixel.
  const std::shared_ptr<Texture>& mapTexture() const { return m_mapTexture; }
  static void deleteCacheOSM();        // the files
  Vec2 rest() const { return rest_; }  // from the place to the very middle, in shares of the picture's side
  bool isTextureCreateFailure() const { return m_bTextureCreateFailure; }  // it has a blank for a tile

 private:
  struct Build;
  struct Tile {
    int column, row;  // the server's numbers
    int x, y;         // of its lower left corner in the picture
  };
  Step<> createMap(double Lat, double Lon);
  Step<> fetch(std::shared_ptr<Build> build, Tile tile);

  std::shared_ptr<Texture> m_mapTexture, spare_;
  Vec2 rest_;
  int m_createCount = 0;
  double m_startCreateTime = 0;
  bool m_bDone = false, m_bTextureCreateFailure = false;
};

}  // namespace Orvane
