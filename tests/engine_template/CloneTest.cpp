/*
 * Checks that cloning an object copies its state at that moment and not the state of its template.
 * A small template is written to a temporary folder and instantiated, nearly every part of it is
 * changed, and then it is cloned under another parent. The copy is compared with the original, and
 * finally each is changed or destroyed to show that the other keeps its state.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/draw/Image.h"
#include "engine/platform/Resources.h"
#include "engine/template/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"

namespace {
using namespace engine;

struct Card : Component {
  Ref<Text> title;
  Ref<Object> outside;
  std::vector<Ref<Text>> lines;
  std::vector<std::string> words;
  std::optional<int> price;
  // The template's attributes and the clone reach the members named here. made is left out, so a
  // copy starts counting at 0 again.
  FIELDS(title, outside, lines, words, price)
  int made = 0;
  void created() override { ++made; }
};
COMPONENT(Card)

TEST(Clone, HasThePresentStateAndItsOwnInside) {
  // Declared before the world and therefore destroyed after it, so the objects have an input
  // device for as long as they live.
  Input device;
  World world;
  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "clone";
  std::filesystem::create_directories(folder);
  std::ofstream(folder / "Row.xml") << R"(<Object name="Row" size="300 80">
    <Card title="Title" lines="Title,Field/Label" words="a,b"/>
    <Object name="Title"><Text text="old"/></Object>
    <Object name="Switch"><Toggle mark="Mark"/><Object name="Mark"/></Object>
    <Object name="Field"><InputField label="Label"/><Object name="Label"><Text/></Object></Object>
    <Object name="Map"><RawImage/></Object>
  </Object>)";
  resources().addFolder(folder);
  Object& list = world.create("List");
  Object& other = world.create("Other");
  Object& row = Template("Row").instantiate(&list);
  Card& card = row.get<Card>();
  card.title->text = "new";
  card.outside = other;
  card.price = 12;
  row.setAnchoredPosition({7, 8});
  row.child("Switch").get<Toggle>().set(true);
  row.child("Field").get<InputField>().setText("名前");
  row.child("Map").get<RawImage>().texture = std::make_shared<Texture>(2, 2);
  row.child("Title").setActive(false);
  row.addChild("Dying").destroy();

  Object& copy = row.clone(&other);
  const Card& copied = copy.get<Card>();
  EXPECT_EQ(copy.path(), "Other/Row(Clone)(Clone)");
  EXPECT_EQ(copy.anchoredPosition(), (Vec2{7, 8}));
  EXPECT_EQ(copy.size(), (Vec2{300, 80}));
  // Had the original's 1 been copied as well, created would have raised it to 2.
  EXPECT_EQ(copied.made, 1);
  EXPECT_EQ(copied.title->text, "new");
  // A reference to something inside the row has to lead to its counterpart in the copy, while
  // outside, which points beyond the row, keeps its target.
  EXPECT_EQ(&copied.title->object(), &copy.child("Title"));
  EXPECT_EQ(&copied.lines.at(1)->object(), &copy.child("Field/Label"));
  EXPECT_EQ(copied.outside.get(), &other);
  EXPECT_EQ(copied.words, (std::vector<std::string>{"a", "b"}));
  EXPECT_EQ(copied.price, 12);
  EXPECT_FALSE(copy.child("Title").active());
  EXPECT_EQ(copy.findChild("Dying"), nullptr);
  EXPECT_EQ(copy.child("Map").get<RawImage>().texture, row.child("Map").get<RawImage>().texture);

  // Changes to one of the two must not affect the other.
  copy.child("Switch").get<Toggle>().set(false);
  EXPECT_TRUE(row.child("Switch/Mark").activeSelf());
  EXPECT_FALSE(copy.child("Switch/Mark").activeSelf());
  EXPECT_EQ(copy.child("Field").get<InputField>().text(), "名前");
  // The field adds a child to its label. Copying that child and then making a new one as well
  // would give two.
  EXPECT_EQ(copy.child("Field/Label").children().size(), 1u) << "the field's marks, once";
  row.destroy();
  world.step(0.1f);
  EXPECT_EQ(copied.title->text, "new");
}

}  // namespace
