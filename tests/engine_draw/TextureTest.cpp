#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/draw/Sheets.h"
#include "engine/draw/View.h"
#include "engine/platform/Resources.h"

namespace engine {
namespace {

void write(const std::filesystem::path& file, std::string_view bytes) {
  std::filesystem::create_directories(file.parent_path());
  std::ofstream(file, std::ios::binary).write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
}

// A view without a copy: the bytes must outlive it. A temporary does so until the end of the
// statement that uses it.
std::string_view text(const std::vector<std::uint8_t>& bytes) {
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

TEST(TextureTest, RectanglesCountFromTheLowerLeftAndStayInside) {
  Texture from(4, 4), to(4, 4);
  for (int y = 0; y < 4; ++y)
    for (int x = 0; x < 4; ++x) from.row(y)[x] = static_cast<std::uint32_t>(10 * y + x);
  to.fill(99);
  // Both sides are clipped. Of the nine columns from 2 on only 2 and 3 exist, and column 2 would
  // land at -1. Of the two rows, the second would land at 4. What remains is the pixel (3, 1), 10
  // * 1 + 3 = 13, at (0, 3).
  to.copyRect(from, 2, 1, 9, 2, -1, 3);
  EXPECT_EQ(to.row(3)[0], 13u);
  EXPECT_EQ(to.row(3)[1], 99u);
  EXPECT_EQ(to.row(2)[0], 99u);
}

TEST(TextureTest, PicturesSurviveAFileAndDamagedOnesAreNone) {
  Texture picture(3, 2);
  picture.row(0)[0] = 0xff0000ff;
  // No colour exceeds the alpha of 0x80, as a premultiplied pixel requires. It must come back
  // exactly.
  picture.row(1)[2] = 0x80804020;  // half transparent
  const auto png = picture.encodePng();
  const auto read = Texture::decode(png);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->row(0)[0], 0xff0000ffu);
  EXPECT_EQ(read->row(1)[2], 0x80804020u);
  EXPECT_FALSE(Texture::decode(std::span(png).first(png.size() / 2)));
  EXPECT_FALSE(Texture::decode({}));
}

TEST(SheetsTest, SpritesOfSharedPagesAndStandIns) {
  const std::filesystem::path data = std::filesystem::path(BUILD_DIR) / "test-sheets";
  // Files of an earlier run must not take part.
  std::filesystem::remove_all(data);
  Texture page(64, 32);
  write(data / "T/page1.png", text(page.encodePng()));
  write(data / "T/white.sheet", "page\tT/page1\t64\t32\nsprite\twhite\t60\t1\t2\t2\t1\t0\t0\t0\t0\n");
  // After the name come x, y, width, height, density and four borders. B has 20 x 10 pixels at
  // density 2, so its size is 10 x 5. It stands before A to show that the file's order is kept.
  write(data / "T/one.sheet",
        "page\tT/page1\t64\t32\nsprite\tB\t1\t1\t20\t10\t2\t3\t3\t3\t3\n"
        "sprite\tA\t30\t1\t4\t4\t1\t0\t0\t0\t0\n");
  write(data / "T/two.sheet", "page\tT/page1\t64\t32\nsprite\tC\t30\t1\t4\t4\t1\t0\t0\t0\t0\n");
  // 30 + 400 goes beyond the page's 64 columns, and then the sheet as a whole is empty.
  write(data / "T/outside.sheet", "page\tT/page1\t64\t32\nsprite\tC\t30\t1\t400\t4\t1\t0\t0\t0\t0\n");
  write(data / "T/lost.sheet", "page\tT/none\t64\t32\nsprite\tC\t0\t0\t64\t32\t1\t0\t0\t0\t0\n");
  resources().addFolder(data);

  ASSERT_EQ(sheet("T/one").size(), 2u);
  // Paths ignore upper and lower case, unlike the names of sprites.
  const Sprite first = sheet("t/ONE").at(0);
  EXPECT_EQ(first.name(), "B");
  EXPECT_EQ(first.size(), (Vec2{10, 5}));
  EXPECT_TRUE(first.sliced());
  EXPECT_EQ(findSprite("T/two", "C")->texture, first->texture) << "a page is loaded once";
  EXPECT_FALSE(findSprite("T/one", "b")) << "names are exact";
  EXPECT_EQ(sprite("T/page1").size(), (Vec2{32, 16})) << "a picture without a sheet";
  // findSprite() gives null for an unknown name, but sprite() always has something to draw here.
  EXPECT_TRUE(sprite("T/one:missing")) << "a stand-in";
  EXPECT_TRUE(sheet("T/outside").empty());
  EXPECT_NE(findSprite("T/lost", "C")->texture->row(0)[0], 0u) << "a page that is missing shows itself";
}

TEST(ViewTest, TheLayoutIsWholeInEveryWindow) {
  struct Case {
    float width, height, scale;
    Rect world;
  };
  // The scale is the smaller of width / 540 and height / 960, and the spare room widens the world.
  // For 1080 x 2400 that is the smaller of 2 and 2.5, so the world is 540 x 1200 around the
  // origin.
  for (const Case& c :
       {Case{540, 960, 1, {-270, -480, 540, 960}}, Case{1080, 2400, 2, {-270, -600, 540, 1200}},
        Case{1920, 960, 1, {-960, -480, 1920, 960}}}) {
    const View view(c.width, c.height);
    EXPECT_EQ(view.scale(), c.scale);
    EXPECT_EQ(view.world(), c.world);
    // The window counts from its upper left, the world upwards from its middle.
    EXPECT_EQ(view.toWorld({0, 0}), (Vec2{c.world.x, c.world.top()}));
    EXPECT_EQ(view.toWindow(view.toWorld({30, 70})), (Vec2{30, 70}));
  }
}

}  // namespace
}  // namespace engine
