/*
 * Checks how XML templates become objects: how names are looked up, fields bound, nested instances
 * changed, and faults reported. Each test writes its files through the fixture's write, which also
 * makes their folder known, and then instantiates or merely checks them. Gauge offers one field of
 * each kind needed and notes in created whether its reference was already bound.
 */
#include "engine/template/Template.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/platform/Resources.h"
#include "engine/template/Check.h"

namespace {
using namespace engine;

struct Gauge : Component {
  Ref<Object> fill;
  std::vector<Ref<Gauge>> others;
  std::vector<int> marks;
  float speed = 1;
  Template row;
  FIELDS(fill, others, marks, speed, row)
  bool boundWhenCreated = false;
  void created() override { boundWhenCreated = static_cast<bool>(fill); }
};
COMPONENT(Gauge)

class TemplateTest : public testing::Test {
 protected:
  TemplateTest() { std::filesystem::create_directories(folder / "Parts"); }
  // The name may contain a folder, which has to exist already, as a stream creates none. The
  // temporary stream closes at the semicolon, so the file is complete before the folder is added.
  void write(const std::string& name, const std::string& text) {
    std::ofstream(folder / (name + ".xml")) << text;
    resources().addFolder(folder);
  }
  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "templates";
  World world;
};

TEST_F(TemplateTest, BindsFieldsBeforeAnythingIsCreated) {
  write("Parts/Bar", R"(<Object name="Bar" size="10 20"><Gauge fill="In"/><Object name="In"/></Object>)");
  // Paths start at the object that holds the component and may lead into an instance, as a/In
  // does. An empty at means the root of the instance, so b keeps its x of 5 and gets y 7 and speed
  // 9.
  write("Screen", R"(<Object name="Screen">
    <Gauge fill="a/In" others="a, b" marks="3, 4" speed="0.5" row="Parts/Bar"/>
    <Instance template="parts/bar" name="a" x="5"/>
    <Instance template="Parts/Bar" name="b" x="5"><Set at="" y="7" Gauge.speed="9"/></Instance>
  </Object>)");
  Object& screen = Template("screen").instantiate();
  // Case does not matter for finding the file, and the new object is named after the spelling
  // asked for, not after the name in the XML.
  EXPECT_EQ(screen.name, "screen(Clone)");
  const Gauge& gauge = screen.get<Gauge>();
  EXPECT_TRUE(gauge.boundWhenCreated);
  EXPECT_EQ(gauge.fill->path(), "screen(Clone)/a/In");
  EXPECT_EQ(gauge.others.at(1)->speed, 9);
  EXPECT_EQ(gauge.marks, (std::vector<int>{3, 4}));
  EXPECT_EQ(screen.child("a").anchoredPosition(), (Vec2{5, 0}));
  EXPECT_EQ(screen.child("b").anchoredPosition(), (Vec2{5, 7}));
  EXPECT_EQ(gauge.row.instantiate(&screen).size(), (Vec2{10, 20}));

  write("Other", R"(<Instance template="Parts/Bar"><Set at="" Gauge.speed="3"/></Instance>)");
  const Object& other = Template("Other").instantiate();
  EXPECT_EQ(other.name, "Other(Clone)");
  EXPECT_EQ(other.get<Gauge>().speed, 3);
}

TEST_F(TemplateTest, ACheckFindsTheDamageInsideWithoutMakingAnything) {
  write("Parts/Whole", "<Object/>");
  write("Parts/Cut", "<Object><Ga");
  write("Sound", R"(<Object><Instance template="Parts/Whole"/></Object>)");
  // The damaged part is named one level further down than in Sound, so the check has to follow
  // instances inside child objects too.
  write("Hurt", R"(<Object><Object><Instance template="Parts/Cut"/></Object></Object>)");
  EXPECT_NO_THROW(checkTemplate("Sound"));
  EXPECT_THROW(checkTemplate("Hurt"), TemplateError);
  EXPECT_THROW(checkTemplate("Nowhere"), TemplateError);
  EXPECT_TRUE(world.roots().empty());
}

TEST_F(TemplateTest, FaultsNameFileLineAndReason) {
  write("Parts/Plain", "<Object/>");
  // Each message is searched for as a part of the whole, so the path in front of the line number
  // may vary. A number must be valid to its end: 1x and 1O, with a letter O, both fail. For the
  // unclosed tag just the line is compared, not the parser's wording.
  const std::pair<const char*, const char*> cases[] = {
      {"<Object>\n<Gauge sped='1'/></Object>",
       ":2: Gauge has no field \"sped\"; it has fill others marks speed row"},
      {"<Object>\n\n<Gage/></Object>", ":3: unknown component Gage"},
      {"<Object><Gauge speed='1x'/></Object>", ":1: Gauge.speed: \"1x\" is no value for it"},
      {"<Object>\n<Gauge fill='In'/></Object>", ":2: Gauge.fill: Template/Bad"},
      {"<Object width='3'/>", ":1: an object has no \"width\""},
      {"<Instance template='Parts/Plain'>\n<Set at='' x='1O'/></Instance>", ":2: x: \"1O\" is no number"},
      {"<Object>\n<Gauge></Object>", ":2: "},
  };
  int number = 0;
  for (const auto& [text, message] : cases) {
    const std::string name = "Bad" + std::to_string(++number);
    write(name, text);
    try {
      Template(name).instantiate();
      ADD_FAILURE() << text;
    } catch (const TemplateError& error) {
      EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
    }
  }
  // Gives the world a step first, so that half-built objects waiting for removal are gone when the
  // roots are counted.
  world.step(0.1f);
  EXPECT_TRUE(world.roots().empty()) << "nothing is left behind";
}

}  // namespace
