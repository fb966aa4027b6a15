/*
 * Times how long the frame thread takes to step and to draw fifty animated skeletons, and can save
 * a picture of them. The bundles found in the data folder are mounted first, since each skeleton's
 * file is read from its bundle. The figures are then placed and set playing, and the two halves of
 * each frame are timed apart.
 */
#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <vector>

#include "bench/Measure.h"
#include "engine/draw/Screen.h"
#include "engine/object/World.h"
#include "engine/platform/Resources.h"
#include "engine/skeleton/Skeleton.h"

// Measures fifty monsters that stand and breathe, of as many types as there are:
//   bench-skeletons [FILE.png]
int main(int count, char** arguments) {
  using namespace engine;
  const std::filesystem::path data = BUILD_DIR "/data";
  resources().addFolder(data / "game");
  World world;
  Screen screen({.title = "Skeletons", .visible = false, .vsync = false});
  screen.background = Color::rgba(0xbfe3d0ff);

  std::vector<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator(data / "assets/Android/monster")) {
    std::string name = file.path().filename();
    // Cuts the name at its last underscore: "a_b_c" becomes "a_b". A name without one makes resize
    // throw.
    name.resize(name.rfind('_'));
    resources().mountBundle("monster/" + name, file.path());
    if (name != "thumbnail") names.push_back(name);
  }
  // A directory lists its files in no fixed order; sorting puts the same figures in the same
  // places on each run.
  std::sort(names.begin(), names.end());
  std::size_t bones = 0;
  for (int i = 0; i < 50 && !names.empty(); ++i) {
    Object& object = world.create("Monster");
    // Six in a row, 88 apart: for i = 7, x is 1 * 88 - 220 = -132 and y is 380 - 98 = 282.
    object.setLocalPosition({static_cast<float>(i % 6) * 88 - 220, 380 - static_cast<float>(i / 6) * 98});
    object.setScale(0.45f);
    const std::string& name = names[static_cast<std::size_t>(i) % names.size()];
    SkeletonFile file;
    TextForm<SkeletonFile>::parse(file, "bundle:monster/" + name + "/" + name);
    Skeleton& monster = object.add<Skeleton>();
    monster.setData(file.data);
    monster.play("st_stand", true);
    bones += monster.data().bones.size();
  }

  // The thread's own time does not depend on other programs.
  constexpr int frames = 200;
  double stepping = 0, drawing = 0;
  for (int i = -20; i < frames; ++i) {  // the first frames load pictures
    const double start = threadMilliseconds();
    world.step(1 / 30.f);
    const double stepped = threadMilliseconds();
    screen.draw(world);
    if (i < 0) continue;
    stepping += stepped - start;
    drawing += threadMilliseconds() - stepped;
  }
  fmt::print("50 skeletons, {} bones: {:.2f} ms a frame, {:.2f} of them drawing\n", bones,
             (stepping + drawing) / frames, drawing / frames);
  if (count > 1) {
    const auto png = screen.shot(world)->encodePng();
    std::FILE* out = std::fopen(arguments[1], "wb");
    if (!out) return 1;
    std::fwrite(png.data(), 1, png.size(), out);
    std::fclose(out);
  }
}
