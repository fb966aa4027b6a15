/*
 * Draws small scenes through the real painter and compares pixels, window sizes or counts of calls
 * with values worked out by hand. Most tests add Paint or Image components to the fixture's world,
 * take a picture with shot() and read it by row and column. Row 0 is the bottom row and the
 * world's origin lies at column 270, row 480 of the 540 x 960 window. Functions given to Paint
 * hold references to a test's locals, so these must live as long as anything is drawn.
 */
#include <SDL.h>

#include <array>
#include <atomic>
#include <random>

#include "engine/draw/Image.h"
#include "tests/Picture.h"

namespace engine {
namespace {

std::shared_ptr<Texture> plain(std::uint32_t colour) {
  auto texture = std::make_shared<Texture>(8, 8);
  texture->fill(colour);
  return texture;
}

// Red is in the lowest byte, so channel 0 of 0x80402010 is 16 and channel 2, blue, is 64.
int channel(std::uint32_t pixel, int index) { return static_cast<int>(pixel >> (8 * index) & 255); }

// The painter joins parts with the same texture into one call. That must not change the picture: opaque boxes
// of five textures, some of them clipped, must cover each other as if each were drawn separately.
TEST_F(PictureTest, JoinedCallsKeepTheOrder) {
  const std::array<std::shared_ptr<Texture>, 5> textures = {
      plain(0xff0000ff), plain(0xff00ff00), plain(0xffff0000), plain(0xff00ffff), plain(0xffffff00)};
  Texture expected(540, 960);
  expected.fill(0xff000000);
  // The fixed seed gives the same boxes in every run, so a failure can be repeated.
  std::mt19937 random(7);
  const auto any = [&](int most) { return static_cast<int>(random() % static_cast<unsigned>(most)); };
  struct Box {
    Rect rect;
    Sprite sprite;
    std::optional<Rect> clip;
  };
  std::vector<Box> boxes;
  for (int i = 0; i < 400; ++i) {
    const auto& texture = textures[static_cast<std::size_t>(any(5))];
    // Whole numbers put each edge on the border between two pixels. Nothing is smoothed there, and
    // the comparison can be exact. Every seventh box may be up to 200 wide, the others up to 40.
    Box box{{static_cast<float>(any(500) - 270), static_cast<float>(any(900) - 480),
             static_cast<float>(1 + any(i % 7 == 0 ? 200 : 40)), static_cast<float>(1 + any(40))},
            Sprite::whole(texture, ""),
            {}};
    if (any(4) == 0) box.clip = Rect{-100, -200, 250, 300};
    // A box may reach past the window, for example from 229 to 429 where the window ends at 270.
    // The reference must be cut there, or fill_n would write beyond the row.
    const Rect seen = box.rect.intersect(box.clip.value_or(Rect{-270, -480, 540, 960}));
    for (int y = 0; y < static_cast<int>(seen.h); ++y)
      std::fill_n(expected.row(static_cast<int>(seen.y) + 480 + y) + static_cast<int>(seen.x) + 270,
                  static_cast<int>(seen.w), texture->row(0)[0]);
    boxes.push_back(std::move(box));
  }
  add<Paint>({}, {}).paint = [&](Painter& painter, const Affine&, Color) {
    for (const Box& box : boxes) {
      if (box.clip) painter.pushClip(*box.clip);
      painter.plain(box.sprite, {}, box.rect, Color());
      if (box.clip) painter.popClip();
    }
  };
  const auto drawn = shot();
  // Counts the differing pixels, so that a fault gives one message and not up to 518400.
  int wrong = 0;
  for (int y = 0; y < 960; ++y)
    for (int x = 0; x < 540; ++x) wrong += drawn->row(y)[x] != expected.row(y)[x];
  EXPECT_EQ(wrong, 0);
}

// Checks mixing towards a colour, additive drawing, tint and transparency against their formulas.
TEST_F(PictureTest, ColoursMixAsTheyShould) {
  screen.background = Color::rgba(0x204060ff);
  // Premultiplied: a quarter blue, half transparent.
  const Sprite half = Sprite::whole(plain(0x80402010), "");
  struct Case {
    Color tint, flash;
    bool additive;
    std::array<float, 3> expected;  // 0 to 255
  };
  const float seen = 128.f / 255;
  // The picture's colour is already multiplied by its alpha, so only the ground is scaled. For red
  // that is 16 + 32 * (1 - 0.502), about 32.
  const auto over = [&](float picture, float ground) { return picture + ground * (1 - seen); };
  // The second case halves the alpha, so red is 16 * 0.5 = 8 and the ground keeps 1 - seen / 2.
  // The additive case leaves the ground whole: 16 + 32 = 48. A flash mixes towards its colour
  // times the picture's alpha: a quarter of white gives red 16 * 0.75 + 128 * 0.25 = 12 + 32.
  const Case cases[] = {
      {{1, 1, 1, 1}, {0, 0, 0, 0}, false, {over(16, 32), over(32, 64), over(64, 96)}},
      {{1, 0.5f, 0, 0.5f},
       {0, 0, 0, 0},
       false,
       {8 + 32 * (1 - seen / 2), 8 + 64 * (1 - seen / 2), 96 * (1 - seen / 2)}},
      {{1, 1, 1, 1}, {0, 0, 0, 0}, true, {48, 96, 160}},
      {{1, 1, 1, 1}, {1, 0, 0, 1}, false, {over(128, 32), over(0, 64), over(0, 96)}},
      {{1, 1, 1, 1}, {1, 1, 1, 0.25f}, false, {over(12 + 32, 32), over(24 + 32, 64), over(48 + 32, 96)}},
  };
  for (const Case& c : cases) {
    Paint& paint = add<Paint>({}, {});
    paint.paint = [&](Painter& painter, const Affine&, Color) {
      painter.setAdditive(c.additive);
      painter.setFlash(c.flash);
      painter.plain(half, {}, {-50, -50, 100, 100}, c.tint);
    };
    const std::uint32_t pixel = shot()->row(480)[270];
    for (int i = 0; i < 3; ++i)
      EXPECT_NEAR(channel(pixel, i), c.expected[static_cast<std::size_t>(i)], 2)
          << "case " << &c - cases << " channel " << i;
    // Otherwise this picture would still lie under that of the next case and change its ground.
    paint.object().destroy();
  }
}

// Draws a ring with coloured quarters and a nine-slice frame in every way of filling a rectangle.
TEST_F(PictureTest, Images) {
  auto page = std::make_shared<Texture>(64, 64);
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x) {
      // The distance to the nearest edge decides. The frame is 12 pixels wide, the same as the
      // borders set below, so a wrongly stretched border shows in the colours.
      const bool frame = std::min({x, y, 63 - x, 63 - y}) < 12;
      page->row(y)[x] = frame ? (x < 32 ? 0xff3060f0 : 0xfff08030) : (y < 32 ? 0xff40c060 : 0xffe0e0e0);
    }
  Sprite::Data data;
  data.texture = page;
  data.w = data.h = 64;
  data.density = 2;
  data.left = data.right = data.top = data.bottom = 12;
  const Sprite sprite(std::make_shared<const Sprite::Data>(data));
  screen.background = Color::rgba(0xfff4dcff);

  float y = 420;
  const auto row = [&](auto set) {
    // The sizes are the sprite's own (64 pixels at density 2), a wide one, a tall one, and one of
    // 9 units, which is narrower than both side borders together (24 pixels, or 12 units).
    for (const Vec2 size : {Vec2{32, 32}, Vec2{160, 60}, Vec2{50, 90}, Vec2{9, 60}}) {
      // The lambda is generic, so each type of `set` has its own x. The loop over the fills passes
      // one type three times, and therefore x must go back to -230 after the last size.
      static float x = -230;
      Image& image = add<Image>({x + size.x / 2, y}, size);
      image.sprite = sprite;
      set(image);
      x += size.x + 30;
      if (size.x == 9) x = -230;
    }
    // Nine rows fit this way, from 420 down to -420.
    y -= 105;
  };
  row([](Image&) {});
  row([](Image& image) { image.type = Image::Type::simple; });
  row([](Image& image) { image.type = Image::Type::tiled; });
  row([](Image& image) { image.aspect = true; });
  row([](Image& image) { image.object().setAngle(15); });
  for (const auto fill : {Painter::Fill::left, Painter::Fill::top, Painter::Fill::radial})
    row([&](Image& image) {
      image.type = Image::Type::filled;
      image.fill = fill;
      image.amount = 0.7f;
    });
  // Without a sprite the image is a plain box in its colour, here half transparent.
  row([](Image& image) {
    image.sprite = {};
    image.color = Color::rgba(0x40608080);
  });
  expectGolden("images");
}

TEST_F(PictureTest, WhatIsHiddenOrHasNotChangedIsNotDrawn) {
  int behind = 0;
  add<Paint>({}, {}).paint = [&](Painter&, const Affine&, Color) { ++behind; };
  // Added after the counting Paint, so it lies in front and covers the entire window.
  Image& cover = add<Image>({}, {540, 960});
  cover.opaque = true;
  // The step comes first, so that new objects have started. The result tells whether anything was
  // drawn.
  const auto draw = [this] {
    world.step(1 / 30.f);
    return screen.draw(world);
  };
  draw();
  EXPECT_EQ(behind, 0);

  const auto page = std::make_shared<Texture>(8, 8);
  Image& front = add<Image>({}, {50, 50});
  // The order matters: the first change puts the page on show, and only then can filling the page
  // change what is seen. The last one returns to the old size, but must still cause a drawing.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"something new", [&] { front.sprite = Sprite::whole(page, ""); }},
      {"a changed picture", [&] { page->fill(0xff0000ff); }},
      {"a step aside",
       [&] {
         front.object().setLocalPosition({10, 0});
       }},
      {"another size of the window", [&] { screen.resize(500, 960), screen.resize(540, 960); }},
  };
  for (const auto& [what, change] : changes) {
    change();
    EXPECT_TRUE(draw()) << what;
    EXPECT_FALSE(draw()) << what;
  }
  EXPECT_EQ(behind, 0);

  // Each one breaks a condition for hiding what lies behind: full alpha, covering the whole
  // window, and the promise to be opaque. Alpha and scale are put back after each round. `opaque`
  // is not, so its case must stay last.
  const std::function<void()> openings[] = {
      [&] { cover.color.a = 0.9f; }, [&] { cover.object().setScale(0.9f); }, [&] { cover.opaque = false; }};
  for (const auto& open : openings) {
    open();
    behind = 0;
    draw();
    EXPECT_EQ(behind, 1);
    cover.color.a = 1;
    cover.object().setScale(1);
  }
}

// In a window with less than one pixel a unit.
TEST_F(PictureTest, ThinLinesNeverVanish) {
  screen.resize(387, 688);
  constexpr int lines = 40;
  add<Paint>({}, {}).paint = [](Painter& painter, const Affine& toWorld, Color) {
    for (int i = 0; i < lines; ++i) {
      // A unit is about 0.717 pixels here, so a line could slip between two pixel centres. The odd
      // spacing of 10.1 units lets the lines fall on many different fractions of a pixel.
      const float at = static_cast<float>(i) * 10.1f - 200;
      painter.box(toWorld, {at, 210, 1, 20}, Color());
      painter.box(toWorld, {210, at, 20, 1}, Color());
    }
  };
  const auto picture = shot();
  int upright = 0, level = 0;
  // Counts only the step from black to a line, so a line that covers two pixels still counts once.
  const auto begins = [&](int x, int y, int beforeX, int beforeY) {
    return picture->row(y)[x] != 0xff000000 && picture->row(beforeY)[beforeX] == 0xff000000;
  };
  // Row 502 is at about 221 units, in the middle of the upright lines (210 to 230). Column 351
  // crosses the level ones in the same way.
  for (int x = 1; x < 387; ++x) upright += begins(x, 502, x - 1, 502);
  for (int y = 1; y < 688; ++y) level += begins(351, y, 351, y - 1);
  EXPECT_EQ(upright, lines);
  EXPECT_EQ(level, lines);
}

// The offscreen display has 1024 x 768 pixels, and 40 are left for the window's title.
TEST(ScreenTest, TheWindowBeginsWithWhatFitsTheDisplay) {
  // SDL reads this when its video starts, so it must be set before a Screen is made.
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  const struct {
    int width, height;
    SDL_Rect expected;
  } cases[] = {
      {540, 960, {307, 0, 409, 728}},   // smaller
      {540, 700, {242, 14, 540, 700}},  // as it is
      {270, 320, {242, 44, 540, 640}},  // twice as large
  };
  for (const auto& [width, height, expected] : cases) {
    const Screen screen({.title = "test", .width = width, .height = height, .vsync = false});
    SDL_Rect place{};
    SDL_GetWindowPosition(screen.window(), &place.x, &place.y);
    SDL_GetWindowSize(screen.window(), &place.w, &place.h);
    EXPECT_TRUE(SDL_RectEquals(&place, &expected))
        << place.x << ' ' << place.y << ' ' << place.w << ' ' << place.h;
  }
}

TEST(ScreenTest, WithoutADisplayNoWindowIsOpened) {
  if (std::filesystem::exists("/dev/dri")) GTEST_SKIP() << "SDL may draw on this machine's console";
  // Another test in this process may have chosen the offscreen driver, which needs no display.
  unsetenv("SDL_VIDEODRIVER");
  for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY"}) setenv(name, "nowhere", 1);
  EXPECT_THROW(Screen({.title = "test"}), std::runtime_error);
}

// In a window of one pixel a unit the half-sized copy is enough. The full size is only decoded when the
// picture is enlarged.
TEST_F(PictureTest, LargePicturesAreDecodedAsOftenAsNeeded) {
  // Atomic, so that the count is right even if the decoder runs on another thread.
  std::atomic<int> decodings = 0;
  const auto page = std::make_shared<Texture>(1600, 1600, [&decodings] {
    ++decodings;
    auto whole = std::make_shared<Texture>(1600, 1600);
    for (int y = 0; y < 1600; ++y)
      for (int x = 0; x < 1600; ++x) whole->row(y)[x] = x < 200 ? 0xff0000ff : 0xffff0000;
    return whole;
  });
  Sprite::Data data;
  data.texture = page;
  // The sprite shows 400 of the page's 1600 columns. The colours meet at column 200, which is the
  // middle of the image and so column 270 of the window.
  data.w = data.h = 400;
  data.density = 2;
  Image& image = add<Image>({0, 0}, {200, 200});
  image.sprite = Sprite(std::make_shared<const Sprite::Data>(data));
  const auto look = [&] {
    for (int i = 0; i < 5; ++i) screen.draw(world);
    const auto picture = shot();
    // The pixels next to the border are left out, since filtering may mix the two colours there.
    EXPECT_EQ(picture->row(480)[268], 0xff0000ffu);
    EXPECT_EQ(picture->row(480)[271], 0xffff0000u);
    return decodings.load();
  };
  EXPECT_EQ(look(), 1);
  // Now 400 columns fill 500 pixels, more than the 200 of the half-sized copy can give. Back at
  // scale 1 nothing may be decoded again.
  image.object().setScale(2.5f);
  EXPECT_EQ(look(), 2);
  image.object().setScale(1);
  EXPECT_EQ(look(), 2);
}

// Every decoding may delay a frame. A picture that grows from nothing must be decoded only once (a large one
// only in half size), and a flash must not cause the full size to be decoded.
TEST_F(PictureTest, APageIsDecodedOnceWhileItGrows) {
  struct Case {
    int side;
    int wholes, halves;
  };
  for (const Case& c : {Case{1024, 0, 1}, Case{800, 1, 0}}) {
    std::atomic<int> wholes = 0, halves = 0;
    const auto decoder = [](int side, std::atomic<int>& count) {
      return [side, &count] {
        ++count;
        auto picture = std::make_shared<Texture>(side, side);
        // The upper half stays transparent, which the flash needs further down.
        for (int y = 0; y < side / 2; ++y) std::fill_n(picture->row(y), side, 0xff0000ff);  // the lower half
        return picture;
      };
    };
    const auto page =
        std::make_shared<Texture>(c.side, c.side, decoder(c.side, wholes), decoder(c.side / 2, halves));
    page->want(2);
    float side = 0;
    Color flash{0, 0, 0, 0};
    Paint& paint = add<Paint>({}, {});
    paint.paint = [&](Painter& painter, const Affine&, Color) {
      painter.setFlash(flash);
      painter.plain(Sprite::whole(page, ""), {}, {-side / 2, -side / 2, side, side}, Color());
    };
    // The largest share is half the side, 512 pixels for the page of 1024, which its half size
    // still fills one to one.
    for (const float share : {0.05f, 0.2f, 0.5f}) {
      side = static_cast<float>(c.side) * share;
      // Row 472 is 8 below the middle. Even the smallest picture, 40 units high, reaches 20 below
      // it.
      EXPECT_EQ(shot()->row(472)[270], 0xff0000ffu);
    }
    EXPECT_EQ(std::pair(wholes.load(), halves.load()), std::pair(c.wholes, c.halves)) << c.side;

    // A full green flash recolours the opaque lower half. The transparent upper half must leave
    // the black ground as it is.
    flash = {0, 1, 0, 1};
    const auto picture = shot();
    EXPECT_EQ(picture->row(478)[270], 0xff00ff00u);
    EXPECT_EQ(picture->row(482)[270], 0xff000000u);
    EXPECT_EQ(wholes, c.wholes) << c.side;
    // The function refers to locals of this round, so it must be gone before they are.
    paint.object().destroy();
  }
}

}  // namespace
}  // namespace engine
