#include "game/portal/boss/BossRow.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "tests/GameTest.h"
#include "tests/PortalSamples.h"

namespace {

using namespace Orvane;

using FightLists = GameTest;

TEST_F(FightLists, NobodyJoinsAFightThatIsOver) {
  loadContent();
  const char *relief = "Prefabs/UI/Relief/UIReliefList", *bosses = "Prefabs/UI/PortalDetail/PortalBossList";
  const struct {
    const char* list;
    int left;
    const char* time;
    bool joins;
  } cases[] = {{relief, 65, "01:05", true}, {relief, 0, "00:00", true},  {relief, -1, "終了", false},
               {bosses, 65, "1:05", true},  {bosses, 0, "00:00", false}, {bosses, -1, "00:00", false}};
  for (const auto& one : cases) {
    SCOPED_TRACE(std::string(one.list) + " " + std::to_string(one.left));
    PortalSamples::GetPortalBossListResponse fights;
    fights.battle_bosslist = {PortalSamples::fight(0, false)};
    fights.battle_bosslist[0].boss_info.end_at = Util::UnixNow() + one.left;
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

}  // namespace
