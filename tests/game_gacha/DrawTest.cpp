/*
 * Plays the gachas reached from home, from choosing a tab through payment and the animated
 * production to the result page and back to the list. Rarity and funds are set in the server's
 * data beforehand, so that the outcome of a random draw can be predicted where it matters. Other
 * tests break the course of a draw by losing replies, stopping the server, removing a layout or
 * leaving in the middle, and then check that no price is taken twice and no input lock is left.
 * The last tests need no running game: they turn JSON into records and check how these are
 * grouped.
 */
#include "engine/platform/Resources.h"
#include "game/gacha/GachaLayoutData.h"
#include "game/gacha/GachaNotices.h"
#include "game/gacha/UIDischargeRate.h"
#include "game/gacha/UIGachaMachine.h"
#include "game/net/api/GetGachaRates.h"
#include "game/net/api/GetGachaRecord.h"
#include "game/ui/navigation/LayerSet.h"
#include "tests/BadLine.h"
#include "tests/game_gacha/GachaTest.h"

namespace {

using namespace Orvane;
using namespace Orvane::Net::Api;
using Production = GachaProductionEffect;

class Draw : public WithGachas<HomeTest> {
 protected:
  void openGacha(const std::string& tab) {
    goHome();
    player.wait(10);
    player.tapPath("Slot3");
    atList();
    player.tapPath(tab + "Tab");
  }
  void atList() {
    appears("GachaMain(Clone)");
    // The list is ready only when neither a screen change nor a request is under way; taps before
    // that would go nowhere.
    player.waitFor("the list", [] { return !game().state.isUIProcessing && !game().state.isConnect; });
    player.wait(12);
  }
  void nextRarity(int rarity) {
    // The setting belongs to no player, so the WHERE merely uses up ?1, which sql binds to the
    // player by itself. The rarity is ?2.
    PreparedWorld(server).sql("REPLACE INTO settings SELECT 'next_rarity', ?2 WHERE ?1",
                              std::to_string(rarity));
  }
  // Null while no production is on screen, so callers test it before they ask for its state.
  static Production* production() { return world().findType<Production>(); }
  void reaches(Production::PRODUCTION_STATE state) {
    player.waitFor("the production", [state] { return production() && production()->state() == state; });
  }
  // The tap at START opens the production, and Skip is used only after that.
  void skipProduction() {
    reaches(Production::START);
    player.tapAt({0, 0});
    player.wait(2);
    player.tapPath("Skip");
    disappears("GachaProductionEffect(Clone)");
  }
  // Counts the cells of the result by name. Inactive children are passed over with everything
  // below them, so only what can be shown is counted. "Cells" must exist, that is, a result has to
  // be open.
  static std::size_t count(const std::string& name) {
    std::size_t found = 0;
    // A lambda cannot name itself, so it receives itself as its first argument to go down the
    // tree.
    const auto walk = [&](auto& self, const Object& object) -> void {
      found += object.name == name;
      for (const auto& child : object.children())
        if (child->activeSelf()) self(self, *child);
    };
    walk(walk, *world().find("Cells"));
    return found;
  }
};

TEST_F(Draw, TheNewcomersTicketBringsAMonsterInAllItsGlory) {
  nextRarity(5);
  openGacha("Diamond");
  shot("gacha/01-diamond");
  player.tapPath("TicketTab");
  shot("gacha/02-ticket");
  player.tapPath("Ticket/Pages/Buttons/Single");
  answer("ガチャチケットを <color=#ffc000>1個", true, "03-question");
  reaches(Production::START);
  player.wait(24);
  shot("gacha/04-opening");
  reaches(Production::DRAW);
  shot("gacha/05-temple");
  player.tapAt({0, 0});
  for (const char* moment : {"06-star", "07-omen", "08-burst"}) {
    // The second character tells the moments apart: "06-star" waits 28, the two others 25 each,
    // counted from the picture before.
    player.wait(moment[1] == '6' ? 28 : 25);
    shot(std::string("gacha/") + moment);
  }
  reaches(Production::RESULT);
  player.wait(10);
  shot("gacha/09-monster");
  player.tapAt({0, 0});
  reaches(Production::END_EFFECT);
  player.pressBack();
  player.wait(2);
  EXPECT_FALSE(production()) << "the temple's ending can be cut short as well";
  EXPECT_EQ(meetNewMonsters("10-new"), 1);
  shot("gacha/11-result");
  ASSERT_EQ(game().user->userMonsterInfo.count(), 2);
  // Relies on the new monster being the last in the order of the keys. Its rarity is the 5 that
  // was set at the start.
  EXPECT_EQ(std::prev(game().user->userMonsterInfo.monsterDic.end())->second->rare, 5);

  player.tapPath("MonsterIcon");
  EXPECT_EQ(meetNewMonsters(), 1);
  // The only ticket is spent, so drawing again passes its question and then fails. Afterwards the
  // list must still stand on the ticket tab.
  player.tapPath("Again");
  answer("イベントガチャ");
  answer("チケットが足りません");
  player.pressBack();
  atList();
  EXPECT_TRUE(world().find("Ticket/Pages"));
  EXPECT_EQ(App::locks(), "");
  expectServerAgrees();
}

TEST_F(Draw, EachWayToPayTakesItsPriceOnce) {
  PreparedWorld(server).coins(5500).diamonds(350);
  openGacha("Coin");
  // The badge marks a coin draw that the player can pay for. Diamonds never raise one here, though
  // 350 would be enough for a draw.
  EXPECT_TRUE(world().find("CoinTab/Badge"));
  EXPECT_FALSE(world().find("DiamondTab/Badge"));
  const struct {
    const char *tab, *button, *currency;
    std::size_t monsters;
    int coins, diamonds;
    // The coins and diamonds of a row are what is left after its draw, so the order of the rows
    // matters: 5500 - 500 = 5000, then - 5000 = 0; 350 - 50 = 300, then - 300 = 0.
    const char* bonus = nullptr;
  } draws[] = {{"Coin", "Single", "icon_money", 1, 5000, 350},
               {"Coin", "Multi", "icon_money", 10, 0, 350, "けいけんのつぶ×3"},
               {"Diamond", "Single", "icon_dia", 1, 0, 300},
               {"Diamond", "Multi", "icon_dia", 10, 0, 0, "わざの書きつけ|×2"}};
  for (const auto& draw : draws) {
    player.tapPath(std::string(draw.tab) + "Tab");
    const Object& offer = ScriptedPlayer::find(std::string(draw.tab) + "/Pages/Buttons/" + draw.button);
    EXPECT_EQ(offer.child("Cost/Icon").get<Image>().sprite.name(), draw.currency);
    // Both taps go to the place found beforehand, so the second one hits whatever the first has
    // opened there. The sums below show if it was taken as another order.
    const Vec2 button = ScriptedPlayer::reach(offer);
    player.tapAt(button);
    player.tapAt(button);  // a hasty second tap
    const Vec2 yes = ScriptedPlayer::reach(dialog().okButton().object());
    player.tapAt(yes);
    player.tapAt(yes);
    skipProduction();
    meetNewMonsters();
    if (count("Reinforced") > 0) answer("モンスター合成");
    if (draw.bonus) answer(draw.bonus, true, std::string("12-bonus-") + draw.tab);
    EXPECT_EQ(count("MonsterIcon"), draw.monsters);
    EXPECT_EQ(game().user->money, draw.coins);
    EXPECT_EQ(game().user->userInfo.gamePurchase, draw.diamonds);
    shot("gacha/12-ten");
    player.tapPath("Back");
    atList();
    EXPECT_TRUE(world().find(std::string(draw.tab) + "/Pages"));
  }
  expectServerAgrees();
  const auto record = ask<GetGachaRecord>();
  ASSERT_EQ(record.results.size(), 4u);
  // The first draw brought a single monster, for which at(9) would throw, so the records do not
  // begin with the oldest. The last of the ten has a rarity of at least 4.
  EXPECT_GE(game().master.getMonsterInfo(record.results[0].get_monsters.at(9).monster_type)->rare, 4);
}

TEST_F(Draw, WhoHasTooLittleHearsSoAndIsOfferedTheShop) {
  // One coin and one diamond less than a single draw costs, the tightest case of having too
  // little.
  PreparedWorld(server).coins(499).diamonds(49);
  openGacha("Coin");
  EXPECT_FALSE(world().find("CoinTab/Badge"));
  player.tapPath("Coin/Pages/Buttons/Single");
  answer("コインガチャ", false);
  player.tapPath("Coin/Pages/Buttons/Single");
  answer("499");
  answer("コインが足りません");
  player.tapPath("TicketTab");
  // The first ticket page belongs to another gacha; the drag turns to the next one.
  player.drag({150, 0}, {-150, 0});
  player.wait(12);
  player.tapPath("Ticket/Pages/Buttons/Single");
  answer("星あかりチケット");
  answer("チケットが足りません");
  player.tapPath("DiamondTab");
  player.tapPath("Diamond/Pages/Buttons/Multi");
  answer("ダイヤガチャ");
  // Refusing the shop leaves the player on the list with every lock released. Accepting it,
  // further down, leads to the shop.
  answer("ダイヤが足りません", false, "13-short");
  EXPECT_EQ(App::locks(), "");
  player.tapPath("Diamond/Pages/Buttons/Single");
  answer("ダイヤガチャ");
  answer("ダイヤが足りません");
  EXPECT_EQ(footer().selected(), MENUTYPE::SHOP);
  expectServerAgrees();
}

TEST_F(Draw, DuplicatesAreComposedOneAfterTheOtherAndTheDrawCanBeRepeated) {
  // Owning every monster makes each of the ten a duplicate, whatever is drawn. The coins are
  // enough for two draws of 5,000.
  ownAll(false);
  PreparedWorld(server).coins(10000);
  openGacha("Coin");
  player.tapPath("Coin/Pages/Buttons/Multi");
  answer("コインガチャ");
  reaches(Production::DRAW);
  player.tapAt({0, 0});
  reaches(Production::RESULT);
  shot("gacha/14-composed");
  // A player who only taps gets through all ten monsters.
  for (int taps = 0; taps < 300 && production(); ++taps) player.tapAt({0, 400});
  answer("すでに持っているモンスターは合成されます", true, "15-notice");
  answer("おまけ獲得");
  EXPECT_EQ(count("Reinforced"), 10u);
  shot("gacha/16-composed-result");
  player.tapPath("Again");
  answer("5,000");
  reaches(Production::DRAW);
  // One press of the back key during DRAW passes over all ten monsters and goes straight to the
  // notices.
  player.pressBack();
  answer("モンスター合成・売却");
  answer("おまけ獲得");
  // The repeated draw must not pile a second screen on the first.
  EXPECT_EQ(screens().size(), 1u);
  EXPECT_EQ(game().user->money, 0);
  expectServerAgrees();
}

TEST_F(Draw, ADuplicateOfAGrownMonsterIsSold) {
  // The monsters owned are fully grown here, so a duplicate has nothing to add to and is turned
  // into coins instead.
  ownAll(true);
  openGacha("Diamond");
  player.tapPath("Diamond/Pages/Buttons/Single");
  answer("ダイヤガチャ");
  skipProduction();
  answer("レベルが最大のモンスターは引取られました", true, "17-sold");
  EXPECT_EQ(count("Sold"), 1u);
  EXPECT_GT(game().user->money, 3000);
  expectServerAgrees();
}

TEST_F(Draw, WithAFullBoxTheMonsterWaitsAmongThePresents) {
  // The one monster the player owns already fills the box.
  PreparedWorld(server).set("max_monsters", 1);
  nextRarity(3);
  openGacha("Diamond");
  player.tapPath("Diamond/Pages/Buttons/Single");
  answer("ダイヤガチャ");
  skipProduction();
  EXPECT_EQ(meetNewMonsters(), 1);
  EXPECT_TRUE(world().find("GachaResult(Clone)/Present"));
  shot("gacha/18-full");
  EXPECT_FALSE(game().badge().monster) << "nothing new is in the box";
  // The monster can be looked at although it is not among the player's own. Doing so must neither
  // add it nor raise the badge for new monsters.
  player.tapPath("MonsterIcon");
  player.wait(30);
  EXPECT_TRUE(textAt("Skills/Active/Title/Level").starts_with("1/"));
  EXPECT_EQ(meetNewMonsters(), 1);
  EXPECT_FALSE(game().badge().monster) << "still nothing";
  EXPECT_EQ(game().user->userMonsterInfo.count(), 1);
  expectServerAgrees();
}

TEST_F(Draw, AHolderOpensTheGachasOnItsTabAndTheListCanBeEmptied) {
  goHome();
  Object& holder =
      Template("Prefabs/UI/Gacha/UIGachaSetup").instantiate(LayerSet::getParentCanvasPoint("UIPoint"));
  player.wait(30);
  // Creating the holder loads nothing by itself; the machines come with InitGacha.
  EXPECT_EQ(world().findType<UIGachaMachine>(), nullptr) << "nobody has asked for them";
  holder.call("InitGacha");
  player.waitFor("the coin machines",
                 [] { return world().find("Coin/Pages") && !world().find("Diamond/Pages"); });
  // Emptying removes the machines and puts the footer's choice back to DIAMOND, while the holder
  // stays and can fill the list again.
  holder.child("GachaMain(Clone)").call("ChageMenuProcess");
  player.wait(2);
  EXPECT_FALSE(world().find("Coin/Pages"));
  EXPECT_EQ(world().findType<UIGachaMachine>(), nullptr);
  EXPECT_EQ(footer().gachaType, FooterMenu::GachaType::DIAMOND);
  holder.call("InitGacha");
  // The request is still under way, so the second call falls into it and must not disturb the list
  // that is coming.
  EXPECT_TRUE(game().state.isConnect);
  holder.call("InitGacha");  // a hasty second tap
  player.waitFor("the coin machines",
                 [] { return world().find("Coin/Pages") && !world().find("Diamond/Pages"); });
  holder.destroy();
}

TEST_F(Draw, TheTableShowsTheServersRates) {
  openGacha("Diamond");
  const auto rates = ask<GetGachaRates>(1001);
  // Takes the first monster of rarity 4 as a sample, to be looked for by name and rate in the
  // lower part of the table.
  const auto& [monster, rate] = *rates.gachaRates.at(4).monster_rate.begin();
  // The player lifts his finger and presses the back key in one frame.
  const Vec2 button = input().toScreen(ScriptedPlayer::reach(ScriptedPlayer::find("Rates")));
  input().post({.kind = InputEvent::Kind::press, .position = button});
  player.wait(1);
  // The lift and the key are posted without a wait between them, so the game receives both in one
  // frame. The table must open, and the key must not close the screen below it.
  input().post({.kind = InputEvent::Kind::lift, .position = button});
  player.pressKey(key::back);
  Object& table = appears("UIGachaTableDialog(Clone)");
  player.wait(20);
  shot("gacha/19-rates");
  EXPECT_NE(textsOf(table).find("★4|11.5%|★5|2.5%|★5|"), std::string::npos) << textsOf(table);
  player.tapPath("Lower");
  EXPECT_NE(textsOf(table).find(game().master.getMonsterInfo(monster)->name + "|" +
                                UIDischargeRate::percent(rate, true)),
            std::string::npos);
  // The back key closes the table, but not the screen behind it.
  player.pressBack();
  disappears("UIGachaTableDialog(Clone)");
  EXPECT_EQ(footer().selected(), MENUTYPE::GACHA);
  player.pressBack();
  atHome();
}

// A draw that has lost its reply is paid for, so it goes on until the line is back.
TEST_F(Draw, AMonsterThatWasPaidForIsShownHoweverLongTheLineWasAway) {
  nextRarity(3);
  openGacha("Diamond");
  const int diamonds = game().user->userInfo.gamePurchase;
  BadLine network;
  player.tapPath("Diamond/Pages/Buttons/Single");
  // The server draws and takes the price, but the answer never arrives. The game has to ask again
  // for the same draw, not for a new one.
  network.loseNext();
  answer("ダイヤガチャ");
  player.wait(10);
  server.kill();
  // Long enough for many failed attempts. The production must still follow, with one monster more
  // and only 50 diamonds less.
  player.wait(600);
  server.start();
  skipProduction();
  EXPECT_EQ(meetNewMonsters(), 1);
  EXPECT_EQ(game().user->userMonsterInfo.count(), 2);
  EXPECT_EQ(game().user->userInfo.gamePurchase, diamonds - 50);
  expectServerAgrees();
}

TEST_F(Draw, ADrawThatOnlyAnErrorAnsweredLeavesNoOldNumbers) {
  PreparedWorld(server).coins(1700);
  openGacha("Coin");
  BadLine network;
  player.tapPath("Coin/Pages/Buttons/Single");
  // The first draw is paid although the player sees only an error. The numbers in the questions
  // then show whether the game has noticed: 1,700, 1,200, 700 and at last 200 on the result page.
  network.loseNext(502);
  answer("1,700");
  answer("通信");
  player.tapPath("Coin/Pages/Buttons/Single");
  answer("1,200");
  skipProduction();
  meetNewMonsters();
  if (count("Reinforced") > 0) answer("モンスター合成");
  player.tapPath("Again");
  network.loseNext(502);
  answer("700");
  answer("通信");
  EXPECT_EQ(ScriptedPlayer::find("Held/Number").get<Text>().text, "200");
  player.tapPath("Back");
  atList();
  // 200 coins do not pay for a draw of 500, so the badge has to be gone as well.
  EXPECT_FALSE(world().find("CoinTab/Badge"));
  EXPECT_EQ(App::locks(), "");
  expectServerAgrees();
}

TEST_F(Draw, TheResultComesWithoutTheProductionAndTheCurtainGoesWithoutTheResult) {
  expectedErrors = {"Gacha"};
  nextRarity(3);
  openGacha("Diamond");
  // The production cannot be built without its layout, which logs the expected error. The monster
  // that was paid for must be shown regardless.
  resources().forget("Prefabs/UI/Gacha/GachaProductionEffect", ".xml");
  player.tapPath("Diamond/Pages/Buttons/Single");
  answer("ダイヤガチャ");
  player.waitFor("the new monster", [] { return monsterPage() != nullptr; });
  EXPECT_EQ(meetNewMonsters(), 1);

  player.tapPath("Again");
  dialog().InvokeOKButton();
  appears("GachaResultFadeEffect");
  footer().returnTo(MENUTYPE::MYPAGE);  // destroys the screen while its routine runs
  atHome();
  // The curtain does not belong to the destroyed screen and has to vanish on its own, and the
  // locks of the broken routine must be released too.
  disappears("GachaResultFadeEffect");
  player.wait(20);
  EXPECT_EQ(App::locks(), "");
}

TEST(GachaRecords, PagesAreGroupedAndOrdered) {
  const auto list = fromJson<GetGachaList::Response>(
      Json::parse(R"({"gacha_rates": {"2": {"5": {"rare_rate": 125}}}, "gacha_list": {
    "1": [{"gacha_id": 1, "category_group": 1, "display": 3}, {"gacha_id": 2, "category_group": 1}, {"gacha_id": 3, "category_group": 9}],
    "2": [{"gacha_id": 4, "category_group": 2, "display": 8, "date_flg": true}], "3": []}})"));
  std::vector<GachaLayoutData> pages = GachaLayoutData::of(list);
  // Gachas 1 and 2 share a page because their category_group is the same. Group 9 and the empty
  // list give no page. The page with display 8 comes before the one with display 3.
  ASSERT_EQ(pages.size(), 2u);
  // Rates are whole numbers in thousandths of a percent: 125 is 0.125%, 5000 is 5.0%. Needless
  // zeros are dropped, but one decimal stays.
  EXPECT_EQ(UIDischargeRate::percent(pages[0].gachaRate.at(5).rare_rate, false), "0.125%");
  EXPECT_EQ(UIDischargeRate::percent(5000, false), "5.0%");
  EXPECT_EQ(pages[1].gachaInfoDatas.size(), 2u);
  // Without a term of its own the page gives an empty text instead of made-up dates.
  EXPECT_EQ(pages[1].term_date(), "");
  TextForm<DateTime>::parse(pages[0].gachaInfoDatas[0].start_date, "2027/4/3 15:00:00");
  // The minutes keep their leading zero, while month, day and hour are written without one.
  TextForm<DateTime>::parse(pages[0].gachaInfoDatas[0].end_date, "2027/4/10 9:05:00");
  EXPECT_EQ(pages[0].term_date(), "開催期間：4/3 15:00 〜 4/10 9:05");
}

TEST(GachaRecords, DuplicatesOfOneKindShareALine) {
  const auto composed =
      MultiGachaReinfoce::composedOf(fromJson<std::vector<UserData::UserMonster>>(Json::parse(R"([
    {"monster_type": "A", "eaten": true, "composedInfo": {"exp_get": 10, "level_before": 1, "level_after": 2}},
    {"monster_type": "B", "eaten": true, "composedInfo": {"exp_get": 5}}, {"monster_type": "C", "sold": true},
    {"monster_type": "A", "eaten": true, "composedInfo": {"exp_get": 20, "level_before": 2, "level_after": 4}}])")));
  // The two of kind A become one line and B another, in the order they first appear. C was sold,
  // not composed, and is left out.
  ASSERT_EQ(composed.size(), 2u);
  const MonsterData::GetExp& gain = *composed[0].composedInfo;
  // Experience adds up, 10 + 20 = 30, while the levels run from the first "before" to the last
  // "after", from 1 to 4.
  EXPECT_EQ(std::tuple(gain.exp_get, gain.level_before, gain.level_after), std::tuple(30, 1, 4));
  EXPECT_EQ(composed[1].monster_type, "B");
}

}  // namespace
