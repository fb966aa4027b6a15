/*
 * Checks that a button's click attribute calls an operation of a component further up. TabScreen
 * offers two operations and writes each call into called, and made builds a screen around a button
 * with the given action. The tests tap the button, clone the screen and try actions that cannot be
 * resolved.
 */
#include <filesystem>
#include <fstream>

#include "engine/platform/Resources.h"
#include "engine/ui/Control.h"
#include "tests/engine_ui/Stage.h"

namespace engine {
namespace {

class TabScreen : public Component {
 public:
  std::string called;
  void tab(int number) { called += "tab" + std::to_string(number) + " "; }
  void close() { called += "close "; }
  void operations(Operations& list) override {
    OPERATION(tab)
    OPERATION(close)
  }
};
COMPONENT(TabScreen)

struct Actions : Stage {
  // A button with this action, two levels below its screen.
  Object& made(const std::string& click) {
    const auto folder = std::filesystem::path(testing::TempDir()) / "actions";
    const std::string name = "Screen" + std::to_string(++count);
    std::filesystem::create_directories(folder);
    // The action is put into the XML as it is, inside single quotes, so it must not contain a
    // quote or markup itself.
    std::ofstream(folder / (name + ".xml"))
        << "<Object><TabScreen/><Object><Object name='Tab' size='50 50'><Image/>\n<Button click='" << click
        << "'/></Object></Object></Object>";
    resources().addFolder(folder);
    return Template(name).instantiate();
  }
  static inline int count = 0;
};

TEST_F(Actions, CallAnOperationOfTheNearestComponentAbove) {
  Object& outer = made("TabScreen.tab(2)");
  std::string& called = outer.get<TabScreen>().called;
  world.find("Tab")->get<Button>().onClick.add([&called] { called += "listener "; });
  player.wait(1);
  player.tapPath("Tab");
  EXPECT_EQ(called, "tab2 listener ");
  // Cloned after the first tap, yet the copy's called starts empty, because it is not among any
  // declared fields. The original has to go before the next tap, so that the path Tab fits one
  // button.
  Object& copy = outer.clone(nullptr);
  outer.destroy();
  player.wait(1);
  player.tapPath("Tab");
  EXPECT_EQ(copy.get<TabScreen>().called, "tab2 ") << "a copy has the operation, but not the listeners";
  copy.destroy();
  Object& other = made("TabScreen.close");
  player.wait(1);
  player.tapPath("Tab");
  EXPECT_EQ(other.get<TabScreen>().called, "close ");
}

TEST_F(Actions, WrongNamesShowWhenTheTemplateIsRead) {
  const std::pair<const char*, const char*> cases[] = {
      {"TabScreen.tap(2)", "TabScreen has no operation \"tap\"; it has tab close"},
      {"TabScren.tab(2)", "unknown component TabScren"},
      {"close", "is not Class.operation"},
  };
  // No tap is needed here: instantiating is enough to make a wrong action throw.
  for (const auto& [click, reason] : cases) try {
      made(click);
      ADD_FAILURE() << click;
    } catch (const TemplateError& error) {
      EXPECT_NE(std::string(error.what()).find(reason), std::string::npos) << error.what();
    }
}

}  // namespace
}  // namespace engine
