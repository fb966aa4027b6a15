/*
 * Plays through the team screens as a player would and compares what they show with what the
 * server holds. A typical test prepares the player's data, goes home, opens the team screen and
 * from there a slot's formation, the battle settings or the bonus dialogs. Edits stay in the
 * formation until they are confirmed, so the tests tell apart what is shown, what is saved and
 * what is thrown away. The order matters: data changed before going home is what the game loads,
 * while data changed later makes the server disagree with the game.
 */
#include "game/base/Random.h"
#include "game/monster/MonsterMenuBase.h"
#include "game/monster/passive/PassiveSkillLists.h"
#include "game/monster/team/BattleConfig.h"
#include "game/scenes/App.h"
#include "tests/game_monster/TeamsTest.h"

namespace {
using namespace Orvane;
using Keys = std::vector<std::string>;

// Gives one entry per plate, with an empty string for a plate that is switched off; a lone leader
// reads as {key, "", "", "", ""}.
Keys slotsOf(const MonsterDeckFormation& formation) {
  Keys keys;
  for (const auto& plate : formation._MonsterPlate)
    keys.push_back(plate->_MonsterPlate->activeSelf() ? plate->icon->key() : "");
  return keys;
}

TEST_F(TeamsTest, ThreeTeamsAreFilledMovedClearedAndSaved) {
  PreparedWorld(server).monsters(19).teams(3).sql("UPDATE teams SET heal_item = '501' WHERE player = ?1");
  goHome();
  openTeams();
  std::vector<Keys> saved;
  for (int team = 0; team < 3; ++team) {
    MonsterDeckFormation& formation = openSlot(2);
    const std::string first = slotsOf(formation)[0];
    // Looks the cell up at the moment of the call. The offset by team gives the three teams
    // different monsters: team 2 starts at cell 2.
    const auto key = [team](int cell) { return cells()[team + cell]->_MyId; };
    tap(*cells()[team]);  // into the selected slot
    // The second monster has no slot yet, so the tap on Slot5 is what places it.
    tap(*cells()[team + 1]);
    player.tapPath("Slot5");
    EXPECT_EQ(slotsOf(formation), (Keys{first, key(0), "", "", key(1)}));
    // The monster sits in slot 2. Moving it to slot 1 pushes out the first member and leaves slot
    // 2 empty, so no monster is in the team twice.
    tap(*cells()[team]);  // a member moves and replaces another one
    player.tapPath("Slot1");
    EXPECT_EQ(slotsOf(formation), (Keys{key(0), "", "", "", key(1)}));
    if (team == 1) {
      player.tapPath("Slot1");
      player.tapPath("RemoveCell(Clone)");
      EXPECT_EQ(slotsOf(formation), (Keys{"", "", "", "", key(1)}));
    }
    if (team == 2) {
      player.tapPath("Clear");
      EXPECT_THROW(player.tapPath("UIPageFooter(Clone)/Extra2"), ScriptFailure) << "nobody is left";
      // Cells 2 to 6 go into slots 1 to 5, one tap on the monster and one on its slot.
      for (int slot = 0; slot < 5; ++slot) {
        tap(*cells()[team + slot]);
        player.tapPath("Slot" + std::to_string(slot + 1));
      }
      player.wait(10);
      shot("teams/formation-20");
    }
    // Noted before the screen closes, to be compared with the server's answer at the end.
    saved.push_back(slotsOf(formation));
    player.tapPath("UIPageFooter(Clone)/Extra2");
    EXPECT_EQ(ready<UITeamEdit>().m_termName->text(), "チーム" + std::to_string(team + 1));
    shot("teams/team-20");
    player.tapPath("UITeamEdit(Clone)/Next");
    ready<UITeamEdit>();
  }
  const auto reply = onServer();
  for (std::size_t team = 0; team < 3; ++team) EXPECT_EQ(reply.decks.at(team).members, saved[team]);
  EXPECT_EQ(reply.decks.at(2).heal_item_id, "501") << "stays in a team that was cleared";
}

TEST_F(TeamsTest, WhatIsUnsavedOutlastsAMonstersPageButNotLeaving) {
  PreparedWorld(server).monsters(45).teams(2);
  goHome();
  const auto before = onServer().decks.at(1).members;
  openTeams();
  // A swipe to the left leads to the second team, which is why index 1 is compared on the server.
  player.drag({150, 150}, {-150, 150}, 4);
  ready<UITeamEdit>();
  openSlot(3);
  tap(*cells()[0]);
  player.tapPath("Bar/Right");
  const Keys edited = slotsOf(ready<MonsterDeckFormation>());
  // The formation is gone while the monster's page is open, so members and list page must be
  // restored when it is built again.
  const auto comesBack = [&](const std::string& name) {
    EXPECT_EQ(ready<UIMonsterDetail>().m_name->text, name);
    EXPECT_FALSE(world().findType<MonsterDeckFormation>());
    player.pressBack();
    MonsterDeckFormation& formation = ready<MonsterDeckFormation>();
    EXPECT_EQ(slotsOf(formation), edited);
    EXPECT_EQ(formation.pages->_NowMonsterPage, 1);
  };
  // The name is copied first, because the cell belongs to a formation that the page will replace.
  std::string name = cells()[3]->_Info->name;
  hold(*cells()[3]);
  comesBack(name);
  // Index 2 is slot 3, the one filled above; this time the page is opened by the footer instead of
  // a long press.
  name = game().user->userMonsterInfo.getMonsterInfo(edited[2])->name;
  player.tapPath("Slot3");
  player.tapPath("UIPageFooter(Clone)/Extra1");
  comesBack(name);

  // Leaving with unsaved changes asks first: cancel keeps the edit, and OK in the second round
  // drops it.
  player.pressBack();
  closeDialog("UIButtonCancel");
  EXPECT_EQ(slotsOf(ready<MonsterDeckFormation>()), edited);
  player.pressBack();
  closeDialog();
  EXPECT_EQ(ready<UITeamEdit>().m_termName->text(), "チーム2");
  EXPECT_EQ(onServer().decks.at(1).members, before);
}

TEST_F(TeamsTest, NameSettingsAndMainTeamSurviveARestart) {
  PreparedWorld(server).teams(2).item("602", 1).set("nest_deck", 1);
  goHome();
  openTeams();
  player.pressBack();
  atMonsterMenu();
  EXPECT_EQ(onServer().selected_decks.nest_deck, 1) << "nothing was changed";

  player.tapText("チーム編成");
  // One step forward and one back end at the team the screen started with, but count as a choice,
  // unlike opening and closing it.
  for (const char* arrow : {"UITeamEdit(Clone)/Next", "UITeamEdit(Clone)/Prev"}) {
    ready<UITeamEdit>();
    player.tapPath(arrow);
  }
  ready<UITeamEdit>();
  player.pressBack();
  atMonsterMenu();
  EXPECT_EQ(onServer().selected_decks.nest_deck, 0) << "coming back to the main team chooses it anew";

  player.tapText("チーム編成");
  UITeamEdit& screen = ready<UITeamEdit>();
  // Going back from the first of two teams wraps round to the second, which the settings below
  // then belong to.
  player.tapPath("UITeamEdit(Clone)/Prev");
  ready<UITeamEdit>();
  // Emptied first, so that the typed name does not follow the old one.
  screen.m_termName->setText("");
  player.tapPath("UITeamEdit(Clone)/Name");
  player.type("夜の組");
  player.tapText("メインチーム");
  player.tapText("バトル設定");
  appears("BattleConfig(Clone)");
  player.wait(15);
  EXPECT_THROW(player.tapPath("Skill/Switch/Touch"), ScriptFailure) << "the player lacks its item";
  player.tapPath("Heal/Switch/Touch");
  player.tapText("60%");
  player.tapPath("Items/Row/RewardItemIcon(Clone)/Touch");
  player.tapAt(ScriptedPlayer::find("Items/Row").children().at(1)->worldPosition());  // the player has none
  player.wait(12);
  shot("teams/settings");
  player.pressBack();
  ready<UITeamEdit>();
  player.pressBack();
  atMonsterMenu();

  // A restarted server knows just what was stored, so the checks below do not rest on anything it
  // kept in memory.
  server.kill();
  server.start();
  enter("MyPage");
  player.wait(3);
  atHome();
  const UserDeckInfo& teams = game().user->userDeckInfo;
  const DeckInfo& team = *teams.getSelectDeck();
  EXPECT_EQ(
      std::tuple(team.deckname, team.autoskill, team.autoheal, team.autoheal_threshold, team.heal_item_id),
      std::tuple("夜の組", false, true, 60, "501"));
  EXPECT_EQ(teams.selected_deck.portal_boss, 1);
  // The first team keeps its own threshold: the 60 went to the second team alone.
  EXPECT_EQ(teams.getDeckInfo(0)->autoheal_threshold, 20);
}

TEST_F(TeamsTest, ANameTakesNoEmojiAndNoLooseMark) {
  goHome();
  InputField& name = *openTeams().m_termName;
  // In the first pair both signs are dropped and the kana stay. In the second the loose voicing
  // mark takes the kana before it along, so nothing is left.
  for (const auto& [typed, taken] : {std::pair("あ\U0001F601い\u2764", "あい"), std::pair("か\u3099", "")}) {
    name.setText("");
    player.tapPath("UITeamEdit(Clone)/Name");
    player.type(typed);
    name.endEditing();
    EXPECT_EQ(name.text(), taken);
  }
}

TEST_F(TeamsTest, BattleSettingsAreSavedThoughNothingElseHasChanged) {
  goHome();
  openTeams();
  player.tapText("バトル設定");
  appears("BattleConfig(Clone)");
  player.wait(15);
  // The threshold is the sole change, so leaving the team screen must notice it without a new name
  // or member.
  player.tapText("80%");
  player.pressBack();
  ready<UITeamEdit>();
  player.pressBack();
  atMonsterMenu();
  EXPECT_EQ(onServer().decks.at(0).autoheal_threshold, 80);
}

TEST_F(TeamsTest, ARefusedSaveLeadsOnAndShowsWhatTheServerHas) {
  PreparedWorld(server).monsters(3);
  goHome();
  openTeams();
  openSlot(2);
  const std::string sold = cells()[0]->_MyId;
  tap(*cells()[0]);
  // The monster disappears on the server after it was put into slot 2, so the game sends a member
  // that the server no longer knows.
  PreparedWorld(server).sql("DELETE FROM monsters WHERE player = ?1 AND uuid = ?2", sold);
  player.tapPath("UIPageFooter(Clone)/Extra2");
  closeDialog();
  UITeamEdit& screen = ready<UITeamEdit>();
  EXPECT_EQ(textAt("Member2/Level"), "---");

  // The new name gives the screen something to save, and without monsters the save is refused
  // again. Leaving must still reach the menu.
  screen.m_termName->setText("あ");
  PreparedWorld(server).sql("DELETE FROM monsters WHERE player = ?1");
  player.pressBack();
  closeDialog();
  atMonsterMenu();
  // An entry here would mean that the failed save left the game locked.
  EXPECT_EQ(App::locks(), "");
}

TEST_F(TeamsTest, AReplyWithoutTeamsLeavesThePlayerHisOwn) {
  // Going home first gives the game its teams; the deletion after it makes the next reply empty.
  goHome();
  PreparedWorld(server)
      .sql("DELETE FROM members WHERE player = ?1")
      .sql("DELETE FROM teams WHERE player = ?1");
  choose("チーム編成");
  closeDialog();
  atMonsterMenu();
  EXPECT_FALSE(world().findType<UITeamEdit>());
  EXPECT_EQ(game().user->userDeckInfo.getSelectDeck()->memberCount(), 1);
  EXPECT_EQ(App::locks(), "");
}

TEST_F(TeamsTest, HealItemsThatDoNotFitScrollWhileAnArrowIsHeld) {
  goHome();
  openTeams();
  player.tapText("バトル設定");
  const BattleConfig& config = appears("BattleConfig(Clone)").get<BattleConfig>();
  // Two more copies of the last item make the row wider than its window, so that there is
  // something to scroll.
  for (int more = 0; more < 2; ++more)
    config.m_scrollRect->children().back()->clone(config.m_scrollRect.get());
  player.wait(15);
  shot("teams/settings-arrows");
  const auto arrows = [&] {
    return std::pair(config.m_prevImage->object().active(), config.m_nextImage->object().active());
  };
  EXPECT_EQ(arrows(), std::pair(false, true));
  // Held long enough to reach the end of the row, where the next arrow goes out and the previous
  // one is lit.
  hold(*config.m_nextImage, 200);
  EXPECT_EQ(arrows(), std::pair(true, false));
}

TEST_F(TeamsTest, TheBonusDialogsLeadToOneAnotherAndBack) {
  PreparedWorld(server).monsters(59);
  goHome();
  openTeams();
  const auto& user = *game().user;
  const auto first =
      user.userMonsterInfo.getMonsterInfo(user.userDeckInfo.getDeckInfo(0)->member[0].m_monsterKey);
  // The screen adds the bonuses to the monster's own hp, so the shown number must be the larger
  // one.
  EXPECT_GT(std::stoi(textAt("Member1/Values/HP")), first->hp) << "with its bonuses";
  player.tapPath("UIPageFooter(Clone)/Extra2");
  appears("PassiveSkillBonusView(Clone)");
  player.wait(12);
  player.tapText("属性");
  player.tapPath("Elements/Dark");
  // Going to the other tab and back must keep the chosen element, so the title still names Dark.
  player.tapText("種族");
  player.tapText("属性");
  EXPECT_EQ(textAt("Table/Head/Text"), "闇属性のステータス上昇値");
  EXPECT_EQ(textAt("Table/Attack/Fix"),
            "+" + std::to_string(game().user->userPassiveSkillInfo.getStateAttr(5)->attackValue));
  player.tapText("一覧");
  disappears("PassiveSkillBonusView(Clone)");
  // Counts the rows whose value is drawn with full red, the mark of a bonus that applies here.
  const auto lit = [this] {
    player.wait(20);
    return std::ranges::count_if(
        world().findType<AllPassiveSkillView>()->rows->children(),
        [](const auto& row) { return row->child("Value").template get<Text>().color.r == 1; });
  };
  const auto owned = lit();
  shot("teams/bonuses");
  closeDialog();
  // The bonus view is opened afresh when the list closes, so it shows the whole team again and not
  // Dark.
  EXPECT_EQ(textAt("Table/Head/Text"), "全体のステータス上昇値");
  closeDialog();
  ready<UITeamEdit>();
  openSlot(1);
  player.tapText("ボーナス");
  EXPECT_LT(lit(), owned) << "a team of one has no use for most";
  closeDialog();
  ready<MonsterDeckFormation>();
}

TEST_F(TeamsTest, FiveMinutesOfHastyPageTurnsLockNothing) {
  PreparedWorld(server).monsters(499).fullTeam().teams(3);
  goHome();
  openTeams();
  shot("teams/team-500");
  // Touches come at random intervals, some while a page still turns. A pick equal to the number of
  // buttons means a swipe: with two buttons, 0 and 1 tap and 2 swipes.
  const auto hurry = [this](int seconds, const std::vector<Vec2>& buttons, float swipeAt) {
    for (const double end = world().time() + seconds; world().time() < end;
         player.wait(Random::between(0, 5))) {
      const auto pick = static_cast<std::size_t>(Random::between(0, static_cast<int>(buttons.size())));
      const float from = Random::between(0, 1) ? 150 : -150;
      pick < buttons.size() ? player.tapAt(buttons[pick]) : player.drag({from, swipeAt}, {-from, swipeAt}, 2);
    }
  };
  hurry(60, {{-220, 346}, {220, 346}}, 150);
  // A second child would be a page left over from a turn that was cut short.
  EXPECT_EQ(ready<UITeamEdit>().m_paramObject->parent()->children().size(), 1u);
  openSlot(1);
  shot("teams/formation-500");
  hurry(240, {{-210, -326}, {-106, -326}, {106, -326}, {210, -326}}, -100);
  MonsterDeckFormation& formation = ready<MonsterDeckFormation>();
  EXPECT_EQ(formation.pages->_MonsterListLength, 27);
  // 500 monsters at 19 a page fill 26 pages with 494, so the last page, index 26, holds 6.
  EXPECT_EQ(cells().size(), formation.pages->_NowMonsterPage == 26 ? 6u : 19u);

  player.tapPath("Sort");
  player.wait(20);
  player.pressBack();
  // Closing the sort dialog starts the list over, wherever the hasty turns had ended.
  EXPECT_EQ(ready<MonsterDeckFormation>().pages->_NowMonsterPage, 0);
  player.pressBack();
  ready<UITeamEdit>();
  player.pressBack();
  atMonsterMenu();
  player.tapText("モンスターずかん");
  ready<MonsterMenuBase>();
  shot("teams/book-500");
}

TEST_F(TeamsTest, ANewcomerSeesOneOfEverything) {
  goHome();
  UITeamEdit& screen = openTeams();
  shot("teams/team-1");
  // With a single team there is nowhere to turn to, so the arrow is hidden.
  EXPECT_FALSE(screen.m_next->active());
  openSlot(1);
  shot("teams/formation-1");
  EXPECT_EQ(textAt("Totals/Count/Value"), "1/50");
  player.tapPath("UIPageFooter(Clone)/Extra1");
  ready<UIMonsterDetail>();
  shot("teams/detail-1");
}

}  // namespace
