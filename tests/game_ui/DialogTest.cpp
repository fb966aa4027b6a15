/*
 * Checks the dialogs and what surrounds them: the dim background, the indicator of a running
 * request, the curtain and the back key. They are bound together by shared state, namely the flags
 * in StateManager, the one background and the list of open screens in GameController. The tests
 * open and close things in awkward orders, through taps or direct calls, and then look whether the
 * flags are cleared, the background is in its place and the callbacks were told once.
 */
#include <random>

#include "engine/draw/Image.h"
#include "game/base/Flag.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIBG.h"
#include "game/ui/navigation/UIFade.h"
#include "tests/GamePage.h"
#include "tests/GameTest.h"

namespace {

using namespace Orvane;

class DialogTest : public GameTest {
 protected:
  static StateManager& state() { return game().state; }
  // Long enough for a fade to finish. Without it a test sees a screen that is still coming or
  // going.
  void settle() { player.wait(12); }

  // The dim background must be visible exactly when a screen wants it, directly behind the front-most of
  // these screens.
  static void expectOneBackground() {
    const Object* front = nullptr;
    // The list runs from back to front, so the last match is the front-most screen.
    for (const auto& [key, screen] : GameController::getInstance()->dicUIControl)
      if (screen.m_control->m_bViewBackGround) front = screen.m_object.get();
    const Object& background = UIBG::getUIBG()->object();
    ASSERT_EQ(background.get<Image>().enabled(), front != nullptr);
    if (!front) return;
    EXPECT_EQ(background.parent(), front->parent());
    // Siblings are drawn in the order of their index, so the background has to come immediately
    // before the screen.
    EXPECT_EQ(background.siblingIndex() + 1, front->siblingIndex());
  }
};

TEST_F(DialogTest, AnswersOnce) {
  std::string told;
  UIDialog* dialog = Dialog().yes([&told] { told += "yes "; }).no([&told] { told += "no "; }).open();
  player.wait(20);
  // While a request holds this lock, the back key must not answer the dialog.
  dialog->lock = dialog->object().get<CanvasGroup>().lock("a request");
  player.pressBack();
  dialog->lock.release();
  // Looked up before the first tap, since a closing dialog can't be reached by this check any
  // more.
  const Vec2 yes = ScriptedPlayer::reach(ScriptedPlayer::find("UIButtonOK"));
  player.tapAt(yes);
  // Follows without a wait: the dialog is already answered but still fading out, and has to ignore
  // this key and the tap below.
  player.pressKey(key::back);
  ASSERT_EQ(dialog->object().get<UIController>().state(), UIController::FADEOUT);
  EXPECT_TRUE(dialog->object().get<CanvasGroup>().blocked());
  player.tapAt(yes);
  settle();
  EXPECT_EQ(told, "yes ");
}

TEST_F(DialogTest, TheGameWaitsForTheLastOne) {
  UIDialog* first = Dialog().close().open();
  Dialog().close().open();
  settle();
  // The second dialog covers the first one, so the handler is called directly instead of tapping.
  first->onCloseEventClick(0);
  settle();
  // One dialog is still open, so the flag has to stay.
  EXPECT_TRUE(state().isDialog);
  expectOneBackground();
  player.tapPath("UIButtonOK");
  settle();
  EXPECT_FALSE(state().isDialog);
}

TEST_F(DialogTest, AHiddenOneLetsTouchesThroughAndKeepsItsTimers) {
  Object& behind = Template("Prefabs/Parts/ButtonGold").instantiate(&addPage("Page"));
  Object& kept = Dialog().close().open()->object();
  UIController& control = kept.get<UIController>();
  // Set before the first frame. The dialog starts hidden and outlives its fade-out, so it can be
  // shown and hidden repeatedly.
  control.m_bStartUpFadeIn = control.m_bDestroyAfterFadeOut = false;
  bool rang = false;
  // The timer belongs to the dialog and has to run out although the dialog is hidden part of the
  // time.
  after(kept, 1, [&rang] { rang = true; });
  settle();
  EXPECT_NO_THROW(ScriptedPlayer::reach(behind));
  control.startFadeIn();
  settle();
  EXPECT_THROW(ScriptedPlayer::reach(behind), ScriptFailure);
  control.startFadeOut();
  settle();
  EXPECT_NO_THROW(ScriptedPlayer::reach(behind));
  EXPECT_TRUE(rang);
}

TEST_F(DialogTest, TheBackgroundOutlivesWhatItStoodIn) {
  Object& page = addPage("Page");
  // The background follows the dialog into the page, and would be destroyed together with it if it
  // did not move out in time.
  Dialog().close().open()->object().setParent(&page);
  settle();
  ASSERT_EQ(UIBG::getUIBG()->object().parent(), &page);
  page.destroy();
  settle();
  ASSERT_TRUE(UIBG::getUIBG());
  expectOneBackground();

  // No screen wants the background now. Fading out before the fade-in has ended must still leave
  // it switched off.
  UIBG::getUIBG()->startFadeIn();
  player.wait(2);
  UIBG::getUIBG()->startFadeOut();
  settle();
  expectOneBackground();
}

class Caller : public Component {
 public:
  Step<> fail() {
    // Ends the indicator in its destructor, so it also goes when the exception leaves the
    // coroutine.
    const Connecting busy;
    // Moves the failure to a later frame, after run() has returned to the test.
    co_await nextFrame();
    throw std::runtime_error("a reply that nobody expected");
  }
};

TEST_F(DialogTest, AFailingCallerLeavesNoIndicatorAndHearsNothingOnceGone) {
  Connecting_Anim::create();
  Caller& caller = world().create("Caller").add<Caller>();
  expectedErrors = {"nobody expected"};
  caller.run(caller.fail());
  EXPECT_TRUE(state().isConnect);
  player.wait(2);
  EXPECT_FALSE(state().isConnect);

  int heard = 0;
  // The wrapper passes calls on while the component exists and swallows them afterwards. Of 1 and
  // 10 only the first is added.
  const std::function<void(int)> callback = caller.whileAlive([&heard](int value) { heard += value; });
  callback(1);
  caller.object().destroy();
  player.wait(1);
  callback(10);
  EXPECT_EQ(heard, 1);
}

// Stands for a request whose reply comes when the test raises the flag.
struct SlowCall {
  Flag answered;
  auto operator co_await() const { return answered.raised(); }
};

class Asker : public Component {
 public:
  // Starts as true, so it can turn false only if the coroutine went on and found the indicator
  // gone.
  bool isCovered = true;
  // Taken by value, so the call lives in the coroutine as long as it is awaited. A reference would
  // dangle after the temporary in the test's second half.
  Step<> ask(std::shared_ptr<SlowCall> call) {
    co_await replyTo(call);
    isCovered = game().state.isConnect;
  }
};

TEST_F(DialogTest, TheIndicatorGoesWithTheReplyOrWithWhoAwaitsIt) {
  Connecting_Anim::create();
  Asker& asker = world().create("Asker").add<Asker>();
  const auto call = std::make_shared<SlowCall>();
  asker.run(asker.ask(call));
  player.wait(5);
  EXPECT_TRUE(state().isConnect);
  call->answered.raise()();
  player.wait(1);
  EXPECT_FALSE(asker.isCovered) << "a dialog about the reply could not be touched";
  // Only the test still holds the call, so the finished coroutine has released its share.
  EXPECT_EQ(call.use_count(), 1);

  // Nobody will answer this one. Destroying the component has to end the waiting, and the
  // indicator with it.
  asker.run(asker.ask(std::make_shared<SlowCall>()));
  EXPECT_TRUE(state().isConnect);
  asker.object().destroy();
  player.wait(1);
  EXPECT_FALSE(state().isConnect);
}

TEST_F(DialogTest, KeepsEverythingBehindItQuiet) {
  Object& page = addPage("Page");
  int taps = 0;
  Object& behind = Template("Prefabs/Parts/ButtonGold").instantiate(&page);
  behind.setLocalPosition({0, 330});
  behind.get<Button>().onClick.add([&taps] { ++taps; });
  int backs = 0;
  UIPageFooter* footer = UIPageFooter::Create(page);
  footer->SetReturnEvent([&backs] { ++backs; });
  state().state = StateManager::STATE::UI;
  settle();
  player.tapAt({0, 330});
  // Shows that the button works without a dialog. Otherwise the unchanged count at the end would
  // mean nothing.
  ASSERT_EQ(taps, 1);
  {
    // Held until the end of this block, so the dialog below starts from an unlocked page.
    const CanvasGroup::Lock lock = page.get<CanvasGroup>().lock("the page itself");
    player.pressKey(key::back);
    EXPECT_EQ(backs, 0) << "a blocked screen is not left either";
  }

  std::string told;
  Dialog()
      .text("よろしいですか？")
      .yes([&told] { told += "yes "; })
      .no([&told] { told += "no "; })
      .gone([&told] { told += "gone "; })
      .locks(page.get<CanvasGroup>())
      .open();
  player.wait(2);
  player.pressKey(key::back);  // too early, because the same key press may have opened the dialog
  settle();
  EXPECT_TRUE(page.get<CanvasGroup>().blocked());
  player.tapAt({0, 330});
  EXPECT_EQ(told, "");
  player.pressBack();
  // Comes while the dialog is closing. It must neither answer again nor reach the footer of the
  // page behind.
  player.pressKey(key::back);
  settle();
  // An answer replaces the message of "gone", which is meant for a dialog closed without one.
  EXPECT_EQ(told, "no ");
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(backs, 0);
  EXPECT_FALSE(page.get<CanvasGroup>().blocked());
  player.pressBack();
  EXPECT_EQ(backs, 1);
}

TEST_F(DialogTest, TellsHowItWasClosed) {
  const struct {
    UIDialog::UIACTION action;
    bool callback;
    const char* told;
    // Either the button's callback or the one for closing is told, not both. CALLBACK without a
    // callback counts as a plain close, so "gone" is told instead of "pressed".
    bool stays;
  } cases[] = {
      {UIDialog::CLOSE, true, "gone", false},
      {UIDialog::CALLBACK, true, "pressed", false},
      {UIDialog::CALLBACK, false, "gone", false},
      {UIDialog::CALLBACK_AND_NOT_CLOSE, true, "pressed", true},
      {UIDialog::TEST_STAMINA, true, "gone", false},
      {UIDialog::NONE, true, "", true},
  };
  for (const auto& one : cases) {
    std::string told;
    UIDialog* dialog = UIDialog::create("CanvasPoint", "", {}, UIDialog::SMALL);
    dialog->setOnlyOK();
    dialog->setOKButton(one.action,
                        one.callback ? [&told] { told += "pressed"; } : UIDialog::onReturnCallback());
    dialog->setDestroyCallback([&told] { told += "gone"; });
    // Turns empty when the dialog is destroyed, which a plain pointer would not show.
    const Ref<Object> object = dialog->object();
    settle();
    player.tapPath("UIPopupDialog_Small(Clone)/window/UIButtonOK");
    settle();
    EXPECT_EQ(told, one.told) << "action " << one.action;
    EXPECT_EQ(static_cast<bool>(object), one.stays) << "action " << one.action;
    EXPECT_EQ(state().isDialog, one.stays);
    // Two of the cases leave their dialog open. It is removed here, so that the next one starts
    // without a dialog.
    if (object) object->destroy();
    player.wait(1);
  }
}

TEST_F(DialogTest, SharedOneShowsOnceAndTellsAll) {
  AppManager& app = AppManager::getInstance();
  Object& mapButton = world().create("MapButton");
  game().mapButton = mapButton;
  std::string told;
  app.createErrorDialog([&told] { told += "a"; });
  // No second dialog is made while the shared one is open. The callback joins the first, and a
  // single OK calls both in order, which gives "ab".
  EXPECT_EQ(app.createErrorDialog([&told] { told += "b"; }), nullptr);
  EXPECT_FALSE(mapButton.active());
  settle();
  player.tapPath("window/UIButtonOK");
  settle();
  EXPECT_EQ(told, "ab");
  EXPECT_TRUE(mapButton.active());
  EXPECT_FALSE(state().isCommonConnectErrorDialog);
  EXPECT_FALSE(state().isDialog);
}

// The answer to a dialog closes the screen that would get the background back.
TEST_F(DialogTest, BackgroundGoesWithItsLastScreen) {
  addPage("Home");
  UIController& page = addPage("Page", true).get<UIController>();
  settle();
  Dialog dialog;
  // Asks for the background to return to the page, although "yes" sends that page away at the same
  // time.
  dialog.yes([&page] { page.startFadeOut(); }).no().open()->setNeedUIBGObject(page.object());
  settle();
  expectOneBackground();
  player.tapPath("window/UIButtonOK");
  settle();
  EXPECT_FALSE(UIBG::getUIBG()->object().get<Image>().enabled());
}

// Screens are opened and closed in random order. The background must always be in the right place, and in the
// end nothing may be left.
TEST_F(DialogTest, AnyOrderLeavesNothingBehind) {
  std::mt19937 dice(7);
  std::vector<Ref<UIController>> open;
  for (int step = 0; step < 150; ++step) {
    // Screens may have gone by themselves since the last step, and their references are empty now.
    std::erase_if(open, [](const auto& screen) { return !screen; });
    // Two of seven open a dialog, one a page, one presses the back key, one destroys a screen and
    // two fade one out. A kind whose condition fails falls through to the fade-out: with five
    // screens open, 0 closes one instead of adding a sixth.
    const auto kind = dice() % 7;
    if (kind < 2 && open.size() < 5) {
      UIDialog* dialog = Dialog(static_cast<UIDialog::UI_DIALOG_SIZE>(dice() % 3)).yes([] {}).no().open();
      open.push_back(dialog->object().get<UIController>());
    } else if (kind == 2 && open.size() < 5 && !state().isDialog) {
      open.push_back(addPage("Page" + std::to_string(step)).get<UIController>());
    } else if (kind == 3) {
      player.pressKey(key::back);
    } else if (kind == 4 && !open.empty()) {
      // Destroyed at once, without the fade in which a screen would normally take its leave.
      open[dice() % open.size()]->object().destroy();
    } else if (!open.empty()) {
      open[dice() % open.size()]->startFadeOut();
    }
    // At most 11, which is less than settle() waits, so the next step can meet a fade that is
    // still running.
    player.wait(static_cast<int>(dice() % 12));
    if (step % 5 == 0) {
      // The background has to be right when the fades are over, not in the middle of them.
      settle();
      SCOPED_TRACE(step);
      expectOneBackground();
      // A failed ASSERT leaves only the helper that contains it, so the loop has to stop by
      // itself.
      if (HasFatalFailure()) return;
    }
  }
  // A screen that is still there after one round is asked again, up to three times.
  for (int tries = 0; tries < 3; ++tries) {
    for (const auto& screen : open)
      if (screen) screen->startFadeOut();
    settle();
  }
  EXPECT_TRUE(GameController::getInstance()->dicUIControl.empty());
  EXPECT_FALSE(state().isDialog);
  EXPECT_FALSE(UIBG::getUIBG()->object().get<Image>().enabled());
}

TEST_F(DialogTest, BackKeyAsksBeforeItQuits) {
  player.pressKey(key::back);
  EXPECT_FALSE(state().isDialog) << "only where the player is at home";
  state().state = StateManager::STATE::MYPAGE;
  player.pressBack();
  settle();
  player.tapPath("window/UIButtonCancel");
  // The first question must be gone before the key is pressed again, or the key would answer it
  // instead of asking anew.
  disappears("UIPopupDialog_Small(Clone)");
  player.wait(10);
  player.pressBack();
  settle();
  player.tapPath("window/UIButtonOK");
  EXPECT_TRUE(app.over());
}

TEST_F(DialogTest, CurtainCoversASceneChange) {
  state().state = StateManager::STATE::UI;
  // The scene changes when the curtain has closed, so the change is not seen.
  UIFade::create()->startFadeOut([] { AppManager::getInstance().changeScene("Stage"); });
  // Refers to this very curtain, so that it can't be confused with a later one of the same name.
  const Ref<Object> old = world().find("UIFade(Clone)");
  EXPECT_THROW(player.tapPath("UIFade(Clone)"), ScriptFailure);  // the curtain takes touches without reacting
  settle();
  EXPECT_FALSE(old);
  Connecting_Anim::create();
  Connecting_Anim::getInstance()->show(false);
  // A visible indicator counts as a forced event.
  EXPECT_TRUE(state().isForceEvent());
  // The indicator is destroyed with the old scene before anybody hides it, so the change itself
  // has to clear the flag.
  AppManager::getInstance().changeScene("Stage");
  player.wait(2);
  EXPECT_FALSE(state().isConnect) << "nobody could end it any more";
  EXPECT_EQ(Connecting_Anim::getInstance(), nullptr);
}

}  // namespace
