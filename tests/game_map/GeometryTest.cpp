/*
 * Checks the arithmetic under the map without a scene: degrees to local units, degrees to map
 * tiles, and the pauses between location fixes. The first two tests compare known numbers and
 * convert back again. The last one drives LocationPoll against the global Location, which it
 * replaces before and after.
 */
#include <gtest/gtest.h>

#include "engine/platform/Location.h"
#include "game/map/GeoGraphyUtility.h"
#include "game/map/MapController.h"

namespace {
using namespace Orvane;

TEST(Projection, LeadsThereAndBack) {
  // One degree east is 185992.48 units at latitude 35, and 0.001 degrees at the equator give the
  // same scale. From 179.9995 to -179.9995 is a small step east, hence +185.99 and not almost a
  // whole turn back.
  const struct {
    GeoPos base, place;
    Vec2 local;
  } cases[] = {
      {{35, 139}, {35, 140}, {185992.48f, 0}},
      {{35, 139}, {35.001, 139}, {0, 227.57f}},
      {{-35, -70}, {-35.001, -70.001}, {-185.99f, -227.57f}},
      {{0, 179.9995}, {0, -179.9995}, {185.99f, 0}},
  };
  for (const auto& [base, place, local] : cases) {
    EXPECT_LT((MapController::CoordToLocal(place, base) - local).length(), 0.03f) << place.Longitude;
    EXPECT_LT(MapController::LocalToCoord(local, base).distance(place), 0.02) << place.Longitude;
  }
  EXPECT_NEAR((GeoPos{36.10377, 140.08786}).distance({35.65503, 139.74475}), 58643.8, 2);
}

TEST(Tiles, AreFoundByTheirPlaceAndBack) {
  using Tiles = GeoGraphyUtility;
  const auto [x, y] = Tiles::worldToTilePos(0, 0, 16);
  EXPECT_DOUBLE_EQ(x, 32768);
  EXPECT_DOUBLE_EQ(y, 32768);
  const GeoPos station{35.6812, 139.7671};
  const auto tile = Tiles::worldToTilePos(station.Latitude, station.Longitude, 16);
  EXPECT_EQ(std::floor(tile.x), 58211);
  EXPECT_LT(Tiles::tileToWorldPos(tile.x, tile.y, 16).distance(station), 0.01);

  // Tile y grows southward, so the lower left corner of tile 58211/25806 has y 25807.
  const GeoPos low = Tiles::tileToWorldPos(58211, 25807, 16),
               middle = Tiles::tileToWorldPos(58211.5, 25806.5, 16);
  EXPECT_LT((Tiles::geoToLocal({256, 256}, middle, middle, low) - Vec2{128, 128}).length(), 0.01f);
}

// The seconds at which location fixes come while the player does not move.
std::vector<int> fixesWithin(LocationPoll& poll, int seconds) {
  std::vector<int> times;
  // 1/32 is exact in binary, so the sums do not drift, and frame / 32 is the whole second.
  for (int frame = 0; frame < seconds * 32; ++frame) {
    if (poll.read(1 / 32.f)) times.push_back(frame / 32);
    poll.countDown(1 / 32.f);
    Location::instance().step(1 / 32.f);
  }
  return times;
}

TEST(LocationPoll, AsksEverMoreRarelyAndSurvivesAFailureBeforeTheFirstFix) {
  Location::use(std::make_unique<Location>());
  LocationPoll poll;
  poll.StartGPS();
  // The pauses are 2, 2, 4, 8, 16 and 32 seconds, and then 60 each time.
  EXPECT_EQ(fixesWithin(poll, 190), (std::vector{0, 2, 4, 8, 16, 32, 64, 124, 184}));

  Location::instance().broken = true;
  poll.RestartGPS();
  EXPECT_TRUE(fixesWithin(poll, 20).empty());
  EXPECT_TRUE(poll.isLost());
  Location::instance().broken = false;
  EXPECT_FALSE(fixesWithin(poll, 3).empty());
  EXPECT_FALSE(poll.isLost());
  Location::use(std::make_unique<Location>());
}

}  // namespace
