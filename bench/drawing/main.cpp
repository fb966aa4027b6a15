/*
 * Builds one of six scenes by name, steps and draws it frame by frame, and prints the mean time as
 * a bare number. discs paints the shared pictures, sprites scatters turning images over the
 * canvas, and rows builds a clipped list of 500 rows, whose labels Counting can rewrite. Movement
 * depends on the number of frames and not on real time, so a slow run draws the same pictures as a
 * fast one.
 */
#include <fmt/format.h>

#include <chrono>
#include <cstdlib>
#include <string>

#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/object/World.h"
#include "engine/text/Text.h"

// Measures the milliseconds for each frame of a scene, without a window. love/main.lua draws the same scene
// with LÖVE, and `compare` runs both alternately.

namespace {

using namespace engine;

constexpr int frames = 200, warmUp = 30;

// Soft discs in sixteen colours, in one texture.
std::vector<Sprite> discs() {
  // Each disc of 64 pixels gets a cell of 66, so a margin of one pixel keeps its neighbours out
  // when a turned sprite is sampled between pixels. Disc 5 has its corner at 67, 67.
  auto page = std::make_shared<Texture>(4 * 66, 4 * 66);
  std::vector<Sprite> sprites;
  for (int i = 0; i < 16; ++i) {
    const int left = i % 4 * 66 + 1, upper = i / 4 * 66 + 1;
    for (int y = 0; y < 64; ++y)
      for (int x = 0; x < 64; ++x) {
        const float far = std::hypot(static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f);
        // Opaque up to 24 pixels from the centre, then fading to nothing at 32: at a distance of
        // 28 the alpha is 127. The centre is 31.5 because the pixels run from 0 to 63.
        const auto alpha = static_cast<std::uint32_t>(std::clamp((32 - far) / 8, 0.f, 1.f) * 255);
        // The colour is scaled by alpha, so no channel exceeds it, as premultiplied alpha
        // requires. Disc 0 gets a shade of 0, disc 15 the full alpha.
        const std::uint32_t shade = alpha * static_cast<std::uint32_t>(i) / 15;
        // The texture's rows count from the opposite end to `upper`: with a height of 264, the top
        // line of disc 0 goes to row 262.
        page->row(page->height() - 1 - upper - y)[left + x] =
            alpha << 24 | alpha << 16 | shade << 8 | alpha / 2;
      }
    Sprite::Data data;
    data.name = std::to_string(i);
    data.texture = page;
    data.x = left;
    data.y = upper;
    data.w = data.h = 64;
    sprites.emplace_back(std::make_shared<const Sprite::Data>(std::move(data)));
  }
  // Called once, after all sixteen discs have been painted.
  page->changed();
  return sprites;
}

class Turning : public Component {
 public:
  void frame() override { object().setAngle(object().angle() + 3); }
};

void sprites(Object& canvas, int count) {
  const auto pictures = discs();
  for (int i = 0; i < count; ++i) {
    Object& one = canvas.addChild("Sprite");
    // The multipliers scatter the images over 540 by 960 without random numbers, so each run has
    // the same layout. Image 100 lies at 190, -20.
    one.setAnchoredPosition({static_cast<float>(i * 37 % 540 - 270), static_cast<float>(i * 91 % 960 - 480)});
    one.setAngle(static_cast<float>(i * 7));
    one.setSize({64, 64});
    one.add<Image>().sprite = pictures[static_cast<std::size_t>(i % 16)];
    one.add<Turning>();
  }
}

// Writes a new number into each text in every frame.
class Counting : public Component {
 public:
  // Plain pointers: the labels must live at least as long as this component.
  std::vector<Text*> texts;
  void frame() override {
    ++count_;
    for (std::size_t i = 0; i < texts.size(); ++i)
      texts[i]->text = "経験値 " + std::to_string(count_ * 7 + static_cast<int>(i));
  }

 private:
  int count_ = 0;
};

// `pitch` is the distance between rows: 88 makes a scrolling list with eleven visible rows, 1.92 makes all
// rows visible.
void rows(Object& canvas, float pitch, bool changing) {
  const auto pictures = discs();
  Object& view = canvas.addChild("View");
  view.setSize({540, 960});
  view.add<ClipRect>();
  std::vector<Text*> texts;
  for (int i = 0; i < 500; ++i) {
    Object& row = view.addChild("Row");
    row.setSize({500, pitch * 0.9f});
    // The centre of row 0 lies half a pitch below the view's upper edge, at 436 for a pitch of 88.
    // Row 10 is at -444 and just reaches over the lower edge at -480; row 11 is wholly outside.
    row.setAnchoredPosition({0, 480 - pitch * (static_cast<float>(i) + 0.5f)});
    row.add<Image>().color = Color::rgba(0x406080ff);
    Object& icon = row.addChild("Icon");
    // Icons and labels keep their size whatever the pitch, so in the dense scenes they overlap
    // heavily.
    icon.setSize({64, 64});
    icon.setAnchoredPosition({-210, 0});
    icon.add<Image>().sprite = pictures[static_cast<std::size_t>(i % 16)];
    for (int line = 0; line < 2; ++line) {
      Object& label = row.addChild("Text");
      label.setSize({380, 30});
      label.setAnchoredPosition({40, line == 0 ? 18.f : -18.f});
      Text& text = label.add<Text>();
      text.align = Align::middleLeft;
      text.size = line == 0 ? 24 : 18;
      text.text = "経験値 " + std::to_string(i);
      texts.push_back(&text);
    }
  }
  if (changing) canvas.add<Counting>().texts = texts;
}

}  // namespace

int main(int count, char** arguments) {
  const std::string scene = count > 1 ? arguments[1] : "";
  World world;
  // With vsync the display's rate would limit the frames and hide the real cost.
  Screen screen({.title = scene, .visible = false, .vsync = false});
  screen.restless = true;
  Object& canvas = world.create("Canvas");
  canvas.add<Canvas>();
  if (scene == "sprites1000")
    sprites(canvas, 1000);
  else if (scene == "sprites5000")
    sprites(canvas, 5000);
  else if (scene == "list-changing" || scene == "list-still")
    rows(canvas, 88, scene == "list-changing");
  else if (scene == "dense-changing" || scene == "dense-still")
    rows(canvas, 1.92f, scene == "dense-changing");
  else {
    fmt::print(stderr,
               "scenes: sprites1000 sprites5000 list-changing list-still dense-changing dense-still\n");
    return 2;
  }
  using Clock = std::chrono::steady_clock;
  auto start = Clock::now();
  for (int i = -warmUp; i < frames; ++i) {
    // The clock starts again after 30 frames, so that work done once, such as the first drawing of
    // glyphs and textures, stays out of the mean over the following 200.
    if (i == 0) start = Clock::now();
    world.step(1 / 30.f);
    screen.draw(world);
  }
  fmt::print("{:.2f}\n", std::chrono::duration<double, std::milli>(Clock::now() - start).count() / frames);
}
