/*
 * Checks the way from style parts and sheet descriptions to packed pages of pixels, and the
 * Workshop that decides which products to make again. Expressions are tested by themselves, then
 * inside parts and sheets that the fixture writes to disk and reads through Style. The packing
 * test writes sprites of known shades and finds them again through the sheet files. The last test
 * repeats builds in one folder and counts how often the product's function runs.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <map>
#include <sstream>

#include "tools/Workshop.h"
#include "tools/pictures/Expression.h"
#include "tools/pictures/SheetSource.h"
#include "tools/pictures/SheetWriter.h"

namespace fs = std::filesystem;

namespace {

// Each test has its own folder.
class Pictures : public testing::Test {
 protected:
  // The process id keeps parallel processes apart. Tests in the same process use the same folder
  // one after another, so it is emptied before and after each. canonical() throws if the build
  // folder does not exist.
  Pictures() : folder(fs::canonical(BUILD_DIR) / "tests" / ("pictures" + std::to_string(getpid()))) {
    fs::remove_all(folder);
  }
  ~Pictures() override { fs::remove_all(folder); }

  std::vector<SpriteSource> read(const std::string& parts, const std::string& sheet) {
    writeFile(folder / "style/parts.xml", "<parts>" + parts + "</parts>");
    writeFile(folder / "sheet.xml", "<sheet>\n" + sheet + "</sheet>");
    return Style(folder / "style").readSheet(folder / "sheet.xml");
  }

  std::string faultOf(const std::string& parts, const std::string& sheet) {
    try {
      read(parts, sheet);
    } catch (const std::exception& fault) {
      // The message begins with the full path of the file. Taking it for a path and keeping what
      // follows the last slash removes the folder, which differs from run to run.
      return fs::path(fault.what()).filename();
    }
    return "none";
  }

  const fs::path folder;
};

// Gives the four channels of a pixel, alpha last. The row is widened to size_t before the
// multiplication, so that the offset is not computed in int.
std::vector<int> pixelAt(const Picture& picture, int x, int y) {
  const std::uint8_t* pixel = &picture.pixels[(std::size_t(y) * picture.width + x) * 4];
  return {pixel, pixel + 4};
}

TEST(Expression, Values) {
  // Some results by hand: 3 * 4 % 5 is 12 % 5 = 2, so 2 + 2 - -1 gives 5. Subtraction groups from
  // the left, (10 - 4) - 3. 3 / 7 is cut to three decimals. pick counts from 0. In ems, three wide
  // characters count 1 each and the exclamation mark one half. Half of 255 is 127.5, which is
  // rounded up to 128, or 80 in hexadecimal.
  const Expression::Names names{{"w", "240"}, {"gold", "#ffc42e"}, {"word", "あそぶ!"}};
  const std::pair<const char*, const char*> cases[] = {
      {"x{w / 2 - 4}y", "x116y"},
      {"{2 + 3 * 4 % 5 - -1}", "5"},
      {"{10 - 4 - 3}", "3"},
      {"{(1 + 2) / 7}", "0.429"},
      {"{w > 200 && w != 1 ? 'a' : 'b'}", "a"},
      {"{!0 || 0}", "1"},
      {"{min(w, max(3, 5))}", "5"},
      {"{pick(1, 'a', 'b')}", "b"},
      {"{ems(word)}", "3.5"},
      {"{mix(#000, #ffffff, 0.5)}", "#808080"},
      {"{fade(gold, 0.5)}", "#ffc42e80"},
      {"{sin(30)}", "0.5"},
  };
  for (const auto& [text, expected] : cases)
    EXPECT_EQ(Expression::fill(text, names, basicFunctions()), expected) << text;
  for (const char* wrong :
       {"{w", "{unknown}", "{1 +}", "{nothing(1)}", "{gold * 2}", "{1 / 0}", "{light(w, 1)}"})
    EXPECT_THROW(Expression::fill(wrong, names, basicFunctions()), std::exception) << wrong;
}

TEST_F(Pictures, PartsTakeAttributesDefaultsAndContent) {
  // The lists of n and c advance together, so there are two sprites and not four. The second has n
  // = 2 and c = #222222. Its plate is not given an edge, so the default '{colour}' applies and
  // takes the colour that was passed, not the gold default.
  const auto sprites = read(
      "<colour name='gold' value='#ffc42e'/>"
      "<plate colour='{gold}' edge='{colour}'><a c='{edge}' w='{w}'/><content/></plate>",
      "<each n='1..2' c='#111111 #222222'><sprite name='s{n}' size='{n * 10} 8' border='1 2 3 4'>"
      "<plate colour='{c}' w='5' x='{n}'><b w='{w}'/></plate></sprite></each>");
  ASSERT_EQ(sprites.size(), 2u);
  EXPECT_EQ(sprites[1].name, "s2");
  // n * 10 with n = 2. This width is also the w that the content of the plate sees, while the part
  // itself was passed 5.
  EXPECT_EQ(sprites[1].width, 20);
  EXPECT_EQ(sprites[1].top, 4);
  // The part sees the values that were passed to it, and its content sees the caller's values.
  EXPECT_NE(
      sprites[1].svg.find("<g transform='translate(2 0) rotate(0) scale(1)'><a c=\"#222222\" w=\"5\"></a>"
                          "<b w=\"20\"></b></g>"),
      std::string::npos)
      << sprites[1].svg;
}

TEST_F(Pictures, FaultsNameTheirLine) {
  EXPECT_EQ(faultOf("", "<sprite name='a' size='1 1'>\n<rect x='{oops}'/></sprite>"),
            "sheet.xml:3: {oops}: unknown name 'oops'");
  // A fault inside a part is reported where the part is written, not where the sheet uses it. A
  // wrong attribute, as in the next case, is the caller's fault and gets the line in the sheet.
  EXPECT_EQ(faultOf("\n<p><rect x='{oops}'/></p>", "<sprite name='a' size='1 1'><p/></sprite>"),
            "parts.xml:2: {oops}: unknown name 'oops'");
  EXPECT_EQ(faultOf("<p/>", "<sprite name='a' size='1 1'><p colour='1'/></sprite>"),
            "sheet.xml:2: <p> has no 'colour'");
  EXPECT_EQ(faultOf("<p><p/></p>", "<sprite name='a' size='1 1'><p/></sprite>"),
            "parts.xml:1: parts that contain themselves");
  // Only the first 13 characters are compared, which are the file and the line, so the wording may
  // change.
  EXPECT_EQ(faultOf("", "<sprite name='a' size='1'/>").substr(0, 13), "sheet.xml:2: ");
}

TEST(DrawSvg, ColoursArePremultipliedAndVanishingShadowsRefused) {
  const std::string head = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 2 1'>";
  const Picture picture =
      drawSvg(head + "<rect width='1' height='1' fill='#ff8000' opacity='0.5'/></svg>", 8, 4);
  // The view box of 2 by 1 is drawn at 8 by 4, so the rectangle covers columns 0 to 3. Half
  // opacity gives alpha 128, and the colours are scaled with it: 255 becomes 128, 128 becomes 64.
  EXPECT_EQ(pixelAt(picture, 1, 1), (std::vector<int>{128, 64, 0, 128}));
  EXPECT_EQ(pixelAt(picture, 6, 1), (std::vector<int>{0, 0, 0, 0}));
  EXPECT_THROW(drawSvg(head + "<filter id='f'><feDropShadow/></filter></svg>", 8, 4), std::runtime_error);
}

// Every sprite must be found on the page that its sheet names, untouched by its neighbours.
TEST_F(Pictures, SheetsLeadToTheirPixels) {
  std::vector<Sheet> sheets{{.path = "UI/one", .sprites = {}}, {.path = "UI/two", .sprites = {}}};
  std::map<std::string, int> shades;
  for (int i = 0; i < 240; ++i) {
    // Sizes vary from 20 to 319 by 20 to 279 without random numbers, so each run packs the same
    // sprites. Sprite 7 is wider than 1024, and a page that holds it cannot be a square within the
    // area allowed below.
    const int width = i == 7 ? 1500 : 20 + i * 73 % 300, height = 20 + i * 41 % 260;
    Sprite sprite{.name = "s" + std::to_string(i), .picture = Picture(width, height), .left = i};
    // Each sprite has a shade of its own from 10 to 249, the same in all four channels. It fits a
    // byte and is never 0, so neither a neighbour nor empty space can be mistaken for it.
    std::fill(sprite.picture.pixels.begin(), sprite.picture.pixels.end(), std::uint8_t(i + 10));
    shades[sprite.name] = i + 10;
    sheets[i % 2].sprites.push_back(std::move(sprite));
  }
  fs::create_directories(folder / "UI");
  writeSheets(folder, "UI/page", sheets, "UI/white");

  std::map<std::string, Picture> pages;
  std::size_t found = 0;
  for (const char* sheet : {"UI/one", "UI/two"}) {
    std::istringstream lines(readFile(folder / (std::string(sheet) + ".sheet")));
    std::string kind, page;
    while (lines >> kind) {
      if (kind == "page") {
        int width, height;
        lines >> page >> width >> height;
        // Both sheets may name the same page, so each file is loaded only once.
        for (const std::string& file : {page, page + "-half"})
          if (!pages.count(file)) pages[file] = Picture::readPng(folder / (file + ".png"));
        EXPECT_LE(width * height, 1024 * 1024);
        EXPECT_EQ(pages[page + "-half"].width * 2, width);
        EXPECT_EQ(pages[page + "-half"].height * 2, height);
        EXPECT_EQ(pages[page].width, width);
        EXPECT_EQ(pages[page].height, height);
        continue;
      }
      std::string name;
      int x, y, width, height, density, left, bottom, right, top;
      lines >> name >> x >> y >> width >> height >> density >> left >> bottom >> right >> top;
      // The left border was set to the sprite's index, which is its shade minus 10.
      EXPECT_EQ(left, shades[name] - 10);
      // Looks at the corners inside the sprite and one pixel outside, where its own shade must go
      // on. In the half-size page this asks for more: with x = 10, column 9 falls into half column
      // 4, which stands for columns 8 and 9.
      for (int px : {x - 1, x, x + width - 1, x + width})
        for (int py : {y - 1, y, y + height - 1, y + height}) {
          ASSERT_EQ(pixelAt(pages[page], px, py), std::vector<int>(4, shades[name])) << name;
          ASSERT_EQ(pixelAt(pages[page + "-half"], px / 2, py / 2), std::vector<int>(4, shades[name]))
              << name;
        }
      ++found;
    }
  }
  EXPECT_EQ(found, 240u);
  // Each page comes with its half, so more than two pictures mean at least two pages. The last
  // check needs that.
  EXPECT_GT(pages.size(), 2u);
  EXPECT_THROW(writeSheets(folder, "UI/page", sheets, "", true), std::runtime_error)
      << "a bundle would leave out every page but the first";
}

TEST_F(Pictures, WorkshopMakesOnlyWhatChanged) {
  const fs::path source = folder / "content/a.txt", out = folder / "data";
  int made = 0;
  bool broken = false;
  // Each call uses a new Workshop, like a new run of the program, so what it knows of earlier
  // builds must come from the disk. Leftovers are removed only after success.
  const auto build = [&](const std::vector<std::string>& results) {
    Workshop workshop(folder / "content", out);
    for (const std::string& result : results)
      workshop.add({"stage/" + result, {source}, {out / result}, [&, result] {
                      // Counted before the failure, so a failed attempt counts as well.
                      ++made;
                      if (broken) throw std::runtime_error("broken");
                      writeFile(out / result, readFile(source));
                    }});
    const bool fine = workshop.run();
    if (fine) workshop.removeLeftovers();
    return fine;
  };
  writeFile(source, "one");
  EXPECT_TRUE(build({"x/1", "x/2"}));
  EXPECT_EQ(made, 2);
  EXPECT_TRUE(build({"x/1", "x/2"}));
  EXPECT_EQ(made, 2);
  fs::remove(out / "x/1");
  EXPECT_TRUE(build({"x/1", "x/2"}));
  // Only the deleted product is made again, although both have the same source.
  EXPECT_EQ(made, 3);

  // After a failure the product is made again, even when the source returns to an earlier state.
  writeFile(source, "two");
  broken = true;
  EXPECT_FALSE(build({"x/1"}));
  broken = false;
  writeFile(source, "one");
  EXPECT_TRUE(build({"x/1"}));
  // The failed attempt was the fourth and this build the fifth, although the source again reads as
  // it did at the last success.
  EXPECT_EQ(made, 5);
  EXPECT_FALSE(fs::exists(out / "x/2")) << "no product claims it any more";

  // A change of the stage's code also makes the product again.
  writeFile(folder / "tools/stage/stage.cpp", "new");
  // The part of the product's name before the first slash is the stage, and its code lies in
  // tools/stage beside the content folder.
  EXPECT_TRUE(build({"x/1"}));
  EXPECT_EQ(made, 6);
}

}  // namespace
