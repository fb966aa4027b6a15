/*
 * Keeps the list of screen samples and runs two kinds of test on it. The parameterized test opens
 * one sample, checks its texts and controls in each window shape, then closes everything and
 * compares the object count and locks with a clean state. The other test walks the menu types and
 * demands a sample for each screen they open. Samples pass windows that they own to
 * closedByItsOwner(), and the test destroys those at the end.
 */
#include <set>

#include "engine/draw/DrawOrder.h"
#include "engine/text/Text.h"
#include "engine/ui/BoxArea.h"
#include "engine/ui/Control.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "game/core/GameController.h"
#include "game/ui/navigation/MenuInfo.h"
#include "game/ui/navigation/UIController.h"
#include "tests/GameTest.h"
#include "tests/game_screens/SampleServer.h"
#include "tests/game_screens/Screens.h"

// The list is a local static, so it is built at the first call. SCREEN registers samples while
// globals are initialized, and the order of that across source files is not fixed; a plain global
// might not exist yet.
std::vector<ScreenSample>& screenSamples() {
  static std::vector<ScreenSample> samples;
  return samples;
}

namespace {
// Filled by closedByItsOwner() while a sample opens, and emptied when the test closes the windows.
std::vector<engine::Ref<engine::Object>> windows;
}
void closedByItsOwner(engine::Object& window) { windows.push_back(window); }

namespace {

using namespace engine;
using Orvane::findMenuInfo, Orvane::MenuInfo, Orvane::MENUTYPE;

struct Shape {
  const char* name;
  int width, height;
};
constexpr Shape shapes[] = {{"phone", 540, 960}, {"long", 540, 1200}, {"wide", 720, 960}};

class ScreensTest : public GameTest, public testing::WithParamInterface<ScreenSample> {};

int countObjects() {
  int count = 0;
  // A lambda can't name itself, so the walk receives itself as its first argument. It counts each
  // object and then its children.
  const auto walk = [&](auto& self, const Object& object) -> void {
    ++count;
    for (const auto& child : object.children()) self(self, *child);
  };
  for (const auto& root : world().roots()) walk(walk, *root);
  return count;
}

// The rectangle of a text's letters in the world.
Rect lettersOf(const Text& text) {
  // The width is capped at the box, since wrapped text can't be wider; the height is not, so
  // letters that run out of the box still count for overlaps.
  const Rect box = text.object().rect();
  const float w = std::min(text.preferredWidth(), box.w), h = text.preferredHeight();
  // Both values are shares of the free space. In a box 100 wide, letters 60 wide with a side of
  // 0.5 start 20 from the left. In a height of 40, letters 20 high with 0.5 above end 30 below the
  // top.
  const auto [side, above] = freeSpace(text.align);
  return text.object().toWorld().bounds(
      {box.x + (box.w - w) * side, box.top() - h - (box.h - h) * above, w, h});
}

bool scrolls(const Object& object) { return object.findInParents<ScrollRect>() != nullptr; }

void expectTextsFit(const std::vector<DrawEntry>& order) {
  std::vector<const Text*> texts;
  for (const DrawEntry& entry : order) {
    const auto* text = dynamic_cast<const Text*>(entry.drawable);
    if (!text || text->text.empty() || entry.alpha <= 0) continue;
    const std::string name = text->object().path() + " 「" + text->text + "」";
    const Vec2 size = text->object().size();
    // Truncated text may want more room than it has, so its size isn't checked. The others get a
    // tolerance of 2 in height and 1 in width, and wrapped text is checked only for height.
    if (text->overflow != Text::Overflow::truncate) {
      EXPECT_LE(text->preferredHeight(), size.y + 2) << name << " is too high";
      if (!text->wrap) {
        EXPECT_LE(text->preferredWidth(), size.x + 1) << name << " is too wide";
      }
    }
    // Texts in a scroll area are neither compared nor added to the list, so they can't overlap
    // with anything here.
    if (scrolls(text->object())) continue;
    for (const Text* other : texts) {
      // An overlap counts only if it is more than 3 in both directions: 10 by 2 passes, 10 by 4
      // fails. A text joins the list after its comparisons, so each pair is checked once.
      const Rect both = lettersOf(*text).intersect(lettersOf(*other));
      EXPECT_FALSE(both.w > 3 && both.h > 3) << name << " overlaps " << other->object().path();
    }
    texts.push_back(text);
  }
}

// Whether a clip hides the whole drawable, for example on a page that is turned away.
bool cutOff(const DrawEntry& entry) {
  if (!entry.clip) return false;
  // An empty intersection also covers a drawable that merely touches the edge of its clip.
  const Rect seen = entry.clip->intersect(entry.drawable->object().worldBounds());
  return seen.w <= 0 || seen.h <= 0;
}

// Every point of a button must react, except where another control lies on it.
void expectWholeFaceAnswers(const Object& button) {
  const Rect face = button.worldBounds();
  // Probes the middle of each side, 15% in from the edge. On a button 200 wide and 100 high, that
  // is 30 from the left and right, and 15 from the bottom and top.
  for (const Vec2 share : {Vec2{0.5f, 0.15f}, Vec2{0.5f, 0.85f}, Vec2{0.15f, 0.5f}, Vec2{0.85f, 0.5f}}) {
    const Vec2 point{face.x + face.w * share.x, face.y + face.h * share.y};
    const Object* touched = hitAt(point);
    // Any control at or above the touched object is enough, so a smaller button on top passes,
    // while a plain picture in front fails.
    EXPECT_TRUE(touched && touched->findInParents<Control>())
        << button.path() << " does not answer at " << share.x << ", " << share.y << " but "
        << (touched ? touched->path() : "nothing");
  }
}

// Every control must be large enough for a thumb, and reachable.
void expectControlsReachable(const std::vector<DrawEntry>& order) {
  // The designed layout of 540 by 960 around the origin, with half a unit to spare on each side.
  const Rect layout{-270.5f, -480.5f, 541, 961};
  std::set<const Control*> seen;
  for (const DrawEntry& entry : order) {
    const auto* control = entry.drawable->object().findInParents<Control>();
    // The insertion comes last on purpose: a control is marked as seen only once a visible entry
    // is found for it. Marked earlier, a transparent first entry would keep its later visible ones
    // from being checked.
    if (!control || !control->usable() || entry.alpha <= 0 || !seen.insert(control).second) continue;
    if (dynamic_cast<const ScrollBar*>(control)) continue;
    if (const auto* slider = dynamic_cast<const Slider*>(control); slider && !slider->draggable) continue;
    const Object& object = control->object();
    const Rect bounds = object.worldBounds();
    EXPECT_GE(bounds.w, 87) << object.path() << " is too narrow for a thumb";
    EXPECT_GE(bounds.h, 87) << object.path() << " is too low for a thumb";
    // A control as wide as the window can be touched anywhere.
    if (scrolls(object) || cutOff(entry) || bounds.w >= view().world().w) continue;
    const bool inside = bounds.x >= layout.x && bounds.y >= layout.y && bounds.right() <= layout.right() &&
                        bounds.top() <= layout.top();
    EXPECT_TRUE(inside) << object.path() << " reaches out of the layout";
    EXPECT_NO_THROW(ScriptedPlayer::reach(object)) << object.path() << " can't be touched";
    // With a BoxArea below the control, its face is not probed point by point.
    if (!object.findInChildren<BoxArea>()) expectWholeFaceAnswers(object);
  }
}

// The name of the screen that the menu table opens for this type; empty when the type opens none.
std::string screenOf(MENUTYPE menu) {
  const MenuInfo* info = findMenuInfo(menu);
  return info ? info->prefab().name() : "";
}

// Opens each sample in three shapes of the window: as designed, longer, and wider. The pictures go to
// build/shots/screens.
TEST_P(ScreensTest, Opens) {
  loadContent();
  SampleServer::showPictures();
  // Counted after the content is loaded, so that lasting objects belong to the baseline.
  const int before = countObjects();
  GetParam().open();
  player.wait(20);
  for (const MENUTYPE menu : GetParam().menus)
    EXPECT_TRUE(world().find(screenOf(menu) + "(Clone)")) << "not the screen of its menu type";
  for (const Shape& shape : shapes) {
    SCOPED_TRACE(shape.name);
    // The order matters: the side UI is resized for the new view, then the layouts get time to
    // follow, and only then are the picture and the draw order taken.
    setView(View(static_cast<float>(shape.width), static_cast<float>(shape.height)));
    Orvane::GameController::getInstance()->resizeSideUI();
    player.wait(1);  // until the layouts have followed the window
    shot(std::string("screens/") + GetParam().name + "-" + shape.name, shape.width, shape.height);
    const std::vector<DrawEntry> order = drawOrder(world());
    expectTextsFit(order);
    expectControlsReachable(order);
  }
  setView(View());
  // While the screen is open, other text in locks() is tolerated; after closing it must be empty.
  EXPECT_EQ(Orvane::App::locks().find("locked by"), std::string::npos) << Orvane::App::locks();

  // Closing the screen must leave nothing behind.
  for (const Ref<Object>& window : std::exchange(windows, {}))
    if (window) window->destroy();
  // Loops over a copy, because closing the screens takes them out of dicUIControl, which would
  // invalidate iterators into it.
  for (const auto& [key, screen] : OrderedMap(Orvane::GameController::getInstance()->dicUIControl)) {
    screen.m_control->forceDestroy();
    screen.m_control->startFadeOut();
  }
  player.wait(20);
  EXPECT_EQ(countObjects(), before);
  EXPECT_TRUE(Orvane::GameController::getInstance()->dicUIControl.empty());
  EXPECT_EQ(Orvane::App::locks(), "");
}

TEST(ScreenSamples, ShowEveryScreenOfTheMenuTable) {
  // The empty name is there from the start, so menu types that open no screen pass.
  std::set<std::string> shown{""};
  for (const ScreenSample& sample : screenSamples())
    for (const MENUTYPE menu : sample.menus) shown.insert(screenOf(menu));
  constexpr int beyondTheLast = static_cast<int>(MENUTYPE::NONE) + 100;  // new types follow NONE
  for (int menu = 0; menu < beyondTheLast; ++menu) {
    const std::string screen = screenOf(static_cast<MENUTYPE>(menu));
    EXPECT_TRUE(shown.contains(screen)) << screen << " (menu type " << menu << ") has no sample";
  }
}

// GoogleTest evaluates the samples when it is initialized in main, after all SCREEN globals have
// registered. The names become test names, so they must be unique across all files, though
// SCREEN's functions are static.
INSTANTIATE_TEST_SUITE_P(All, ScreensTest, testing::ValuesIn(screenSamples()),
                         [](const auto& sample) { return std::string(sample.param.name); });

}  // namespace
