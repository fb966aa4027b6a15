/*
 * Renders figures into a hidden window and saves the shot as a PNG. makeStrip loads the figures
 * through figureOf, turns the names into a list of frames, and lays these out in a grid of equal
 * cells. The data folder is added before the first figure is looked up. The window is opened only
 * after all figures are known, because the largest width and height set the cell.
 */
#include <cstdio>
#include <fstream>

#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/object/World.h"
#include "engine/platform/Resources.h"
#include "engine/skeleton/Skeleton.h"

// Draws animations as strips of frames into one picture:
//   strip DATA OUT.png 200 8 monster/hinobil:st_stand monster/hinobil:st_attack btn_login:btn_wait
// Here a frame is 200 pixels high, and a row has 8 frames. A name without ":" shows the figure in its set-up
// pose; such figures stand side by side.
namespace {

namespace fs = std::filesystem;
using namespace engine;

// Finds a built-in figure, or one in a bundle of its own, which it mounts.
std::shared_ptr<const SkeletonData> figureOf(const fs::path& data, const std::string& name) {
  const std::size_t slash = name.rfind('/');
  std::string path = "Skeletons/" + name;
  if (slash != std::string::npos) {
    // monster/hinobil becomes bundle:monster/hinobil/hinobil, as the last part of the name is also
    // the name of the figure inside its bundle.
    path = "bundle:" + name + name.substr(slash);
    for (const auto& file : fs::directory_iterator(data / "assets/Android" / name.substr(0, slash)))
      if (file.path().filename().string().starts_with(name.substr(slash + 1) + "_"))  // and the checksum
        resources().mountBundle(name, file);
  }
  SkeletonFile file;
  TextForm<SkeletonFile>::parse(file, path);
  if (!file.data) throw std::runtime_error("there is no figure " + name);
  return file.data;
}

struct Frame {
  std::shared_ptr<const SkeletonData> figure;
  std::string animation;  // empty: the set-up pose
  float time = 0;
};

void makeStrip(const fs::path& data, const std::string& out, int height, int columns,
               const std::vector<std::string>& names) {
  resources().addFolder(data / "game");
  World world;
  std::vector<Frame> frames;
  // Starts above 0, since the height is a divisor below.
  Vec2 cell{1, 1};  // in design units
  for (const std::string& name : names) {
    // Without a colon, find gives npos, and the limit makes the whole name the figure.
    const std::size_t colon = std::min(name.find(':'), name.size());
    const auto figure = figureOf(data, name.substr(0, colon));
    cell = {std::max(cell.x, figure->size.x * 1.25f), std::max(cell.y, figure->size.y * 1.25f)};
    if (colon == name.size()) {
      frames.push_back({figure});
      continue;
    }
    const std::string animation = name.substr(colon + 1);
    const auto* found = figure->findAnimation(animation);
    if (!found) throw std::runtime_error("there is no animation " + name);
    // Spreads the frames from the start to the very end: 8 columns over a length of 1.4 show 0,
    // 0.2 and so on up to 1.4. A single column shows only the start.
    for (int i = 0; i < columns; ++i)
      frames.push_back(
          {figure, animation,
           found->length * static_cast<float>(i) / static_cast<float>(std::max(1, columns - 1))});
  }

  const int rows = (static_cast<int>(frames.size()) + columns - 1) / columns;
  // With a height of 200, a cell of 125 x 150 units has scale 1.33 and becomes 166 pixels wide.
  const float scale = static_cast<float>(height) / cell.y;
  Screen screen({.title = "strip",
                 .width = static_cast<int>(cell.x * scale) * columns,
                 .height = height * rows,
                 .visible = false,
                 .vsync = false});
  screen.shot(world);  // sets the view
  Object& strip = world.create("Strip");
  strip.add<Canvas>();
  strip.setScale(scale / view().pixelsPerUnit());
  Object &grounds = strip.addChild("Grounds"), &figures = strip.addChild("Figures");
  for (int i = 0; i < rows * columns; ++i) {
    const int column = i % columns, row = i / columns;
    // Centres the grid on the origin, with row 0 at the top: of 8 columns, column 0 lies 3.5 cells
    // to the left.
    const Vec2 middle{(static_cast<float>(column) - static_cast<float>(columns - 1) / 2) * cell.x,
                      (static_cast<float>(rows - 1) / 2 - static_cast<float>(row)) * cell.y};
    Object& ground = grounds.addChild("Ground");
    ground.setSize(cell);
    ground.setLocalPosition(middle);
    ground.add<Image>().color = Color::rgba((column + row) % 2 ? 0xbed8cdff : 0xcde4d6ff);
    if (i >= static_cast<int>(frames.size())) continue;
    const Frame& frame = frames[static_cast<std::size_t>(i)];
    // Standing figures have their origin at their feet, others in their middle. This centres both.
    const int center = frame.figure->findBone("p_center");
    const float up = center < 0 ? 0 : frame.figure->setup()[static_cast<std::size_t>(center)].ty;
    Object& place = figures.addChild("Figure");
    place.setLocalPosition(middle - Vec2{0, up});
    Skeleton& shown = place.add<Skeleton>();
    shown.setData(frame.figure);
    if (frame.animation.empty()) continue;
    shown.play(frame.animation, false);
    shown.step(frame.time);
  }
  // Updates the world without moving time on, so the poses stay at their frame times.
  world.step(0);
  const auto png = screen.shot(world)->encodePng();
  std::ofstream file(out, std::ios::binary);
  file.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
  // A failed open or write leaves the stream in a failed state, so this one check finds both.
  if (!file.flush()) throw std::runtime_error("cannot write " + out);
}

}  // namespace

int main(int count, char** values) {
  const std::vector<std::string> words(values + 1, values + count);
  if (words.size() < 5) {
    std::fprintf(stderr, "usage: strip DATA OUT.png HEIGHT COLUMNS FIGURE[:ANIMATION]...\n");
    return 2;
  }
  try {
    // stoi throws for text that does not begin with a number, and the handler below reports it.
    // The minimum of 1 column keeps the divisions by columns valid.
    makeStrip(words[0], words[1], std::stoi(words[2]), std::max(1, std::stoi(words[3])),
              {words.begin() + 4, words.end()});
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "strip: %s\n", fault.what());
    return 1;
  }
}
