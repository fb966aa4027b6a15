/*
 * Plays with the smaller widgets and a few game-wide services through a scripted player, mostly on
 * an empty page to which a test adds a prefab or builds its objects by hand. Taps and holds go in
 * through `player`, `wait` lets the world run on, and the checks read positions, texts or call
 * counters afterwards. Many waits are chosen to end inside or just after a movement, so a changed
 * speed or delay in a widget can fail a test whose logic still holds.
 */
#include <fstream>
#include <set>

#include "engine/draw/Sheets.h"
#include "engine/platform/Preferences.h"
#include "game/base/OrvaneCommon.h"
#include "game/battle/BattleManager.h"
#include "game/core/GameController.h"
#include "game/scenes/PlayScript.h"
#include "game/ui/dialogs/TalkText.h"
#include "game/ui/navigation/UIReturnBar.h"
#include "game/ui/texts/SurrogateCheck.h"
#include "game/ui/widgets/Buttons.h"
#include "game/ui/widgets/ToggleSwitchBase.h"
#include "game/ui/widgets/UIScrollText.h"
#include "tests/GamePage.h"
#include "tests/GameTest.h"

namespace {

using WidgetsTest = GameTest;

TEST_F(WidgetsTest, SwitchIgnoresTapsOnItsWay) {
  auto& toggle = Template("Prefabs/Parts/ToggleSwitch").instantiate<ToggleSwitchBase>(&addPage("Page"));
  int calls = 0;
  toggle.Init(true, [&calls](bool) { ++calls; });
  player.wait(12);
  player.tapPath("ToggleSwitch(Clone)/Touch");
  // This tap comes while the handle is still moving and must be dropped, so `calls` stays at 1.
  // After eight more steps the handle has arrived, and the third tap counts again.
  player.tapPath("ToggleSwitch(Clone)/Touch");
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(toggle.isOn());
  player.wait(8);
  EXPECT_EQ(toggle.m_handlePoint->localPosition().x, -68);
  player.tapPath("ToggleSwitch(Clone)/Touch");
  EXPECT_EQ(calls, 2);
}

TEST_F(WidgetsTest, HeldButtonIsNoTap) {
  Object& button = Template("Prefabs/Parts/ButtonGold").instantiate(&addPage("Page"));
  int taps = 0, holds = 0;
  button.get<Button>().onClick.add([&taps] { ++taps; });
  button.add<UIButtonLongPress>().setLongPressEvent([&holds] { ++holds; });
  player.wait(12);
  // The limit between tap and hold lies between 0.8 and 1.2 seconds. A hold that passes it must
  // not count as a tap too, so `taps` stays at 1.
  player.holdPath("ButtonGold(Clone)", 0.8f);
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(holds, 0);
  player.holdPath("ButtonGold(Clone)", 1.2f);
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(holds, 1);
}

TEST_F(WidgetsTest, LongLineRunsThroughItsWindow) {
  Object& page = addPage("Page");
  Object& window = page.addChild("Window");
  window.setSize({100, 40});
  Text& text = window.addChild("Text").add<Text>();
  text.text = "この文は、まどよりもずっと長い";
  UIScrollText& scroll = window.add<UIScrollText>();
  scroll.m_text = text;
  scroll.m_mask = window;
  player.wait(85);
  EXPECT_EQ(text.object().localPosition().x, 0) << "it pauses for three seconds";
  player.wait(35);
  EXPECT_LT(text.object().localPosition().x, -20);
  const int width = static_cast<int>(text.preferredWidth());
  // Waits one step for each unit of the text's width. By then the text has left on the left side
  // and has been put to the right of its place, hence the positive x.
  player.wait(width);
  EXPECT_GT(text.object().localPosition().x, 0) << "it comes in again from the right";
  player.wait(105);
  EXPECT_EQ(text.object().localPosition().x, 0);
  player.wait(60);
  EXPECT_LT(text.object().localPosition().x, 0);
  // The text is exchanged while its x is negative, so the widget has to move it back and not
  // merely stop.
  text.text = "短い";
  player.wait(1);
  EXPECT_EQ(text.object().localPosition().x, 0) << "a short text is not left outside";
}

// The letters appear one by one, and markup is never visible. A touch completes the text, and the next touch
// shows the next text.
TEST_F(WidgetsTest, TalkIsTypedOut) {
  Object& page = addPage("Page");
  TalkText& talk = page.add<TalkText>();
  talk.uiText = page.addChild("Text").add<Text>();
  talk.scenarios = {"どこへ？\nもり", "いこう"};
  // A set, because a text may stay the same for several steps. It proves which states were shown,
  // but not their order.
  std::set<std::string> seen;
  for (int i = 0; i < 15; ++i) {
    player.wait(1);
    seen.insert(talk.uiText->text);
  }
  // The line break has no state of its own but comes together with the next letter. The colour tag
  // is closed in both coloured states, also while only the first of the two letters is there.
  EXPECT_EQ(seen, (std::set<std::string>{"", "ど", "どこ", "どこへ", "どこへ？",
                                         "どこへ？\n<color=#00ff00ff>も</color>",
                                         "どこへ？\n<color=#00ff00ff>もり</color>"}));
  // The first text is complete by now, so this tap starts the second one, the next tap completes
  // it, and the third finds nothing to follow.
  player.tapAt({0, 0});
  EXPECT_FALSE(talk.IsCompleteDisplayText());
  player.tapAt({0, 0});
  EXPECT_EQ(talk.uiText->text, "いこう");
  player.tapAt({0, 0});
  EXPECT_EQ(talk.uiText->text, "いこう") << "it was the last one";
}

TEST_F(WidgetsTest, ReturnBarComesAndGoes) {
  Template("Prefabs/Parts/Widgets").instantiate(&addPage("Page"));
  player.wait(12);
  player.tapPath("ReturnBar/Return");
  // Three steps end in the middle of the movement, which takes no more than twelve.
  player.wait(3);
  Object& bar = *world().find("ReturnBar");
  bar.get<UIReturnBar>().UIReturnisDraw(true);  // called back while it moves away
  player.wait(12);
  EXPECT_TRUE(bar.child("Return").active());
  EXPECT_EQ(bar.localPosition().x, 0);
  player.tapPath("ReturnBar/Return");
  player.wait(12);
  EXPECT_FALSE(bar.child("Return").active());
  EXPECT_EQ(bar.localPosition().x, -160);
}

TEST_F(WidgetsTest, ButtonsStackBelowEachOther) {
  Object& stack = addPage("Page").addChild("Stack");
  std::vector<Object*> buttons;
  for (int i = 0; i < 4; ++i) {
    buttons.push_back(&stack.addChild("Button"));
    buttons.back()->setSize({300, 100});
  }
  buttons[3]->setActive(false);
  stack.add<ButtonAutoLayout>();
  player.wait(1);
  EXPECT_EQ(buttons[2]->localPosition(), (Vec2{0, -230}));
  EXPECT_EQ(stack.size(), (Vec2{540, 360}));
}

// The game stores a battle when it goes to the background, except for a battle that the server stores.
TEST_F(WidgetsTest, PauseKeepsTheBattle) {
  using namespace Orvane;
  const auto savesOnPause = [] {
    // Erased first, so that the key can only be there afterwards if this pause has written it.
    Preferences::current().erase(OrvaneCommon::OPTIONPrefsKey);
    world().pause(true);
    return Preferences::current().has(OrvaneCommon::OPTIONPrefsKey);
  };
  EXPECT_FALSE(savesOnPause());
  game().state.state = StateManager::STATE::BATTLE;
  game().battle->battleMode = BATTLEMODE::MAPBATTLE;
  EXPECT_FALSE(savesOnPause()) << "it is still being set up";
  game().battle->beginBattle(std::make_shared<BattleDataManager>(), std::make_shared<ActiveSkillManager>());
  game().battle->battleMode = BATTLEMODE::PORTALBATTLE;
  // Only the stored battle matters here, not the options key. The portal battle has to come before
  // the map battle, whose save would otherwise already be there to load.
  savesOnPause();
  EXPECT_FALSE(BattleSaveManager::BattleLoad());
  game().battle->battleMode = BATTLEMODE::MAPBATTLE;
  EXPECT_TRUE(savesOnPause());
  EXPECT_TRUE(BattleSaveManager::BattleLoad());
}

TEST(SurrogateCheckTest, FindsSignsOfSeveralUnits) {
  EXPECT_FALSE(SurrogateCheck::CheckStringIsSurrogate("ガイド ｶﾞ abc゛漢字"));
  EXPECT_FALSE(SurrogateCheck::CheckStringIsSurrogate(""));
  // A combining voiced mark, an emoji outside the basic plane and a variation selector are found,
  // while the half-width and free-standing voiced marks above pass, being characters of their own.
  EXPECT_TRUE(SurrogateCheck::CheckStringIsSurrogate("か\u3099"));
  EXPECT_TRUE(SurrogateCheck::CheckStringIsSurrogate("やった😀"));
  EXPECT_TRUE(SurrogateCheck::CheckStringIsSurrogate("葛\uFE00"));
}

TEST_F(WidgetsTest, TouchSparklesAndIsOver) {
  player.tapAt({100, 50});
  EXPECT_EQ(world().find("ef_tap(Clone)"), nullptr) << "not before the title has been left";
  Orvane::GameController::getInstance()->isTouchEffect = true;
  player.tapAt({100, 50});
  const Object& effect = appears("ef_tap(Clone)");
  EXPECT_EQ(effect.worldPosition(), (Vec2{100, 50}));
  EXPECT_EQ(effect.get<Drawable>().ownSorting->layer, "Fade");
  player.wait(2);
  shot("tap");
  disappears("ef_tap(Clone)", 60);
}

TEST_F(WidgetsTest, ATapThatChangesTheSceneFreesItsSheets) {
  Object& way = Template("Prefabs/Parts/ButtonGold").instantiate(&addPage("Page"));
  way.get<Image>().sprite = sprite("Textures/Title/title:stars");
  // A weak pointer does not keep the texture alive, so it expires as soon as the last owner lets
  // go.
  const std::weak_ptr<Texture> picture = way.get<Image>().sprite->texture;
  way.get<Button>().onClick.add([] { Orvane::AppManager::getInstance().changeScene("Stage"); });
  player.wait(10);
  screen().shot(world());  // until the decoder has released the picture
  player.tapAt(ScriptedPlayer::reach(way));
  player.wait(3);
  EXPECT_TRUE(picture.expired());
}

TEST_F(WidgetsTest, ScriptPlaysTheGame) {
  const std::filesystem::path folder = std::filesystem::path(BUILD_DIR) / "shots/script";
  std::filesystem::create_directories(folder);
  // A picture left by an earlier run would satisfy the check below even if the script saved
  // nothing.
  std::filesystem::remove(folder / "dialog.png");
  std::ofstream(folder / "play.txt") << "# a dialog\nuntil UIPopupDialog_Small(Clone)\nwait 12\nsave dialog\n"
                                        "tap window/UIButtonOK\ngone UIPopupDialog_Small(Clone)\n";
  Orvane::AppManager::getInstance().createErrorDialog({});
  closeScreen();
  Orvane::PlayScript script(app, folder);
  script.play(folder / "play.txt");
  EXPECT_TRUE(std::filesystem::exists(folder / "dialog.png"));
  // The script has closed the dialog, so the same tap no longer finds its button and has to throw.
  EXPECT_THROW(script.step("tap window/UIButtonOK"), ScriptFailure);
}

}  // namespace
