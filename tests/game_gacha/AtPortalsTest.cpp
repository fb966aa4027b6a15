/*
 * Plays the two draws that belong to portals: the box, which is paid with tickets and runs empty,
 * and the altar, which is paid with points. Most tests write the server's data first, then walk to
 * a suitable portal, check in and open the screen from its lobby. Replies are spoiled on purpose
 * in several places, since a draw may have taken place although the player sees an error. The
 * tests end by comparing the game's idea of the player with the server's.
 */
#include "engine/platform/Resources.h"
#include "game/gacha/box/BoxGachaAnimations.h"
#include "game/gacha/box/UIBoxGachaMenu.h"
#include "game/gacha/summon/UIMonPGacha.h"
#include "game/net/api/RuzarovodeGenerateItem.h"
#include "game/portal/lobby/UIPortalInfomationLobby.h"
#include "tests/BadLine.h"
#include "tests/PortalTest.h"
#include "tests/game_gacha/GachaTest.h"

namespace {

using namespace Orvane;
using namespace Orvane::Net::Api;
using Chest = BoxGachaAnimations;

// Picks portals for enterLobby, which takes a plain function pointer, so these are free functions
// and capture nothing.
bool hasBox(const MapPortal& portal) { return portal.theme_id() == 1 || portal.theme_id() == 7; }
bool hasGenerator(const MapPortal& portal) { return portal.m_portalLevel > 1; }

class AtPortals : public WithGachas<PortalTest> {
 protected:
  void enterLobby(bool (*wanted)(const MapPortal&)) {
    goToPortals();
    approach(*nearPortal(wanted));
    checkIn();
  }
  template <class Screen>
  Screen& opened() {
    // A screen counts as opened only when nothing blocks its input any more; a tap sent earlier
    // would be lost. The reference returned is good only while the screen stands.
    player.waitFor("the screen", [] {
      const Screen* screen = world().findType<Screen>();
      return screen && !blockingGroup(screen->object());
    });
    player.wait(10);
    return *world().findType<Screen>();
  }
  UIBoxGachaMenu& openBox() {
    player.tapPath("Slot3");
    return opened<UIBoxGachaMenu>();
  }
  // Sets how many of each prize have been drawn from the box. It begins with 1, 2, 2, 5, 10, 10, 20, 20 and 30.
  void take(std::vector<int> taken) {
    // Prizes are numbered from 1 in the order of the list, and a count replaces the old one
    // instead of adding to it. {0, 0, 2, 5, 10, 10, 20, 20, 21} makes 88 taken of 100 and leaves
    // 12: 1, 2 and 9. The player, ?1, is bound by sql itself.
    for (int prize = 1; const int count : taken)
      PreparedWorld(server).sql(
          "REPLACE INTO box_prizes(player, gacha, prize, taken) VALUES(?1, 4001, ?2, ?3)", prize++, count);
  }
  void awaits(Chest::TAP_STATE tap) {
    player.waitFor("the chest", [tap] {
      const Chest* chest = world().findType<Chest>();
      return chest && chest->tapState() == tap;
    });
  }
  // Reads the pages of new monsters and the notices that the draw may bring, until the dialog with these
  // words.
  void readOnTo(const std::string& words) {
    // Pages of new monsters come before the dialogs. The dialog with the wanted words is left
    // open, so the caller has to answer it.
    meetNewMonsters();
    while (textsOf(dialog().object()).find(words) == std::string::npos) answer("");
  }
};

TEST_F(AtPortals, ABoxIsEmptiedToItsEndAndIsFullAtTheNextVisit) {
  PreparedWorld(server).item("203", 20);
  take({0, 0, 2, 5, 10, 10, 20, 20, 21});  // the best prizes are left, and nine of the commonest
  enterLobby(hasBox);
  shot("gacha/20-lobby");
  UIBoxGachaMenu& box = openBox();
  shot("gacha/21-box");
  EXPECT_EQ(box._RemainText->text, "のこり 12 / 100");

  player.tapPath("Buttons/Multi");
  // Ten of the twelve are drawn, so the next multiple draw offers just the two that are left.
  answer("10個", true, "22-tickets");
  awaits(Chest::START);
  player.wait(15);
  shot("gacha/23-chest");
  player.tapAt({0, 0});
  awaits(Chest::END);
  shot("gacha/24-prizes");
  player.tapAt({0, 0});
  disappears("BoxGachaAnimations(Clone)");
  readOnTo("BOX結果");
  answer("BOX結果", true, "25-list");
  EXPECT_EQ(box._GachaMultiText->text, "×2");

  player.tapPath("Buttons/Multi");
  answer("2個");
  player.waitFor("the chest", [] { return world().findType<Chest>() != nullptr; });
  Chest& chest = *world().findType<Chest>();
  // While it is paused the chest must not become ready for a tap, however long that lasts; start
  // lets it go on from there.
  chest.pause();
  player.wait(90);
  EXPECT_EQ(chest.tapState(), Chest::NOTHING);
  chest.start();
  awaits(Chest::START);
  // The back key alone leads through the whole chest. The limit of 300 keeps a chest that hangs
  // from stopping the test for good.
  for (int presses = 0; presses < 300 && world().findType<Chest>(); ++presses) player.pressBack();
  readOnTo("BOX結果");
  answer("BOX結果");
  shot("gacha/26-empty");
  // With the box empty the button can no longer be reached, and tapPath reports that by throwing.
  EXPECT_THROW(player.tapPath("Buttons/Single"), ScriptFailure);
  EXPECT_EQ(game().user->userItemInfo.find("202")->value, 2);
  EXPECT_EQ(game().user->userMonsterInfo.count(), 2);
  expectServerAgrees();

  player.pressBack();
  inLobby();
  // The emptied box is refilled for the next visit, so all 100 are there again.
  EXPECT_EQ(openBox()._RemainText->text, "のこり 100 / 100");
  player.tapPath("UIBoxGachaMenu(Clone)/Detail");
  disappears("UIBoxGachaMenu(Clone)");
  player.wait(30);
  player.pressBack();
  opened<UIBoxGachaMenu>();
  player.pressBack();
  inLobby();
  leaveLobby();
  EXPECT_EQ(App::locks(), "");
}

TEST_F(AtPortals, AfterAFailedDrawTheBoxShowsWhatIsReallyLeft) {
  PreparedWorld(server).item("203", 20);
  take({0, 0, 2, 5, 10, 10, 20, 20, 21});
  enterLobby(hasBox);
  {
    BadLine line;
    // Only the request for this box fails, and only until the block ends and the line is
    // destroyed. The number of tickets is then unknown, which is shown differently from zero.
    line.fail("/gachas/4001", {.status = 500});
    EXPECT_EQ(openBox()._GachaTicketText->text, "---") << "not that he has none";
    player.pressBack();
    inLobby();
  }
  UIBoxGachaMenu& box = openBox();
  BadLine network;
  player.tapPath("Buttons/Multi");
  // Set while the question is open, so that it strikes the draw and no earlier request. The server
  // draws all the same: after the error the box is read again and shows 2 left instead of 12.
  network.loseNext(502);
  answer("10個");
  answer("通信");
  opened<UIBoxGachaMenu>();
  EXPECT_EQ(box._RemainText->text, "のこり 2 / 100");
  EXPECT_EQ(box._GachaMultiText->text, "×2");

  // 99 are taken now, while the open screen still believes in two. The server has to refuse the
  // draw, and the refusal must bring the screen up to date.
  take({1, 2, 2, 5, 10, 10, 20, 20, 29});
  player.tapPath("Buttons/Multi");
  answer("2個");
  answer("箱の中身が足りません", true, "27-refused");
  opened<UIBoxGachaMenu>();
  EXPECT_EQ(box._RemainText->text, "のこり 1 / 100");
  expectServerAgrees();
}

TEST_F(AtPortals, ABoxTakesTheLastTicketAndTellsItsPrizeAlsoWithoutTheChest) {
  expectedErrors = {"BoxGachaAnimations"};
  PreparedWorld(server).item("203", 1);
  enterLobby(hasBox);
  UIBoxGachaMenu& box = openBox();
  EXPECT_EQ(box._GachaMultiText->text, "×" + box._GachaTicketText->text) << "no more than there are tickets";
  // Without its layout the chest cannot be built, which logs the expected error. The prize must
  // still be told by the dialogs.
  resources().forget("bundle:ui/gacha/BoxGachaAnimations", ".xml");
  while (box._GachaTicketText->text != "0") {  // the check-in may have given another ticket
    player.tapPath("Buttons/Single");
    answer("1個");
    player.wait(20);
    readOnTo("BOX結果");
    answer("BOX結果");
  }
  // Unlike an empty box, missing tickets leave the button usable; the tap is answered with a
  // message.
  player.tapPath("Buttons/Single");
  answer("ガチャチケットがありません");
  opened<UIBoxGachaMenu>();
  expectServerAgrees();
}

TEST_F(AtPortals, PointsSummonPrizesUntilTheyRunOut) {
  PreparedWorld(server).set("monster_points", 95);
  enterLobby(hasGenerator);
  PreparedWorld(server).item("5", 70);
  const auto lobbyPage = world().findType<UIPortalInfomationLobby>();
  {
    BadLine line;
    // The request fails, and the message about it has to be answered before the altar opens. The
    // block then restores the line.
    line.fail("/ruzarovode", {.status = 500});
    player.tapAt(ScriptedPlayer::reach(*lobbyPage->m_monpSummon));
    answer("通信");
  }
  UIMonPGacha& altar = opened<UIMonPGacha>();
  player.tapPath("Menu/Summon");
  answer("<color=#ffc000>30</color>を消費して召喚しますか？", false);
  shot("gacha/30-altar");
  player.tapPath("Peek");
  answer("なんだろう…", true, "31-peek");
  BadLine network;
  player.tapPath("Menu/Summon");
  // The summoning is paid for although its reply is lost: 95 points become 65, and no prize is
  // shown.
  network.loseNext(502);
  answer("召喚しますか？");
  answer("通信");
  player.waitFor("the points that are left", [&] { return altar.m_nowMonP->text == "65"; });
  for (const char* left : {"35", "5"}) {
    const Vec2 button = ScriptedPlayer::reach(altar.object().child("Menu/Summon"));
    // The second of the quick taps must not start another summoning. Each round therefore costs 30
    // once: 65, 35, 5.
    player.tapAt(button);
    player.tapAt(button);
    answer("を消費して召喚しますか？");
    EXPECT_THROW(player.pressBack(), ScriptFailure) << "not while the altar works";
    player.waitFor("the prize", [&] { return altar.m_prizeIcon->alpha == 1; });
    shot("gacha/32-summoned");
    answer("が召喚された！", true, "33-prize");
    // A monster that is not new is merged with the one the player has, and a dialog tells so.
    // Other prizes bring neither.
    if (meetNewMonsters() == 0 && game().state.isDialog) answer("モンスター合成");
    EXPECT_EQ(altar.m_nowMonP->text, left);
  }
  player.tapPath("Menu/Summon");
  // With 5 points the question still comes, and the shortage is only reported after it is
  // accepted.
  answer("召喚しますか？");
  answer("モンPが足りません");
  expectServerAgrees();
  player.pressBack();
  disappears("PortalMonPGacha(Clone)");
  inLobby();
  const Text& crystals = ScriptedPlayer::find("Offer/Owned/Count").get<Text>();
  EXPECT_EQ(crystals.text, std::to_string(game().user->userItemInfo.find("5")->value));
  EXPECT_EQ(crystals.color, engine::Color()) << "not red: they pay for the boss";
  leaveLobby();

  // Enough points are given and the request is sent without the screen, so that only the portal's
  // level can be the reason for the refusal.
  PreparedWorld(server).set("monster_points", 65);
  const auto plain = nearPortal([](const MapPortal& one) { return one.m_portalLevel == 1; });
  const auto call = ask<RuzarovodeGenerateItem>(plain->id);
  EXPECT_FALSE(call.success) << "a portal of the first level has no generator";
}

}  // namespace
