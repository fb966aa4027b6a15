/*
 * Turns small drawings into figures, motions and shaded pictures and checks the results against
 * values worked out by hand. The figure tests go from SVG text through Figure to the lines of the
 * skeleton and its sprites. The motion test calls writeMotion() with bones and slots of its own,
 * and the light test shades a plain disc, so neither depends on how a figure is taken apart.
 */
#include "tools/skeletons/Figure.h"

#include <gtest/gtest.h>

#include "tools/skeletons/Light.h"
#include "tools/skeletons/Motion.h"

namespace {

// The view box equals the size, so coordinates in the content are units of the figure. Density 2
// gives two pixels per unit.
Figure figure(const std::string& content) {
  SpriteSource source;
  source.name = "puppet";
  source.width = source.height = 100;
  source.density = 2;
  source.svg =
      "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 100'><defs></defs>" + content + "</svg>";
  return Figure(source);
}

// The line feed keeps a number from matching the beginning of a longer one, as 30 in 300. The
// start of the line is not checked.
bool has(const std::string& text, const std::string& line) {
  return text.find(line + '\n') != std::string::npos;
}

TEST(FigureTest, IsTakenApartAtItsJoints) {
  const Figure puppet = figure(
      "<root at='50,90'/>"
      "<g bone='body' at='50,90'><rect x='30' y='50' width='40' height='40'/></g>"
      "<g bone='hand' parent='body' at='70,60'><rect x='70' y='50' width='20' height='20'/></g>"
      "<g bone='hand' look='off'/>"
      "<motion name='wave' length='1'>turn hand 0 0 1 90</motion>");
  const std::string text = puppet.skeleton("Skeletons/puppet");
  EXPECT_TRUE(has(text, "skeleton puppet 63 42")) << text;  // including its transparent border
  // The joint moves from 50,90 to 70,60: 20 to the right and 30 up, since the skeleton counts y
  // upwards and the SVG downwards.
  EXPECT_TRUE(has(text, "bone hand body 20 30")) << text;
  // Position of its middle, relative to the joint.
  EXPECT_TRUE(has(text, "picture hand hand hand.hand 10 0")) << text;
  EXPECT_TRUE(has(text, "picture hand off -")) << text;
  EXPECT_TRUE(has(text, "turn hand 0 0 inOutQuad 1 90 inOutQuad")) << text;
  // The empty look "off" yields no sprite, only the dash in its picture line.
  ASSERT_EQ(puppet.sprites().size(), 2u);
  // 20 units at density 2 are 40 pixels, and the border adds 3 on each side.
  EXPECT_EQ(puppet.sprites()[1].picture.width, 2 * 20 + 6);
}

TEST(FigureTest, LongPartsBend) {
  const std::string text =
      figure("<g bone='tail' at='10,50 50,50 90,50'><rect x='10' y='40' width='80' height='20'/></g>")
          .skeleton("s");
  // The second bone starts at the second point, 50,50, which is 40 to the right of the first.
  EXPECT_TRUE(has(text, "bone tail2 tail 40 0")) << text;
  EXPECT_NE(text.find("mesh tail tail tail.tail"), std::string::npos) << text;
  EXPECT_NE(text.find("tail2 tail 0."), std::string::npos) << "no corner hangs between the bones\n" << text;
}

TEST(FigureTest, FaultsNameThePart) {
  // The second case shows that a parent must stand before the bones that hang on it.
  const std::pair<const char*, const char*> cases[] = {
      {"<g bone='a'/>", "part 'a': a new bone needs at=\"x,y\""},
      {"<g bone='a' parent='b' at='1,1'/>", "part 'a': bone 'a' hangs on 'b', which stands nowhere above"},
      {"<circle r='3'/>", "<circle> stands outside of a part"},
  };
  for (const auto& [content, message] : cases) {
    try {
      figure(content);
      ADD_FAILURE() << content;
    } catch (const std::exception& fault) {
      EXPECT_STREQ(fault.what(), message);
    }
  }
}

TEST(MotionTest, FitsTheFigure) {
  const std::vector<Figure::Bone> bones = {{"root", "", {}}, {"arm_l", "root", {}}, {"arm_r", "root", {}}};
  const std::vector<Figure::Slot> slots = {{"eyes", "root", {"open", "shut"}, false}};
  // A star addresses all bones that fit, and the right arm turns the opposite way: 10 becomes -10.
  // A pattern that fits nothing, like tail*, is left out silently, whereas the plain name tail
  // below is a fault.
  const std::string text =
      writeMotion("m", 1,
                  "turn arm_* 0 10 linear 1 0\nmove root 0 0 0 0 4 5\nshow eyes 0 open 0.5 angry\n"
                  "turn tail* 0 1\nwave root turn 8 1",
                  bones, slots);
  EXPECT_TRUE(has(text, "turn arm_l 0 10 linear 1 0 inOutQuad")) << text;
  EXPECT_TRUE(has(text, "turn arm_r 0 -10 linear 1 0 inOutQuad")) << text;
  // Of two keys at the same time, the later one counts.
  EXPECT_TRUE(has(text, "move root 0 4 5 inOutQuad")) << text;
  EXPECT_TRUE(has(text, "show eyes 0 open")) << text;  // the figure has no "angry" attachment
  EXPECT_EQ(text.find("tail"), std::string::npos) << text;
  // The wave begins before the start and ends after the end of the animation.
  EXPECT_TRUE(has(text, "turn root -0.25 -8 inOutQuad 0.25 8 inOutQuad 0.75 -8 inOutQuad 1.25 8 inOutQuad"))
      << text;

  EXPECT_THROW(writeMotion("m", 1, "turn tail 0 1", bones, slots), std::runtime_error);
  // The times of the keys must not run backwards, here from 1 to 0.5.
  EXPECT_THROW(writeMotion("m", 1, "turn root 1 0 0.5 3", bones, slots), std::runtime_error);
  EXPECT_THROW(writeMotion("m", 1, "dance root", bones, slots), std::runtime_error);
}

// The upper left of a ball must be lighter than its lower right, and an outline must surround it.
TEST(LightTest, MakesABallOfADisc) {
  const Picture flat = drawSvg(
      "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 60 60'><circle cx='30' cy='30' r='20' "
      "fill='#808080'/></svg>",
      120, 120);
  // At two pixels per unit the disc has its centre at 60,60 and a radius of 40. The two inner
  // points lie about 33 from the centre on opposite sides, and their limits enclose the flat grey
  // of 128. Column 101 is 41 away, so it is empty in the flat picture but belongs to the outline,
  // and column 106 must be empty again.
  const Picture lit = Light{.density = 2}(flat);
  const auto pixel = [&](int x, int y) { return &lit.pixels[(std::size_t(y) * 120 + std::size_t(x)) * 4]; };
  EXPECT_GT(pixel(46, 42)[1], 140);
  EXPECT_LT(pixel(82, 84)[1], 110);
  EXPECT_EQ(flat.pixels[(60 * 120 + 101) * 4 + 3], 0);
  EXPECT_GT(pixel(101, 60)[3], 200);
  EXPECT_EQ(pixel(106, 60)[3], 0);
}

}  // namespace
