/*
 * Plays the home scene as a player would, with taps, drags and the back key against a test server,
 * and checks what the header, badges, areas, menus and footer show afterwards. A test first opens
 * the home scene, usually with goHome(), and then alternates input with player.wait(), because
 * animations and server answers need frames to take effect. Results are read from the objects on
 * the screen and from game().state. Where taps can't produce a situation, the tests write into the
 * game's data, mount a broken screen or rewrite the server's announcements. The last test measures
 * time instead of behaviour.
 */
#include <chrono>
#include <ctime>
#include <fstream>

#include "engine/platform/Resources.h"
#include "engine/text/Text.h"
#include "game/actor/ActorDetector.h"
#include "game/core/MyPageAreaSwitch.h"
#include "game/core/MyPageUIManager.h"
#include "tests/HomeTest.h"
#include "tests/PreparedWorld.h"

namespace {

using namespace Orvane;

// Mounts a bundle that holds one screen.
void mount(const std::filesystem::path& folder, const std::string& bundle, const std::string& name,
           const std::string& screen) {
  // The bundle is a header line, a table line with the entry's name and its size in bytes, an
  // empty line and then the screen itself. The temporary stream closes at the end of its
  // statement, so the file is complete before it is mounted.
  const std::filesystem::path file = folder / name;
  std::ofstream(file) << "ORVBUNDLE 1\n" << name << ".xml\t" << screen.size() << "\n\n" << screen;
  resources().mountBundle(bundle, file);
}

TEST_F(HomeTest, ShowsWhatTheServerKnows) {
  skipLoginBonus();
  // Without this the present badge could be lit from the start, and its absence further down would
  // prove nothing.
  PreparedWorld(server).sql("DELETE FROM presents WHERE player = ?1");
  goHome();
  EXPECT_EQ(textAt("Header/Bar/Rank/Number"), std::to_string(game().user->level));
  EXPECT_EQ(textAt("Header/Bar/Coin/Number"), "3,000");
  EXPECT_EQ(textAt("Header/Bar/Exp/Number"), "50") << "to the next rank";
  EXPECT_TRUE(world().find("Footer/Bar/Slot3/Badge")) << "a newcomer has a ticket for the gacha";
  // These values are changed only in the client, so the header shows them after updateUIHeader().
  // The negative amount checks that the sign stays outside the groups of three digits, and a
  // nextexp of 0 must give an empty gauge.
  game().user->money = -1234567;
  game().user->nextexp = 0;
  game().updateUIHeader();
  EXPECT_EQ(textAt("Header/Bar/Coin/Number"), "-1,234,567");
  EXPECT_EQ(ScriptedPlayer::find("Header/Bar/Exp/Track/Gauge").size().x, 0);

  // New notices appear without a reload, but only while the home screen itself is open.
  std::ofstream(server.folder / "announcements")
      << "NOTICE_NEW_PRESENT_EXISTS\t150\nNOTICE_NEW_SHARE_EXISTS\t7\nNOTICE_PORTALBOSS_HELP_REQUEST\t1\n";
  // The notices are already waiting on the server when the menu opens. 400 frames behind the menu
  // bring no badge, while 330 frames at home are enough. A count of 150 is shown as 99, and the
  // help request as an exclamation mark instead of its number.
  player.tapPath("Footer/Bar/Slot2");
  player.wait(400);
  EXPECT_FALSE(world().find("Other/Present/Badge"));
  player.tapPath("Footer/Bar/Slot1");
  player.wait(330);
  EXPECT_EQ(textAt("Other/Present/Badge/Text"), "99");
  EXPECT_EQ(textAt("Other/Share/Badge/Text"), "7");
  EXPECT_EQ(textAt("Other/Rescue/Badge/Text"), "!");
  EXPECT_TRUE(world().find("Footer/Bar/Slot6/Badge"));
  shot("home/news");
  // Emptying the file withdraws the notices, and the badge has to go within the same 330 frames.
  std::ofstream(server.folder / "announcements") << "";
  player.wait(330);
  EXPECT_FALSE(world().find("Other/Present/Badge"));
}

TEST_F(HomeTest, TheCurtainOpensOnWhatStays) {
  beKnown({"FstMyPage", "FstMap"});
  game().state.isInformation = true;
  for (const char* scene : {"MyPage", "MainGame", "MyPage"}) {
    enter(scene);
    for (int frame = 0; frame < 20; ++frame) {
      player.wait(1);
      // Looks at single frames, because one black frame between two scenes would be missed by a
      // longer wait. While the curtain hides the picture, an empty draw order is allowed.
      EXPECT_TRUE(!app.canBeSeen() || !drawOrder(world()).empty()) << "black before " << scene;
    }
  }
  const auto& place = *MyPageUIManager::getInstance()->m_monsters->m_anchorPoints.at(0);
  player.waitFor("the team", [&] { return place.walker && place.walker->skeletonAnimation(); });
  // Holds on to this very walker. If the home scene built its team a second time and destroyed the
  // first one, this reference would be empty at the end of the test.
  const Ref<ActorDetector> leader = place.walker;
  int waits = 0;
  player.waitFor(
      "home",
      [&waits, waited = false]() mutable {
        // Counts the moments at which a connection begins. The exchange returns the old value and
        // stores the new one, which the right side then reads, so only a change from false to true
        // counts: false, true, true, false, true gives 2.
        waits += !std::exchange(waited, game().state.isConnect) && waited;
        return game().state.state == StateManager::STATE::MYPAGE;
      },
      900);
  EXPECT_EQ(waits, 1) << "the home does not flash up between two waits";
  atHome();
  player.wait(2);
  EXPECT_TRUE(leader) << "nobody comes twice";
}

TEST_F(HomeTest, HasThreeAreas) {
  goHome();
  const Object& areas = ScriptedPlayer::find("World/Areas");
  const auto x = [&areas] { return areas.localPosition().x; };
  const auto at = [&areas] { return areas.get<MyPageAreaSwitch>().NowArea(); };
  using Area = MyPageAreaSwitch::NOW_AREA;
  player.drag({0, 0}, {-150, 0});
  EXPECT_NEAR(x(), -150, 1);
  // From -150 two drags of -260 would lead to -670, but the areas stop at -540, one layout width
  // from the middle.
  player.drag({0, -100}, {-260, -100});
  player.drag({0, -100}, {-260, -100});
  EXPECT_EQ(x(), -540) << "not beyond its edge";
  EXPECT_EQ(at(), Area::CENTER) << "fingers choose no area";
  player.tapPath("Buttons/Left");
  player.tapPath("Buttons/Right");  // too early, because the screen still slides
  player.wait(15);
  EXPECT_EQ(x(), 540);
  EXPECT_EQ(at(), Area::LEFT);
  shot("home/left");
  // At the left end there is no further area, so the button can't be tapped. The two taps to the
  // right that follow lead from 540 over 0 to -540, each with 15 frames for the slide.
  EXPECT_THROW(player.tapPath("Buttons/Left"), ScriptFailure);
  player.tapPath("Buttons/Right");
  player.wait(15);
  player.tapPath("Buttons/Right");
  player.wait(15);
  EXPECT_EQ(x(), -540);
  shot("home/right");

  // Behind a menu the background does not move, and on the way back the player sees its middle.
  player.tapPath("Footer/Bar/Slot4");
  player.wait(15);
  // The drag goes to the right, away from the edge at -540, so an unchanged position shows that
  // the menu blocks it and not the edge.
  player.drag({-100, -200}, {100, -200});
  EXPECT_EQ(x(), -540);
  player.tapPath("Footer/Bar/Slot1");
  player.wait(15);
  EXPECT_EQ(x(), 0);
  player.tapPath("Buttons/Right");
  player.wait(15);
  EXPECT_EQ(x(), -540);
}

// Whatever is wrong with a screen, the player must return home and be able to open the next one.
TEST_F(HomeTest, BrokenScreensLeadHome) {
  // Covers two kinds of failure: a screen that can't be built from its bundle, and one whose setup
  // callback throws. Both messages are announced in expectedErrors.
  goHome();
  const std::string broken = "<Object><Nonsense/></Object>";
  mount(server.folder, "ui/ui", "UITeamEdit", broken);
  expectedErrors = {"unknown component Nonsense", "no use for the notices"};
  const auto fail = [](Object&) { throw std::runtime_error("no use for the notices"); };
  for (const MENUTYPE type : {MENUTYPE::NOTICE, MENUTYPE::MONSTERTEAMEDIT}) {
    footer().setTransition(type, fail);
    player.wait(30);
    EXPECT_TRUE(screens().empty());
    EXPECT_EQ(game().state.state, StateManager::STATE::MYPAGE);
    EXPECT_FALSE(game().state.isUIProcessing);
    // Opening another menu shows that the failure left nothing locked. The back key then closes
    // it, so that the next round starts at home again.
    player.tapPath("Footer/Bar/Slot2");
    player.wait(15);
    EXPECT_EQ(screens().size(), 1u);
    player.pressBack();
    player.wait(15);
  }
  // These have nothing to show without what the caller sets up.
  for (const MENUTYPE type : {MENUTYPE::GACHARESULT, MENUTYPE::CAMPAIGNCOUPON, MENUTYPE::MONSTERRAIN_P}) {
    footer().setTransition(type);
    player.wait(30);
    EXPECT_EQ(footer().selected(), MENUTYPE::MYPAGE);
    EXPECT_TRUE(screens().empty());
    EXPECT_FALSE(game().state.isUIProcessing);
  }
  // Trophies belong to the main menu, so a failure leads back there.
  mount(server.folder, "ui/trophy", "UITrophy", broken);
  footer().setTransition(MENUTYPE::TROPHY);
  player.wait(40);
  // ASSERT instead of EXPECT, because the next line reads the first screen and must not run on an
  // empty list.
  ASSERT_EQ(screens().size(), 1u);
  EXPECT_EQ(screens()[0]->name, "MenuListMain(Clone)");
  resources().unmountBundles();

  // Three menus are requested at once: only the last one may open.
  for (const MENUTYPE type : {MENUTYPE::MAINMENU, MENUTYPE::SHOPMENU, MENUTYPE::MONSTERMENU})
    footer().setTransition(type);
  // One frame lets the switch begin, so the fourth request arrives in the middle of it. Still a
  // single screen may be open at the end.
  player.wait(1);
  footer().setTransition(MENUTYPE::MAINMENU);
  player.wait(20);
  ASSERT_EQ(screens().size(), 1u);
  EXPECT_EQ(screens()[0]->name, "MenuListMain(Clone)");
}

// The footer as portals use it, with its own list of slots. One slot shows a chest that opens and closes.
TEST_F(HomeTest, TheFooterTakesOtherPlaces) {
  using enum MENUTYPE;
  goHome();
  // Gives one character for each slot from left to right, x for active and - for hidden. The style
  // below therefore reads -xxx--, with NONE in the first, fifth and sixth place.
  const auto slots = [] {
    std::string open;
    for (const Ref<Object>& slot : footer().m_menuList) open += slot->active() ? 'x' : '-';
    return open;
  };
  const auto lit = [] { return footer().m_selectEffect->parent()->parent()->name; };
  const auto picture = [](const char* slot) {
    const Object& icon = ScriptedPlayer::find(std::string("Footer/Bar/") + slot + "/FooterIcon");
    return icon.get<FooterItem>().m_menuImage->sprite.name();
  };
  // Sets the lock by hand to check that setStyle() releases it.
  game().setUIProcessing(true);
  footer().setStyle({NONE, PORTALINFO, PORTALGACHA, PORTALINFO, NONE, NONE, MAP, MAP}, false, true);
  EXPECT_FALSE(game().state.isUIProcessing);
  EXPECT_EQ(slots(), "-xxx--");
  EXPECT_EQ(lit(), "Slot2");
  // PORTALINFO stands in two slots. The light is on the first of them, and selecting the same menu
  // again moves it to the other.
  footer().selectItem(PORTALINFO);
  EXPECT_EQ(lit(), "Slot4");
  const auto chest = [&] {
    std::string seen;
    // Samples the last character of the picture's name seven times, three frames apart. The
    // expected 1123451 shows the closed chest twice, the pictures up to 5, and the start of the
    // next round.
    for (int i = 0; i < 7; ++i) {
      seen += picture("Slot3").back();
      player.wait(3);  // a tenth of a second
    }
    return seen;
  };
  EXPECT_EQ(chest(), "1123451");
  footer().setStyle(MENUSTYLE::MAP, false);
  player.wait(8);
  EXPECT_EQ(slots(), "x-----");
  EXPECT_EQ(footer().object().localPosition().y, -100);
  footer().setStyle(MENUSTYLE::MYPAGE, false);
  player.wait(8);
  EXPECT_EQ(slots(), "xxxxxx");
  player.tapPath("Footer/Bar/Slot2");
  player.wait(15);
  EXPECT_EQ(screens().size(), 1u);
}

TEST_F(HomeTest, BehindTheCurtainNobodyIsAskedWhetherToQuit) {
  goHome();
  player.tapPath("Buttons/Map");
  player.wait(1);
  // The back key comes one frame after the tap on the map button, when the change of scene has
  // begun. It must neither open the question nor stop the journey.
  player.pressBack();
  EXPECT_FALSE(game().state.isDialog);
  arriveAt("MainGame");
}

// Closing the dialog must lead back to the list from which it was opened, or else to the home screen.
TEST_F(HomeTest, TheContactDialogGivesBackWhatWasThere) {
  goHome();
  const auto close = [this] {
    appears("Contact(Clone)");
    player.wait(20);
    player.tapPath("UIButtonOK");
    disappears("Contact(Clone)");
    player.wait(15);
    EXPECT_FALSE(game().state.isUIProcessing);
  };
  footer().setTransition(MENUTYPE::CONTACT);
  close();
  EXPECT_EQ(game().state.state, StateManager::STATE::MYPAGE);
  player.tapPath("Footer/Bar/Slot6");
  player.wait(15);
  // The ninth entry of the main menu is the contact dialog. After it closes, the list has to be
  // the one open screen, and one press of the back key leads home from there.
  player.tapPath("Entry9");
  close();
  ASSERT_EQ(screens().size(), 1u);
  player.pressBack();
  player.wait(15);
  EXPECT_EQ(game().state.state, StateManager::STATE::MYPAGE);
}

// Measures frames with their drawing, in a window of the layout's size. The fastest frame counts, because
// other programs only make frames slower.
TEST_F(HomeTest, RestsCheaply) {
  goHome();
  player.wait(60);
  // The layout's own size comes last on purpose, because the view set here stays in place for the
  // measurement below.
  for (const auto& [name, width, height] :
       {std::tuple("home/long", 540, 1200), {"home/wide", 720, 960}, {"home/home", 540, 960}}) {
    setView(View(static_cast<float>(width), static_cast<float>(height)));
    GameController::getInstance()->resizeSideUI();
    player.wait(2);
    shot(name, width, height);
  }
  // The start values are larger than any real frame, so the first measurement replaces them.
  double logic = 1e9, whole = 1e9, processor = 1e9;
  for (int i = 0; i < 300; ++i) {
    using Clock = std::chrono::steady_clock;
    const auto begin = Clock::now();
    // std::clock() adds up the processor time of the whole process, so with several threads it can
    // exceed the time that passed on the steady clock.
    const std::clock_t work = std::clock();
    const auto passed = [&] {
      return std::chrono::duration<double, std::milli>(Clock::now() - begin).count();
    };
    app.frame();
    // Both times count from the same beginning, so the second includes the first. Each minimum is
    // kept on its own and may come from a different frame. Only the time without drawing has a
    // limit; the others are printed.
    logic = std::min(logic, passed());
    screen().shot(world());
    whole = std::min(whole, passed());
    processor = std::min(processor, static_cast<double>(std::clock() - work) * 1000 / CLOCKS_PER_SEC);
  }
  std::printf("a frame at rest: %.2f ms (%.2f of all processors), %.2f of them without drawing\n", whole,
              processor, logic);
  EXPECT_LT(logic, 1);
}

}  // namespace
