#include <gtest/gtest.h>

#include "engine/platform/Location.h"
#include "game/map/MapController.h"

namespace {
using namespace Orvane;

TEST(Projection, LeadsThereAndBack) {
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

// The seconds at which fixes come, while nobody moves.
std::vector<int> fixesWithin(LocationPoll& poll, int seconds) {
  std::vector<int> times;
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
