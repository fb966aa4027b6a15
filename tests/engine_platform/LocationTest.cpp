/*
 * Checks the reported location, the walker that moves a place by keys, goals and route files, and
 * the choice of addresses that may be opened outside. Location and Walker change their place over
 * time only in step(), so the tests feed them seconds by hand. Walker also keeps its place in a
 * file, which the tests read back through a second Walker.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/input/Input.h"
#include "engine/platform/Browser.h"
#include "engine/platform/linux/Walker.h"

namespace {
using namespace engine;

constexpr GeoPoint home{35, 139};

TEST(Location, TellsAPlaceOnceStarted) {
  Location location;
  location.setPlace(home);
  location.step(1);
  EXPECT_EQ(location.status(), Location::Status::stopped);
  // The 10 is the distance in metres that must be covered before a new place is told, which is why
  // the move of 9 below changes nothing.
  location.start(5, 10);
  EXPECT_EQ(location.status(), Location::Status::initializing);
  location.step(1);
  EXPECT_EQ(location.status(), Location::Status::running);
  EXPECT_EQ(location.last(), home);
  location.setPlace(moved(home, 9, 0));
  location.step(1);
  EXPECT_EQ(location.last(), home) << "less than was asked for";
  location.stop();
  location.start(5, 10);
  location.step(1);
  EXPECT_NEAR(metresBetween(home, location.last()), 9, 0.01) << "each start brings the present place";
  // Takes effect at once, without a step.
  location.enabledByUser = false;
  EXPECT_EQ(location.status(), Location::Status::failed);
}

TEST(Walker, FollowsKeysGoalsAndRoutes) {
  // Never passed to the walker, which still follows the keys posted here.
  Input device;
  Walker walker;
  walker.setPlace(home);
  // Ten steps of 0.1 make a second. The device's frame comes first, so that the walker sees the
  // keys of that frame.
  const auto walk = [&](int seconds) {
    for (int i = 0; i < seconds * 10; ++i) {
      device.frame();
      walker.step(0.1f);
    }
    return walker.place();
  };
  device.post({.kind = InputEvent::Kind::keyDown, .key = key::up});
  EXPECT_NEAR(metresBetween(home, walk(5)), 5 * Walker::walking, 0.1);
  EXPECT_GT(walker.place().latitude, home.latitude);
  device.post({.kind = InputEvent::Kind::keyUp, .key = key::up});

  walker.walkTo(home, 10);
  walk(1);
  EXPECT_TRUE(walker.underWay());
  // Compared exactly: the walker ends on the goal itself, not just near it.
  EXPECT_EQ(walk(4), home);
  EXPECT_FALSE(walker.underWay());

  const std::string file = testing::TempDir() + "route.txt";
  // Each line holds a time, a latitude and a longitude. After 5 seconds the walker is halfway
  // along the first leg, after 15 halfway along the second, and after 25 it rests at the end
  // reached at 20.
  std::ofstream(file) << "# to the park\n0 35 139\n10 35.001 139\n20 35.001 139.002\n";
  walker.follow(file);
  EXPECT_NEAR(walk(5).latitude, 35.0005, 1e-6);
  EXPECT_NEAR(walk(10).longitude, 139.001, 1e-6);
  EXPECT_NEAR(walk(10).longitude, 139.002, 1e-9);
  EXPECT_FALSE(walker.underWay());

  // The second line repeats the time 0, and times must grow. The unnamed stream closes at the end
  // of the statement, so the file is complete before it is read.
  std::ofstream(file) << "0 35 139\n0 35 140\n";
  try {
    walker.follow(file);
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_EQ(error.what(), file + ":2: no later time with a latitude and a longitude");
  }
}

TEST(Walker, StaysWhereItWasLeft) {
  const Input device;
  const std::string file = testing::TempDir() + "place.txt";
  const auto placeAfter = [&](const char* kept) {
    std::ofstream(file) << kept;
    Walker walker;
    walker.keepPlace(file);
    return walker.place();
  };
  EXPECT_EQ(placeAfter("35.5 139.5\n"), GeoPoint(35.5, 139.5));
  // Nothing, a missing longitude, no numbers and a latitude beyond 90 all lead to the place of a
  // fresh Walker.
  for (const char* damaged : {"", "35.5", "nan nan", "95 139"})
    EXPECT_EQ(placeAfter(damaged), Walker().place()) << damaged;

  // Held by pointer so that the test can choose the moment of its end.
  auto walker = std::make_unique<Walker>();
  walker->keepPlace(file);
  walker->walkTo(moved(walker->place(), 500, 0));
  const auto left = [&] {
    Walker next;
    next.keepPlace(file);
    return metresBetween(next.place(), walker->place());
  };
  for (int i = 0; i < 110; ++i) walker->step(0.1f);
  // The place is saved now and then on the way, so the file may lag behind, but by less than 30
  // metres.
  EXPECT_LT(left(), 30) << "ended from outside, it loses a few steps";
  for (int i = 0; i < 50; ++i) walker->step(0.1f);
  const GeoPoint last = walker->place();
  // The destructor saves the last place, hence the much smaller tolerance below.
  walker.reset();
  Walker next;
  next.keepPlace(file);
  EXPECT_LT(metresBetween(next.place(), last), 0.01);
}

TEST(Browser, OpensOnlyWhatBelongsOutside) {
  std::vector<std::string> opened;
  Browser browser;
  // Stands in for the real opener: it notes the address and reports success, so no browser starts.
  browser.opener = [&](const std::string& address) { return opened.push_back(address), true; };
  const std::pair<const char*, bool> cases[] = {
      {"https://example.jp/a?b=c&d", true},
      {"mailto:a@example.jp?subject=%E3%81%82", true},
      {"market://details?id=x", true},
      {"file:///etc/passwd", false},
      {"--help", false},
      {"https://a\nb", false},
      {"javascript:alert(1)", false},
      {"", false},
  };
  std::vector<std::string> expected;
  for (const auto& [address, allowed] : cases) {
    EXPECT_EQ(browser.open(address), allowed) << address;
    if (allowed) expected.push_back(address);
  }
  // Shows that refused addresses did not even reach the opener.
  EXPECT_EQ(opened, expected);
}

}  // namespace
