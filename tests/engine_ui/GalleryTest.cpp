/*
 * Plays through the gallery of interface parts with simulated input and saves pictures of three
 * stages. The template comes from the build folder's game data, which must be there before the
 * test runs. The stages build on each other: text is typed and composed, the toggle tapped, the
 * list dragged, and an entry chosen from the dropdown.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/draw/Screen.h"
#include "engine/platform/Resources.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Toggle.h"
#include "tests/engine_ui/Stage.h"

namespace engine {
namespace {

using Gallery = Stage;

void save(Screen& screen, World& world, const char* name) {
  const auto bytes = screen.shot(world)->encodePng();
  std::ofstream(std::filesystem::path(BUILD_DIR) / name, std::ios::binary)
      .write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
}

// Played through as a person would; the pictures are for looking at.
TEST_F(Gallery, EveryPartAnswers) {
  resources().addFolder(std::filesystem::path(BUILD_DIR) / "data/game");
  Object& gallery = Template("Prefabs/Parts/Gallery").instantiate();
  Object& content = gallery.child("Window/List/Viewport/Content");
  // Twenty rows give the list content to move when it is dragged later.
  for (int i = 0; i < 20; ++i) {
    Object& row = Template("Prefabs/Parts/ButtonNight").instantiate(&content);
    row.child("Label").get<Text>().text = "あいて その" + std::to_string(i + 1);
  }
  Screen screen({.visible = false});
  player.wait(10);
  save(screen, world, "gallery.png");

  player.tapPath("Name");
  player.type("オルヴァーン");
  player.pressKey(key::left);
  input().post({.kind = InputEvent::Kind::composing, .text = "の", .caret = 1});
  player.wait(3);
  save(screen, world, "gallery-typing.png");
  player.tapPath("Check");
  // One tap turns it off, so the template has to deliver it switched on.
  EXPECT_FALSE(gallery.child("Window/Check").get<Toggle>().on());
  player.tapPath("Name");
  player.dragPath("List", {0, 120});
  player.wait(20);
  // The field has the focus again when Sort is tapped, so that one tap must leave the field and
  // open the dropdown as well.
  player.tapPath("Name");
  player.tapPath("Sort");
  player.wait(2);
  save(screen, world, "gallery-open.png");
  player.tapText("レアリティ順");
  EXPECT_EQ(gallery.child("Window/Sort").get<Dropdown>().value(), 1);
  EXPECT_FALSE(gallery.child("Window/Sort").get<Dropdown>().isOpen());
}

}  // namespace
}  // namespace engine
