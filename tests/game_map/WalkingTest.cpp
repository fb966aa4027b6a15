// The player moves and the map follows: by keys and mouse, over large distances, and when something fails.
#include "game/base/SystemInfo.h"
#include "game/map/GoogleStreetViewLoader.h"
#include "game/map/MapTouches.h"
#include "game/map/OSMStaticMapLoader.h"
#include "tests/MapTest.h"
#include "tests/game_map/Notice.h"

namespace {
using namespace Orvane;
using Kind = InputEvent::Kind;

class Walking : public MapTest {
 protected:
  static void hold(int key, bool down = true) {
    input().post({.kind = down ? Kind::keyDown : Kind::keyUp, .key = key});
  }
  // The map's centre is the origin here and y points up, so a length near 0 means that the place
  // lies under the player.
  static Vec2 onScreen(GeoPos place) {
    return map().GetObjectmapViewScreenPos(MapController::CoordToLocal(place, map().GetMapCenterCoord()));
  }
  void leapTo(GeoPoint place, GeoPos shown) {
    walker().setPlace(place);
    // The map follows a leap only once it has a new fix. At 30 frames a second the limit is 65
    // seconds, a little more than the longest pause of 60 in LocationPoll.
    player.waitFor(
        "the leap", [shown] { return map().GetMapCenterCoord().distance(shown) < 3; }, 30 * 65);
  }
};

TEST_F(Walking, KeysMoveTheTurnedMapAtOnceAndWithoutAJerk) {
  goToMap();
  const Ref<ActorDetector> monster = actor("Monster");
  const GeoPos itsPlace = placeOf(*monster), start = map().GetMapCenterCoord();
  player.wait(30 * 40);  // location fixes have become rare by then
  // After this quarter turn the up key leads east, which the longitude below confirms.
  map().object().setAngle(90);
  hold('w');
  hold(key::shift);
  player.wait(5);
  EXPECT_LT(onScreen(start).y, -0.5f) << "the ground moves down at once";
  player.wait(30);
  for (int frame = 0; frame < 150; ++frame) {  // long enough for several new map images
    // start is a fixed place on the ground, so its shift per frame is the map's own movement. A
    // late fix or a new picture that made the map jump would show as one step outside the
    // tolerance.
    const Vec2 before = onScreen(start);
    app.frame();
    const Vec2 step = onScreen(start) - before;
    ASSERT_NEAR(step.y, -1.65f, 0.25f) << frame;
    ASSERT_NEAR(step.x, 0, 0.05f) << frame;
  }
  hold('w', false);
  player.wait(120);
  EXPECT_GT(map().mapLng, start.Longitude + 0.001) << "east is up";
  EXPECT_LT(placeOf(*monster).distance(itsPlace), 0.5) << "it has stayed in its street";

  const Vec2 click{-120, -150};
  // Worked out before the click, because the same screen point means another place as soon as the
  // map moves.
  const GeoPos goal = map().ScreenToCoord(click);
  input().post({.kind = Kind::move, .position = input().toScreen(click)});
  player.pressKey(key::secondButton);
  player.wait(30);
  shot("map/goal");
  player.wait(30 * 8);
  EXPECT_LT(onScreen(goal).length(), 1);
}

TEST_F(Walking, TheWholeWorldHasAMap) {
  goToMap();
  // place is where the walker stands, shown is where the map's centre ends up. They differ at the
  // pole, which a Mercator map cannot show: latitude 90 is held at 85.
  const struct {
    const char* name;
    GeoPoint place;
    GeoPos shown;
  } leaps[] = {{"sea", {35.6677, 139.7671}, {35.6677, 139.7671}},
               {"equator", {0, 10}, {0, 10}},
               {"pole", {90, 0}, {85, 0}},
               {"date_line", {-17, 179.9995}, {-17, 179.9995}}};
  for (const auto& leap : leaps) {
    SCOPED_TRACE(leap.name);
    leapTo(leap.place, leap.shown);
    player.wait(45);
    EXPECT_FALSE(noticeShows());
    EXPECT_LT(onScreen(leap.shown).length(), 1);
    shot(std::string("map/") + leap.name);
  }
  // Goes 0.0015 degrees east across the date line, though the two longitudes differ by almost 360.
  walkTo({-17, -179.999});
  EXPECT_FALSE(noticeShows());
  player.waitFor(
      "monsters of this place",
      [] {
        // Only monsters near the centre count, since those of earlier leaps may still exist far
        // away.
        return std::ranges::any_of(actors("Monster"),
                                   [](auto* one) { return one->object().worldPosition().length() < 600; });
      },
      30 * 60 * 10);
}

TEST_F(Walking, SaysWhatIsMissingAndRecovers) {
  goToMap();
  const Ref<ActorDetector> monster = actor("Monster");
  const GeoPos itsPlace = placeOf(*monster), start = map().GetMapCenterCoord();

  walker().broken = true;
  player.waitFor("the notice", noticeShows, 30 * 10);
  walker().broken = false;
  player.waitFor(
      "the location", [] { return !noticeShows(); }, 30 * 4);

  server.kill();
  // About 600 metres north, far enough to need tiles that the stopped server would have to send.
  walkTo({start.Latitude + 0.0054, start.Longitude}, 10);
  EXPECT_TRUE(noticeShows());
  EXPECT_LT(placeOf(*monster).distance(itsPlace), 1);
  shot("map/server_away");
  server.start();
  player.waitFor(
      "the tiles", [] { return !noticeShows(); }, 30 * 10);
  EXPECT_TRUE(game().state.isMap());
}

TEST_F(Walking, WithoutALocationTheWayLeadsHome) {
  beKnown({"FstMyPage", "FstMap"});
  game().state.isInformation = true;
  // Switched off before the scene starts, so that no fix can come first.
  walker().enabledByUser = false;
  enter("MainGame");
  player.waitFor("the dialog", [] { return game().state.isDialog; });
  player.wait(15);
  ScriptedPlayer::findText("位置情報サービスを利用できません");
  shot("map/no_location");
  player.tapPath("UIButtonOK");
  arriveAt("MyPage");
}

TEST_F(Walking, DamagedTilesAreFetchedAgainAndGoodOnesNever) {
  auto& loader = world().create("Loader").add<OSMStaticMapLoader>();
  const auto build = [&] {
    loader.createMapImage(35.6812, 139.7671);
    player.waitFor("the picture", [&] { return loader.isDone(); });
    EXPECT_FALSE(loader.isTextureCreateFailure());
    // The last row is the first in memory, so all 1280 rows can be copied from here on.
    const std::uint32_t* pixels = loader.mapTexture()->row(1279);
    return std::vector(pixels, pixels + 1280 * 1280);
  };
  loader.createMapImage(10, 10);  // abandoned for the next image
  const auto whole = build();
  const std::filesystem::path tiles = SystemInfo::temporaryCachePath / "m";
  // Zoom 16, x 58211, y 25806 is the tile that contains the requested place.
  std::filesystem::resize_file(tiles / "1030_16_58211_25806.png", 9000);
  // The neighbour to the east becomes a readable PNG of the wrong size, which decoding alone would
  // not reveal.
  const auto small = Texture(8, 8).encodePng();
  std::ofstream(tiles / "1030_16_58212_25806.png") << std::string(small.begin(), small.end());
  EXPECT_TRUE(build() == whole);
  server.kill();
  // With the server gone the same pixels must come from the cache, so the replaced tiles have to
  // be stored there too.
  EXPECT_TRUE(build() == whole);
}

TEST_F(Walking, BattlesGetAPictureOfTheirPlace) {
  goToMap();
  const auto background = [this](const std::function<void(GoogleStreetViewLoader&)>& load) {
    auto& loader = Template("Prefabs/Battle/GStreetviewBG").instantiate<GoogleStreetViewLoader>();
    load(loader);
    player.wait(5);
    loader.object().destroy();
    return loader.picture->texture;
  };
  const auto at = [&](GeoPos place) {
    map().mapTouches->selectActor = place;
    return background([](auto& loader) { loader.LoadMapStreetView(); });
  };
  EXPECT_FALSE(at({}));
  const auto first = at({35, 139});
  ASSERT_TRUE(first);
  // 0.0018 degrees are about 200 metres and reuse the picture, 0.0019 are about 211 and do not.
  // The distance counts from the place the picture was loaded for: from the last request it would
  // be only 11.
  EXPECT_EQ(at({35.0018, 139}), first);
  EXPECT_NE(at({35.0019, 139}), first);

  const auto ofPortal = [&](std::int64_t id, const char* url) {
    return background([&](auto& loader) {
      loader.LoadPortalBattleBG(id, {{.url = url, .latitude = 35, .longitude = 139}});
    });
  };
  const auto kept = ofPortal(7, "");
  ASSERT_TRUE(kept);
  // Pictures are kept by portal ID, so 7 gets its first one again whatever url comes with the
  // second call.
  EXPECT_EQ(ofPortal(7, "street/sea.png"), kept);
  EXPECT_TRUE(ofPortal(8, "street/sea.png"));
  EXPECT_FALSE(ofPortal(9, "street/nowhere.png"));
  EXPECT_FALSE(ofPortal(9, "gacha/502.png")) << "so small a picture only says that there is none";
}

}  // namespace
