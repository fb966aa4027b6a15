#pragma once
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>

#include "engine/draw/Drawable.h"
#include "engine/draw/Screen.h"
#include "engine/object/World.h"

namespace engine {

// A drawable that a test can give its drawing code.
class Paint : public Drawable {
 public:
  std::function<void(Painter&, const Affine&, Color)> paint;
  void draw(Painter& painter, const Affine& toWorld, Color tint) override {
    if (paint) paint(painter, toWorld, tint);
  }
};

// A world that is really drawn, but without a window. A logged fault fails the test.
class PictureTest : public testing::Test {
 protected:
  PictureTest() {
    world.onFault = [](const std::string& fault) { ADD_FAILURE() << fault; };
    canvas.add<Canvas>();
    canvas.setSize({540, 960});
  }

  template <class T>
  T& add(Vec2 position, Vec2 size) {
    Object& made = canvas.addChild("Part");
    made.setSize(size);
    made.setAnchoredPosition(position);
    return made.add<T>();
  }

  std::shared_ptr<Texture> shot() {
    world.step(1 / 30.f);
    return screen.shot(world);
  }

  // Compares the drawing with the picture tests/golden/NAME.png. The result depends on the versions of Mesa
  // and FreeType (Debian 12: 22.3.6 and 2.12.1). If build/shots/NAME.png looks right, UPDATE_GOLDEN=1 stores
  // it as the new picture.
  void expectGolden(const std::string& name) {
    const auto drawn = shot();
    const std::filesystem::path folder = std::filesystem::path(BUILD_DIR) / "shots";
    const std::filesystem::path kept = std::filesystem::path(SOURCE_DIR) / "tests/golden" / (name + ".png");
    const auto png = drawn->encodePng();
    const auto save = [&](const std::filesystem::path& file) {
      std::filesystem::create_directories(file.parent_path());
      std::ofstream(file, std::ios::binary)
          .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
    };
    save(folder / (name + ".png"));
    if (std::getenv("UPDATE_GOLDEN")) save(kept);

    std::ifstream in(kept, std::ios::binary);
    const std::string bytes((std::istreambuf_iterator<char>(in)), {});
    const auto golden = Texture::decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
    ASSERT_TRUE(golden) << "no kept picture " << kept;
    ASSERT_EQ(golden->width(), drawn->width());
    ASSERT_EQ(golden->height(), drawn->height());
    // Edges may be rounded differently on other processors. An additional or missing character gives far more
    // differences.
    int differing = 0;
    for (int y = 0; y < drawn->height(); ++y)
      for (int x = 0; x < drawn->width(); ++x)
        for (int shift = 0; shift < 24; shift += 8)
          if (std::abs(static_cast<int>(drawn->row(y)[x] >> shift & 255) -
                       static_cast<int>(golden->row(y)[x] >> shift & 255)) > 16) {
            ++differing;
            break;
          }
    EXPECT_LE(differing, 25) << "look at " << folder / (name + ".png");
  }

  World world;
  Screen screen{{.title = "test", .visible = false, .vsync = false}};
  Object& canvas = world.create("Canvas");
};

}  // namespace engine
