/*
 * Walks through the screens behind the home scene's menus against a test server: options, contact,
 * licences, account transfer and the banner strip. The fixture goes home first; open() and leave()
 * then wrap each visit and check that the footer, the list of screens and the event lock return to
 * rest. Several tests look past the screen at what remains, such as stored preferences, values on
 * the server or the link handed to the mail program. Retry count and session token are static and
 * outlive a test, so they are put back after a change.
 */
#include "engine/draw/Image.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/data/player/UserGameInfoSerialize.h"
#include "game/net/api/LoadOption.h"
#include "game/net/api/OrvApiStats.h"
#include "game/net/api/SwitchUser.h"
#include "game/ui/banner/MapBannerLink.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIBG.h"
#include "game/ui/settings/UIContact.h"
#include "game/ui/settings/UIUserDataMigration.h"
#include "game/ui/widgets/PageMarker.h"
#include "game/ui/widgets/ToggleSwitchBase.h"
#include "tests/HomeTest.h"

namespace {

using namespace Orvane;

// The screens behind the home scene's menus, opened and left as players do it.
class HomeScreensTest : public HomeTest {
 protected:
  HomeScreensTest() { goHome(); }
  ~HomeScreensTest() override { Net::OrvHttpSettings::networkRetryMax = patience; }
  void loseServer() {
    // Without retries the first failed request is reported at once, and the test need not wait
    // through the repeats. The destructor restores the old count for the tests that follow.
    Net::OrvHttpSettings::networkRetryMax = 0;
    server.kill();
  }
  const int patience = Net::OrvHttpSettings::networkRetryMax;

  Object& open(MENUTYPE menu, const char* screen) {
    // A transition is asked for only while the footer rests, since the previous one may still be
    // sliding.
    player.waitFor("the footer", [] { return !footer().isSliding(); });
    footer().setTransition(menu);
    player.wait(15);
    return appears(screen);
  }
  // Goes back to the list of menus with the back key.
  void leave(const char* screen) {
    player.pressBack();
    disappears(screen);
    player.waitFor("the menus",
                   [] { return footer().selected() == MENUTYPE::MAINMENU && !footer().isSliding(); });
    player.wait(10);
    // Only the list of menus may be left, and no forced event may go on blocking input.
    EXPECT_EQ(screens().size(), 1u);
    EXPECT_FALSE(game().state.isForceEvent());
  }
  // Opens the contact screen from the list of menus, which stays open behind it.
  Object& openContact() {
    footer().setTransition(MENUTYPE::MAINMENU);
    player.wait(20);
    player.tapText("お問い合わせ");
    return appears("Contact(Clone)");
  }
};

TEST_F(HomeScreensTest, OptionsAreHeardAtOnceAndKept) {
  open(MENUTYPE::OPTION, "UIConfigDialog(Clone)");
  shot("options");
  SoundManager& sound = *SoundManager::Instance();
  for (int i = 0; i < 4; ++i) player.tapPath("BGMPlus");
  player.tapPath("SEMinus");
  EXPECT_EQ(sound.BgmVolume(), 1);
  EXPECT_NEAR(sound.SEVolume(), 0.333f, 0.001f);
  player.dragPath("BGMSlider/Way/Knob", {-130, 0});
  EXPECT_NEAR(sound.BgmVolume(), 0.45f, 0.08f);
  // The drag lands only roughly at 0.45, so the value really reached is kept for the exact
  // comparisons with the server and the next start.
  const float music = sound.BgmVolume();
  player.tapPath("SoundMute");
  EXPECT_TRUE(sound.isMute());
  player.tapPath("PushFlame/Touch");
  player.wait(10);
  shot("options_changed");
  leave("UIConfigDialog(Clone)");
  EXPECT_EQ(sound.editableSEsource(0)->volume(), sound.SEVolume()) << "countdowns too";

  const auto onServer = ask<Net::Api::LoadOption>();
  // The server holds whole hundredths that are cut, not rounded: 0.456 would be stored as 45.
  EXPECT_EQ(onServer.bg_volume, static_cast<int>(music * 100));
  EXPECT_FALSE(onServer.push_onoff);
  EXPECT_TRUE(onServer.share_auto);
  // The next start must find the stored options.
  game().userOptionInfo.SetInit(true);
  UserGameInfoSerialize::loadOptionInfo();
  enter("Title");
  arriveAt("Title");
  player.wait(3);
  EXPECT_FLOAT_EQ(sound.BgmVolume(), music);
  EXPECT_TRUE(sound.isMute());
  EXPECT_FALSE(game().userOptionInfo.pushNotification);
}

TEST_F(HomeScreensTest, OptionsAreKeptHoweverTheGameIsLeft) {
  // Pausing stores the options, as the loop below shows, but before they have been read it must
  // not even create the key.
  world().pause(true);
  world().pause(false);
  EXPECT_FALSE(Preferences::current().has(OrvaneCommon::OPTIONPrefsKey)) << "they have not been read yet";
  const auto toTitle = [this] {
    enter("Title");
    arriveAt("Title");
    player.wait(3);
  };
  toTitle();
  UserOptionInfo& options = game().userOptionInfo;
  float volume = 0;
  // Each way of leaving gets its own volume, about 0.2, 0.4 and 0.6, so a value stored in an
  // earlier round cannot make a later one pass.
  for (const std::function<void()>& leaves :
       {std::function<void()>(toTitle), {[] { world().pause(true); }}, {[] { world().quit(); }}}) {
    options.BGMvolume(volume += 0.2f);
    options.SortData[NowMode::Sell] = SortState::Atack;
    leaves();
    options.SetInit(false);
    UserGameInfoSerialize::loadOptionInfo();
    EXPECT_EQ(options.BGMvolume(), volume);
    EXPECT_EQ(options.SortData[NowMode::Sell], SortState::Atack);
  }
}

// The news that ends the game comes shortly before a menu changes, or with the change.
TEST_F(HomeScreensTest, TheLastNewsStandsThoughMenusChangeBehindIt) {
  const std::string session = Net::Api::OrvApiStats::token;
  const auto announce = [this](const char* notice) {
    // The temporary stream empties the file, writes and closes it within this statement, so the
    // server finds the full text at its next look. An empty notice withdraws the news.
    std::ofstream(server.folder / "announcements") << notice;
  };
  // In the first round a request fetches the news before the menu changes. In the second the
  // session is already invalid, and going back from the options brings the news together with the
  // change.
  for (const bool maintenance : {true, false}) {
    open(MENUTYPE::OPTION, "UIConfigDialog(Clone)");
    if (maintenance) {
      announce("NOTICE_SERVER_IN_MAINTENANCE\t1\n");
      // The reply does not matter here; the request is made so that the notice arrives with it.
      ask<Net::Api::LoadOption>();
      player.wait(20);
      footer().setTransition(MENUTYPE::MAINMENU);
    } else {
      Net::Api::OrvApiStats::token = "ended";
      player.pressBack();
    }
    disappears("UIConfigDialog(Clone)");
    player.wait(30);
    shot(maintenance ? "maintenance_over_menu" : "session_over_menu");
    const char* news = maintenance ? "メンテナンス中の為" : "サーバーとの接続が切れました";
    const Object& dialog = ScriptedPlayer::findText(news).findInParents<UIDialog>()->object();
    const Object& dim = UIBG::getUIBG()->object();
    EXPECT_TRUE(dim.get<Image>().enabled());
    // The dimming picture must share the dialog's parent and lie directly below it: with the
    // dialog at index 3 it has to be at 2. Elsewhere it would cover the dialog or leave the menus
    // bright.
    EXPECT_EQ(dim.parent(), dialog.parent());
    EXPECT_EQ(dim.siblingIndex() + 1, dialog.siblingIndex());
    // The button is addressed by the dialog's full path, so that a button of the same name in
    // another window is not hit.
    player.tapPath(dialog.path() + "/window/UIButtonOK");
    arriveAt("Title");
    announce("");
    // The valid token must be back before goHome(), or the next round would start with an ended
    // session.
    Net::Api::OrvApiStats::token = session;
    goHome();
  }
}

TEST_F(HomeScreensTest, OptionsGoBackToTheirBeginningAndStayWithoutTheServer) {
  // Set to the opposite of its initial value, so that the reset has something to change.
  game().userOptionInfo.shareAuto = false;
  open(MENUTYPE::OPTION, "UIConfigDialog(Clone)");
  player.tapPath("SoundMute");
  player.tapPath("BGMMinus");
  player.tapPath("UIButtonInit");
  player.wait(10);
  const SoundManager& sound = *SoundManager::Instance();
  EXPECT_EQ(sound.BgmVolume(), 0.5f);
  // Both the sound and the switch on the screen are checked, because the reset has to reach the
  // two of them.
  EXPECT_FALSE(sound.isMute() || world().find("SoundMute")->get<Toggle>().on());
  EXPECT_TRUE(game().userOptionInfo.shareAuto);
}

TEST_F(HomeScreensTest, ALetterToTheSupportIsPrepared) {
  // The name holds an ampersand, a space, Japanese letters and a line break, which would all
  // damage a mail link unless escaped. The ampersand becomes %26, the space %20, the line break
  // %0A, and あ its three UTF-8 bytes %E3%81%82.
  game().user->userInfo.userName = "A&B あ\nい";
  openContact();
  player.wait(15);
  shot("contact");
  const std::string code = world().find("Contact(Clone)/Code/Text")->get<Text>().text;
  EXPECT_GE(code.size(), 6u);
  EXPECT_EQ(code.find('?'), code.npos);
  player.tapPath("Contact(Clone)/Mail");
  // Stops the test here if no link was opened, since the next lines read the first entry.
  ASSERT_EQ(opened.size(), 1u);
  EXPECT_TRUE(opened[0].starts_with("mailto:support@gorlen.example?subject=%E3%81%8A")) << opened[0];
  EXPECT_NE(opened[0].find("A%26B%20%E3%81%82%0A%E3%81%84%0A"), std::string::npos);
  EXPECT_NE(opened[0].find(Util::EscapeURI("お問い合わせコード：" + code + "\n\n\n")), std::string::npos);
  player.tapPath("UIButtonOK");
  disappears("Contact(Clone)");
  EXPECT_FALSE(game().state.isUIProcessing);

  UIContact::Create_Coupon();
  appears("CouponUserContact(Clone)");
  player.wait(15);
  shot("contact_coupon");
  player.tapPath("UIButtonOK");
  disappears("CouponUserContact(Clone)");
  player.pressBack();
  atHome();
}

TEST_F(HomeScreensTest, WithoutTheServerNoLetterAndNoLock) {
  // The screen opens and closes once with the server present; the second attempt, from the same
  // list of menus, then meets the lost connection.
  openContact();
  player.wait(15);
  player.tapPath("UIButtonOK");
  player.wait(15);
  loseServer();
  player.tapText("お問い合わせ");
  answer("通信に失敗しました");
  disappears("Contact(Clone)");
  // A failed opening must release both flags, or the menus would stay locked after the message.
  EXPECT_FALSE(game().state.isUIProcessing || game().state.isForceEvent());
  player.pressBack();
  atHome();
}

TEST_F(HomeScreensTest, TheLicencesAreAPageOfTheServer) {
  open(MENUTYPE::LICENCE, "UIWebViewPage(Clone)");
  player.wait(20);
  shot("licence_page");
  leave("UIWebViewPage(Clone)");

  // The same page also exists as a full screen.
  footer().setTransition(MENUTYPE::MYPAGE);
  player.wait(20);
  // The footer does not open this version of the page, so the state is set by hand before the
  // prefab is placed.
  game().state.setState(StateManager::STATE::UI);
  Template("Prefabs/UI/MainMenu/License/UILicense").instantiate(LayerSet::getParentCanvasPoint("UIPoint"));
  player.waitFor("the page", [] { return world().find("UILicense(Clone)/frame/area/WebView"); });
  player.wait(20);
  shot("licence");
  leave("UILicense(Clone)");
}

TEST_F(HomeScreensTest, AnAccountMovesToAnotherDevice) {
  // Puts in a short id and keeps the real one. The shown form pads it with zeros to twelve digits
  // in groups of four: 123456 becomes 0000-0012-3456. The real id must return before the server is
  // asked for anything below.
  const std::int64_t id = std::exchange(game().user->userInfo.userID, 123456);
  EXPECT_EQ(UIUserDataMigration::transferId(), "0000-0012-3456");
  game().user->userInfo.userID = id;

  Object& screen = open(MENUTYPE::MIGRATION, "UIDataMigration(Clone)");
  shot("transfer");
  const auto type = [&](const std::string& password, const std::string& again) {
    screen.child("Card/Password").get<InputField>().setText(password);
    screen.child("Card/Again").get<InputField>().setText(again);
    player.tapPath("Card/Set");
  };
  // Seven and thirteen characters lie just outside the allowed 8 to 12. The last pair has a valid
  // length but differs in one character.
  const struct {
    const char *password, *again, *fault;
  } cases[] = {{"", "", "パスワードが入力されていません"},
               {"seven77", "seven77", "パスワードが短すぎます"},
               {"thirteensigns", "thirteensigns", "パスワードが長すぎます"},
               {"password", "passw0rd", "入力されたパスワードが一致していません"}};
  for (const auto& one : cases) {
    type(one.password, one.again);
    answer(one.fault);
    // The field is emptied after each refusal, so the next case starts from nothing.
    EXPECT_EQ(screen.child("Card/Password").get<InputField>().text(), "");
  }
  player.tapPath("Notes");
  player.wait(15);
  shot("transfer_notes");
  player.tapPath("UIButtonOK");
  player.wait(15);

  // The longest password, then the shortest.
  for (const std::string password : {"twelve<signs", "pass<b>d"}) {
    type(password, password);
    appears("DataMigrationSettingDialog(Clone)");
    player.wait(15);
    shot("transfer_set");
    EXPECT_EQ(world().find("pass/password_text")->get<Text>().text, password);
    player.tapPath("UIButtonOK");
    player.wait(15);
  }
  leave("UIDataMigration(Clone)");

  // The password set last is the one that counts. "password" was typed above only with a wrong
  // repetition, so it was never accepted.
  EXPECT_FALSE(ask<Net::Api::SwitchUser>(std::string("new device"), id, std::string("password")).success);
  const auto moved = ask<Net::Api::SwitchUser>(std::string("new device"), id, std::string("pass<b>d"));
  EXPECT_TRUE(moved.success);
  EXPECT_FALSE(moved.uuid.empty());
}

TEST_F(HomeScreensTest, BannersGoRound) {
  MapBannerLink& strip = *game().mapBannerLink;
  // The index counts from 1: the first banner is child 1 of the content, and child 0 lies in front
  // of it.
  player.waitFor("the pictures", [&] { return strip.index() == 1; });
  player.wait(5);
  shot("banners");
  const int count = static_cast<int>(MasterBannerInfo::createNowList().size());
  ASSERT_GE(count, 2);
  // Gives the position of the first lit marker, counted from 0, or -1 if none is lit. Banner index
  // 1 therefore belongs to marker 0.
  const auto lit = [&] {
    for (int i = 0; i < count; ++i)
      if (strip.m_indexParent->children()[static_cast<std::size_t>(i)]
              ->get<PageMarker>()
              .m_onImage->enabled())
        return i;
    return -1;
  };
  // The banners change by themselves, from the last one to the first.
  for (int i = 1; i <= count; ++i) {
    EXPECT_EQ(lit(), i - 1);
    player.wait(170);
  }
  EXPECT_EQ(strip.index(), 1);
  EXPECT_EQ(lit(), 0);
  // The player drags from the first banner to the last.
  player.dragPath("Banners/Window", {150, 0}, 4);
  player.wait(20);
  EXPECT_EQ(strip.index(), count);
  player.tapPath("Banners/Next");
  player.wait(20);
  EXPECT_EQ(strip.index(), 1);
  EXPECT_EQ(game().state.state, StateManager::STATE::MYPAGE) << "an arrow opens nothing";

  // A tap opens what the banner shows, but not while a dialog covers it.
  const MENUTYPE first = MasterBannerInfo::createNowList()[0]->getMenuType();
  // The first banner is pointed at the campaigns and their table is emptied, so the tap is
  // answered by a message and the state stays on the home page.
  strip.m_contentParent->children()[1]->get<BannerItem>().setTransitionType(MENUTYPE::CAMPAIGN);
  game().master.dicCampaignInfo.publish(OrderedMap<int, std::vector<MasterCampaignInfo>>());
  player.tapPath("Banners/Window");
  answer("現在、開催中のコラボレーションはありません");
  EXPECT_EQ(game().state.state, StateManager::STATE::MYPAGE);
  // With its own target restored, the same tap has to change the menu.
  strip.m_contentParent->children()[1]->get<BannerItem>().setTransitionType(first);
  player.tapPath("Banners/Window");
  player.wait(20);
  EXPECT_EQ(footer().selected(), first);
}

}  // namespace
