/*
 * Turns the command line into a Job, builds the wanted scene or template in a world of its own,
 * lets it run for some frames and writes a picture of it. The window stays invisible throughout.
 * Wrong arguments end with the usage text and status 2, an exception while drawing with its
 * message and status 1.
 */
#include <fmt/format.h>

#include <cstdio>
#include <fstream>
#include <optional>

#include "engine/draw/Drawable.h"
#include "engine/draw/Screen.h"
#include "engine/draw/View.h"
#include "engine/platform/Resources.h"
#include "engine/template/Template.h"
#include "engine/ui/Ui.h"
#include "game/scenes/App.h"
#include "game/scenes/LocalContent.h"

// Draws a template or scene to a PNG, to check the look of a screen without starting the game.

namespace {

using namespace engine;

constexpr const char* usage =
    "draw-template [options] TEMPLATE FILE.png\n"
    "  TEMPLATE            a resource path: Prefabs/UI/UIFade or Scenes/Title\n"
    "  --data DIR          the folder of resources; by default data/game beside this program; several may be "
    "given\n"
    "  --size 1080x1920    the window; by default 540x960\n"
    "  --seconds 0.5       lets it run that long before; by default 1, when most have faded in\n"
    "  --background #rrggbb\n";

struct Job {
  std::string path, file;
  std::vector<std::filesystem::path> data;
  int width = 540, height = 960;
  float seconds = 1;
  Color background = Color::rgba(0x808890ff);
};

// Returns nothing if an option is unknown, lacks its value or has a bad one, or if there are not
// exactly two plain arguments. Options and plain arguments may be mixed in any order.
std::optional<Job> readArguments(int count, char** arguments) {
  Job job;
  std::vector<std::string> plain;
  for (int i = 1; i < count; ++i) {
    const std::string argument = arguments[i];
    if (!argument.starts_with("--")) {
      plain.push_back(argument);
      continue;
    }
    // Every option takes a value, so this steps on to it; an option at the very end has none.
    if (++i == count) return {};
    const char* value = arguments[i];
    bool good = true;
    if (argument == "--data")
      job.data.push_back(value);
    else if (argument == "--size")
      good = std::sscanf(value, "%dx%d", &job.width, &job.height) == 2 && job.width > 0 && job.height > 0;
    else if (argument == "--seconds")
      good = std::sscanf(value, "%f", &job.seconds) == 1;
    else if (argument == "--background")
      good = Color::parse(value, job.background);
    else
      good = false;
    if (!good) return {};
  }
  if (plain.size() != 2) return {};
  // Ensures that data has at least one entry, which draw() relies on when it reads data[0].
  if (job.data.empty()) job.data = {std::filesystem::path(arguments[0]).parent_path() / "data/game"};
  job.path = plain[0];
  job.file = plain[1];
  return job;
}

void draw(const Job& job) {
  for (const auto& folder : job.data) resources().addFolder(folder);
  Input input;
  World world;
  const Ui ui(world);
  Screen screen(
      {.title = job.path, .width = job.width, .height = job.height, .visible = false, .vsync = false});
  screen.background = job.background;
  setView(View(static_cast<float>(job.width), static_cast<float>(job.height)));
  Orvane::AppInit::Initialize();
  // The server's data is looked for beside the first folder of resources: for data/game that is
  // data/server. Without it the local content is not loaded.
  if (const auto data = job.data[0].parent_path(); std::filesystem::exists(data / "server"))
    Orvane::loadLocalContent(data);
  if (job.path.starts_with("Scenes/")) {
    // Cuts off the seven characters of "Scenes/", so "Scenes/Title" builds the scene "Title".
    buildScene(world, job.path.substr(7));
  } else {
    // A template is put below a canvas of the layout's size, which is created here for it.
    Object& canvas = world.create("Canvas");
    canvas.setSize({View::layoutWidth, View::layoutHeight});
    canvas.add<Canvas>();
    Template(job.path).instantiate(&canvas);
  }
  // Half a second makes 15 steps, the default of one second 30. The time per step is fixed, so the
  // result does not depend on how fast the machine draws.
  constexpr float frame = 1 / 30.f;
  // At least two frames, because layouts settle in the first one.
  for (int i = 0; i < 2 || static_cast<float>(i) * frame < job.seconds; ++i) world.step(frame);
  const auto png = screen.shot(world)->encodePng();
  std::ofstream out(job.file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
  // Forces the buffered bytes out before asking. A file that could not be opened shows up here
  // too, because the stream stays in its failed state.
  if (!out.flush()) throw std::runtime_error("cannot write " + job.file);
}

}  // namespace

int main(int count, char** arguments) {
  const auto job = readArguments(count, arguments);
  if (!job) {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
  try {
    draw(*job);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
