/*
 * Opens the prefabs that list fights and shared portals, fills them with handmade server replies
 * and checks what their rows show. PortalSamples builds the replies and opens a list, show puts
 * the reply into it, and after a short wait the rows are read back from the world.
 */
#include "game/portal/boss/BossRow.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "tests/GameTest.h"
#include "tests/PortalSamples.h"

namespace {

using namespace Orvane;

using FightLists = GameTest;

TEST_F(FightLists, NobodyJoinsAFightThatIsOver) {
  loadContent();
  // Both prefabs run the same FightList but differ at the very end: with 0 seconds left the relief
  // row still lets the player join, the boss row does not. Their clocks differ too, 65 seconds
  // being 01:05 in one and 1:05 in the other.
  const char *relief = "Prefabs/UI/Relief/UIReliefList", *bosses = "Prefabs/UI/PortalDetail/PortalBossList";
  const struct {
    const char* list;
    int left;
    const char* time;
    bool joins;
    bool bossLives = true;
  } cases[] = {{relief, 65, "01:05", true},        {relief, 0, "00:00", true},  {relief, -1, "終了", false},
               {bosses, 65, "1:05", true},         {bosses, 0, "00:00", false}, {bosses, -1, "00:00", false},
               {relief, 65, "01:05", false, false}};
  for (const auto& one : cases) {
    SCOPED_TRACE(std::string(one.list) + " " + std::to_string(one.left));
    PortalSamples::GetPortalBossListResponse fights;
    fights.battle_bosslist = {PortalSamples::fight(0, false)};
    fights.battle_bosslist[0].boss_info.end_at = Util::UnixNow() + one.left;
    if (!one.bossLives) fights.battle_bosslist[0].boss_stat.remain_hp = 0;
    auto& list = PortalSamples::openList<FightList>(one.list);
    list.show(fights);
    player.wait(1);
    const BossRow& row = *list.object().findInChildren<BossRow>();
    EXPECT_EQ(row.timeCount->text, one.time);
    EXPECT_EQ(row.fightButton->interactable, one.joins);
    list.object().destroy();
    player.wait(1);
  }
}

TEST_F(FightLists, WhatHasEndedTellsWhoWonAndWhatAllFightsGave) {
  loadContent();
  PortalSamples::GetPortalBossListResponse fights;
  fights.finish_bosslist = {PortalSamples::fight(0, true), PortalSamples::fight(1, true)};
  auto& list = PortalSamples::openList<FightList>("Prefabs/UI/Relief/UIReliefList");
  list.show(fights);
  // Naming ListView picks its own OnViewChange even if FightList has another. The ended fights are
  // read from RightFrame afterwards.
  list.ListView::OnViewChange(false);
  player.wait(2);
  const auto rows = list.RightFrame->allInChildren<BossRow>();
  ASSERT_EQ(rows.size(), 2u);
  // The flag doubles as the row's index: fight 0 is won, fight 1 is lost.
  for (const bool lost : {false, true}) {
    EXPECT_EQ(rows[lost]->win->active(), !lost);
    EXPECT_EQ(rows[lost]->lose->active(), lost);
  }

  Net::Api::GetPortalBattleRewardsResponse given;
  // The gains of both fights must show as one sum, 3 + 4 = 7 crystals.
  for (const int crystals : {3, 4})
    given.reward_attack.emplace_back().reward = {std::make_shared<ItemInfo>(*game().master.getItemInfo("5")),
                                                 "", crystals};
  PortalBossBonus::Create(given);
  player.wait(20);
  ScriptedPlayer::findText(" ×7");
}

TEST_F(FightLists, SharedPortalsThatAreOpenComeFirst) {
  loadContent();
  const auto share = [](const char* name, std::int64_t coolsDownTo) {
    PortalSamples::PortalData2::PortalShareDetailInfo made{
        {.cool_down_time = coolsDownTo}, PortalSamples::portal(), PortalSamples::player(0)};
    made.portal.name = name;
    return made;
  };
  // The portal that opens later is handed over first, so the list has to sort them itself.
  PortalSamples::openList<UIPortalShareList>("Prefabs/UI/PortalShare/UIPortalShareList")
      .show({share("later", 9), share("open", 0)}, {});
  player.wait(2);
  EXPECT_GT(ScriptedPlayer::findText("open").worldPosition().y,
            ScriptedPlayer::findText("later").worldPosition().y);
}

}  // namespace
