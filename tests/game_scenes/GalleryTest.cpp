/*
 * Operates the gallery's widgets by taps, drags, keys and text input, and takes pictures along the
 * way. The first test is one long session whose steps build on each other: the name and pose
 * chosen in the settings must show up in the garden at the end. The second goes through all
 * buttons for motions and effects, mainly for the pictures.
 */
#include "game/scenes/Gallery.h"

#include "tests/GameTest.h"

namespace {
using namespace Orvane;

struct GalleryTest : GameTest {
  GalleryTest() : GameTest(options("Gallery")) {}
  // Members are initialised after the base class, so the scene has been opened by the time it is
  // searched.
  Gallery& gallery = *world().findType<Gallery>();
};

// Goes through all widgets as a player would; the pictures are for viewing.
TEST_F(GalleryTest, PlaysThrough) {
  player.wait(30);
  shot("gallery-garden");

  player.tapPath("Garden/Train");
  player.waitFor(
      "sparks at the blow", [&] { return gallery.sparks->alive(); }, 30);
  player.wait(5);
  shot("gallery-train");
  EXPECT_FLOAT_EQ(gallery.friendship->value(), 0.4f);
  player.wait(60);
  EXPECT_EQ(gallery.figure->current(), "st_stand");
  player.tapPath("Garden/Sorane");
  player.tapPath("Garden/Sorane");
  player.tapPath("Garden/Greet");
  EXPECT_EQ(gallery.hearts->text, "1");

  player.tapText("ずかん");
  player.waitFor(
      "all rows", [&] { return gallery.rows->children().size() == Gallery::things; }, 100);
  player.wait(20);
  shot("gallery-book");
  player.dragPath("Book/List", {0, 300}, 4);
  player.wait(40);
  // Finds the row that covers the middle of the screen after the drag. One has to be there,
  // because the result is used without a check.
  const auto inSight = [](const auto& row) { return row->containsWorldPoint({0, 0}); };
  const auto& all = gallery.rows->children();
  const Object& seen = **std::find_if(all.begin(), all.end(), inSight);
  EXPECT_GT(seen.siblingIndex(), 3) << "the list has moved";
  player.tapPath(seen.name + "/Button");
  EXPECT_EQ(seen.child("Button/Label").get<Text>().text, "もどす");
  player.wheel({0, 0}, -40);
  player.tapPath("Book/Order");
  player.wait(10);
  shot("gallery-order");
  player.tapText("えらんだ順");
  player.wait(10);
  // Sorting by choice puts the chosen row first, and the list has to scroll back so that this row
  // can be reached.
  EXPECT_EQ(gallery.rows->children().front().get(), &seen);
  EXPECT_NO_THROW(ScriptedPlayer::reach(seen)) << "in sight again";

  player.tapText("せってい");
  player.tapPath("Settings/Name");
  player.type("カイ");
  // Posts a character that is still being composed. The empty event after the picture takes it
  // back, so the name stays as typed, which the greeting at the end confirms.
  input().post({.kind = InputEvent::Kind::composing, .text = "と", .caret = 1});
  player.wait(3);
  shot("gallery-settings");
  input().post({.kind = InputEvent::Kind::composing});
  player.pressKey(key::enter);
  player.dragPath("Settings/Music/Way/Knob", {80, 0});
  EXPECT_GT(gallery.music->value(), 0.7f);
  player.tapPath("Settings/Pose");
  player.wait(5);
  player.tapText("ウインク");
  player.tapText("夜");
  // Choosing night must switch day off, as only one of them can be on.
  EXPECT_FALSE(world().find("Settings/Times/Day")->get<Toggle>().on());
  player.tapText("とばす");
  EXPECT_FALSE(gallery.petals->playing());

  player.tapText("お知らせ");
  player.wait(10);
  shot("gallery-news");
  player.drag({0, -200}, {0, 250});
  player.wait(30);
  const Rect paper = gallery.page->object().worldBounds();
  // Taps upwards from the lower edge in steps of 30 until the first page opens, so the test need
  // not know where the text has placed the button.
  for (float y = paper.y + 10; y < paper.top() && !gallery.pages[0]->active(); y += 30) player.tapAt({0, y});
  ASSERT_TRUE(gallery.pages[0]->active()) << "the page's button leads to the garden";
  EXPECT_EQ(gallery.figure->current(), "st_wink");
  EXPECT_TRUE(gallery.speech->text.starts_with("カイさん"));
  player.wait(15);
  shot("gallery-night");
}

TEST_F(GalleryTest, ShowsEveryMotionAndEffect) {
  player.tapText("みほん");
  for (const std::string page : {"Motions", "Effects"}) {
    player.tapPath("To" + page);
    player.wait(2);
    for (const auto& button : world().find(page + "/Buttons")->children()) {
      player.tapAt(ScriptedPlayer::reach(*button));
      // Effects get more time before the picture than motions. The longer wait after it lets each
      // one run on before the next button is pressed.
      player.wait(page == "Motions" ? 12 : 30);
      // Adding 10 gives the numbers two digits, so that the pictures sort in the order of the
      // buttons.
      shot("gallery/" + page + std::to_string(10 + button->siblingIndex()));
      player.wait(90);
    }
  }
  player.tapPath("ToBox");
  player.wait(10);
  player.tapPath("Bar/Right");
  player.wait(10);
  shot("gallery/Box");
  EXPECT_NO_THROW(ScriptedPlayer::findText("2/25"));
}

}  // namespace
