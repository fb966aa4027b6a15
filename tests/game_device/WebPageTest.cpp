/*
 * Drives the game's web views through links, back buttons and lost connections. Pages come from
 * the test server, apart from small ones that a test writes into the view itself. Links either
 * load another page, open the system's browser or carry a command for the game, which arrives at
 * CreateView::openMenu, a static hook the tests set to collect menus. The helper of the fixture
 * finds a link by probing the laid-out page and then taps it through the normal input, so
 * scrolling and hit testing take part.
 */
#include "engine/web/PageSheet.h"
#include "game/device/UIWebViewDialog.h"
#include "game/device/UIWebViewPage.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "tests/StartTest.h"

using namespace Orvane;

namespace {

class WebPageTest : public StartTest {
 protected:
  // The hook is static and holds a lambda that refers to local variables of a test, so it must be
  // emptied when the test is over.
  ~WebPageTest() override { CreateView::openMenu = nullptr; }

  void pageAppears(const CreateView& view) {
    player.waitFor("the page", [&] { return view.isShow; });
    player.wait(3);
  }
  // Taps a link by its address, wherever it is on the page.
  void follow(CreateView& view, const std::string& address) {
    PageView& page = *view.object().findInChildren<PageView>();
    Ref<PageSheet> sheet = page.object().findInChildren<PageSheet>();
    // Presses and lifts on the sheet itself only ask which address lies at a point; the real tap
    // comes later. Probing goes down the column at 220 in steps of 12, so a link must cross that
    // column, and one less than 12 high can be missed.
    for (float y = 4; y < sheet->object().size().y; y += 12) {
      sheet->press({220, y});
      if (!sheet->lift({220, y}).ends_with(address)) continue;
      // Scrolls the link to 200 below the top edge, as far as the page allows. A link at y = 100
      // would need -100 and stays at 0; one near the end stops at the hidden height.
      sheet->object().setAnchoredPosition({0, std::clamp(y - 200, 0.f, page.hidden().y)});
      // Heights grow downwards on the page but upwards in the object, hence the minus. The change
      // to world coordinates has to follow the scrolling, which moves the sheet.
      const Vec2 local{220, -y};
      player.tapAt(sheet->object().toWorld()(local));
      player.wait(3);
      return;
    }
    FAIL() << "no link to " << address;
  }
};

}  // namespace

TEST_F(WebPageTest, TheTermsAreAgreedToOrNot) {
  for (const bool agrees : {true, false}) {
    std::string answer;
    UIWebViewDialog* dialog = UIWebViewDialog::create({});
    dialog->SetUrlType(WEBVIEW_URL::TERMS_OF_USE);
    dialog->SetCaption(WEBVIEW_URL::TERMS_OF_USE);
    dialog->SetMessage("利用規約に同意しますか？");
    dialog->SetAgreeButtonLabel(UIPageFooter::AGREE);
    dialog->SetCancelButtonLabel(UIPageFooter::DISAGREE);
    dialog->SetAgreeButton([&] { answer = "yes"; });
    dialog->SetCancelButton([&] { answer = "no"; });
    pageAppears(*dialog->webview);
    shot("web_terms");
    // Agreeing uses the button, refusing the back key, so that the key is shown to mean the same
    // as the cancel button.
    agrees ? player.tapPath("UIWebViewDialog(Clone)/window/Yes") : player.pressBack();
    // The choice is only remembered at first. Its action runs once the dialog has disappeared, so
    // it may open something new without meeting the old dialog.
    EXPECT_EQ(answer, "") << "not before the dialog has gone";
    disappears("UIWebViewDialog(Clone)");
    EXPECT_EQ(answer, agrees ? "yes" : "no");
  }
}

TEST_F(WebPageTest, NoticesLeadThroughTheirPagesAndIntoTheGame) {
  std::vector<std::pair<MENUTYPE, int>> menus;
  CreateView::openMenu = [&](MENUTYPE menu, int detail) { menus.emplace_back(menu, detail); };
  bool acknowledged = false;
  UIWebViewDialog* dialog = UIWebViewDialog::createInfomation("CanvasPoint", "FrontPoint", {});
  dialog->SetAgreeButton([&] { acknowledged = true; });
  pageAppears(*dialog->webview);
  shot("web_notices");
  const std::string back = "UIWebViewDialog_Information(Clone)/window/buttons/No";
  EXPECT_FALSE(world().find(back));
  // The ending of the address is enough to find the link. A second page gives the history
  // something to go back to, and only then does the back button exist.
  follow(*dialog->webview, "help/index.html");
  pageAppears(*dialog->webview);
  shot("web_notices_help");
  player.tapPath(back);
  player.wait(3);
  EXPECT_FALSE(world().find(back)) << "on the first page there is no way back";

  // The web page is hidden while a dialog covers it.
  UIDialog* over = UIDialog::createFadePoint("通信エラー", "通信に失敗しました", {});
  player.wait(20);
  EXPECT_FALSE(dialog->webview->isShow);
  over->InvokeOKButton();
  player.wait(20);
  EXPECT_TRUE(dialog->webview->isShow);

  // Following a command closes the dialog and also runs the agree action, although nobody has
  // pressed that button.
  follow(*dialog->webview, "to=gacha&type=dia");
  disappears("UIWebViewDialog_Information(Clone)");
  EXPECT_TRUE(acknowledged);
  EXPECT_EQ(menus, (std::vector{std::pair(MENUTYPE::GACHA, 0)}));
  EXPECT_TRUE(game().state.isInformationFromTransiton);
}

TEST_F(WebPageTest, APageThatIsMissingSaysSoUntilItCanBeLoaded) {
  // The server goes before the dialog is made, so even the first page cannot be loaded.
  server.kill();
  const UIWebViewDialog* dialog = UIWebViewDialog::createInfomation("CanvasPoint", "FrontPoint", {});
  const auto says = [] { return world().find("PageMissing(Clone)") != nullptr; };
  appears("PageMissing(Clone)");
  // A long wait, to show that the message stays while loading keeps failing.
  player.wait(200);
  EXPECT_TRUE(says());
  shot("web_missing");
  server.start();
  // Nobody taps anything here: the view tries again by itself and takes the message away when the
  // page arrives.
  player.waitFor("the page", [&] { return !says(); });
  player.wait(3);
  shot("web_there");
  // The failed tries must not have become pages in the history.
  EXPECT_FALSE(dialog->webview->CheckCanBackView()) << "it is still the first page";

  server.kill();
  // Once a page is there, a link that cannot be loaded leaves it standing and brings no message.
  follow(*dialog->webview, "help/index.html");
  player.wait(200);
  EXPECT_FALSE(says()) << "the page before it stays";
  server.start();
}

TEST_F(WebPageTest, CommandsOfPages) {
  std::vector<std::pair<MENUTYPE, int>> menus;
  CreateView::openMenu = [&](MENUTYPE menu, int detail) { menus.emplace_back(menu, detail); };
  const std::string partner = "https://line.me/R/msg/text/?hello";
  // "closes" tells whether the view is gone after the tap, "opens" which menus were asked for,
  // with their detail number.
  struct Case {
    const char* link;
    bool closes;
    std::vector<std::pair<MENUTYPE, int>> opens;
  };
  // Values are compared exactly, so "Medal" closes the view without opening a menu, and so does
  // the number "12x". A badge exchange without a campaign leads to MYPAGE instead. Of the two
  // close commands only the one with code=cancel closes.
  const Case cases[] = {
      {"gorlen://move?to=shop&amp;type=medal", true, {{MENUTYPE::MEDALSHOP, 0}}},
      {"gorlen://move?to=shop&amp;type=Medal", true, {}},
      {"gorlen://move?to=gacha&amp;type=event", true, {{MENUTYPE::GACHA, CreateView::TICKET}}},
      {"gorlen://move?to=badgeExchange&amp;campaign_id=12", true, {{MENUTYPE::BADGEEXCHANGE, 12}}},
      {"gorlen://move?to=badgeExchange&amp;campaign_id=12x", true, {}},
      {"gorlen://move?to=badgeExchange", true, {{MENUTYPE::MYPAGE, 0}}},
      {"gorlen://move", true, {}},
      {"gorlen://close?rel=ZIV&amp;code=cancel", true, {}},
      {"gorlen://close?rel=ZIV&amp;code=done", false, {}},
      {"https://line.me/R/msg/text/?hello", false, {}},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.link);
    menus.clear();
    Object& host = LayerSet::getParentCanvasPoint("FrontPoint")->addChild("Host");
    host.setSize({400, 400});
    auto& view = host.add<CreateView>();
    view.CreateWebView(WEBVIEW_URL::HELP);
    PageView& page = *host.findInChildren<PageView>();
    player.wait(3);
    // Replaces the help page by a single link. At 300 high in a host of 400 it is large enough for
    // the tap at the host's position to land on it.
    page.setHtml(std::string("<body style='margin:0'><a href='") + one.link +
                 "' style='display:block;height:300px'>go</a></body>");
    player.wait(3);
    player.tapAt(host.worldPosition());
    player.wait(2);
    EXPECT_EQ(view.checkWebViewAlive(), !one.closes);
    EXPECT_EQ(menus, one.opens);
    host.destroy();
    player.wait(1);
  }
  // Checked after the loop, over all cases together: the partner's address went to the browser
  // once, and none of the commands did.
  EXPECT_EQ(opened, std::vector{partner});
}

TEST_F(WebPageTest, AFullScreenPageLeadsBackThroughItsPages) {
  bool left = false;
  Object* made = UIController::create("Prefabs/UI/UseWebview/UIWebViewPage", "CanvasPoint", "UIPoint");
  auto& page = made->get<UIWebViewPage>();
  page.SetUrlType(WEBVIEW_URL::MENU);
  page.SetBackEvent([&] { left = true; });
  pageAppears(*page.webview);
  shot("web_page");
  follow(*page.webview, "terms/index.html");
  EXPECT_TRUE(page.webview->CheckCanBackView());
  // Back first walks through the pages of the view. Only on the first one does it leave the
  // screen, run the back event and close the view, here by the key instead of the footer.
  player.tapPath("UIPageFooter(Clone)/Back");
  player.wait(3);
  EXPECT_FALSE(left);
  EXPECT_FALSE(page.webview->CheckCanBackView());
  player.pressBack();
  EXPECT_TRUE(left);
  EXPECT_FALSE(page.webview->checkWebViewAlive());
}
