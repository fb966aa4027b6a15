/*
 * Checks that team and monster screens opened from the map lead back to it. One test walks down to
 * a monster's page and back, then lets the server fail; the other opens a page from a nest dialog
 * while several touches overlap. Both end on the map.
 */
#include "game/monster/detail/UIMonsterDetail.h"
#include "tests/BadLine.h"
#include "tests/MapTest.h"
#include "tests/PreparedWorld.h"

namespace {
using namespace Orvane;

using TeamsOnTheMap = MapTest;

TEST_F(TeamsOnTheMap, TheTeamScreenLeadsBackToTheMap) {
  goToMap();
  game().setUITransition(MENUTYPE::MONSTERTEAMEDIT);
  appears("UIPageFooter(Clone)");
  player.wait(15);
  shot("teams/on-the-map");
  player.tapPath("Team/Member1");
  appears("UIDeckFormation(Clone)");
  player.wait(15);
  player.tapPath("UIPageFooter(Clone)/Extra1");
  // The screens close in the reverse order of their opening, one for each press of the back key.
  for (const char* screen : {"N_UIMonsterDetail(Clone)", "UIDeckFormation(Clone)", "UITeamEdit(Clone)"}) {
    appears(screen);
    player.wait(15);
    player.pressBack();
  }
  onMap();
  player.wait(15);
  EXPECT_TRUE(screens().empty());

  BadLine line;
  // With the teams unavailable, the message leads to the monster menu instead of the team screen,
  // and from there back to the map.
  line.fail("/decks", {.status = 500});
  game().setUITransition(MENUTYPE::MONSTERTEAMEDIT);
  appears("UIButtonOK");
  player.wait(15);
  player.tapPath("UIButtonOK");
  appears("MenuListMonster(Clone)");
  player.wait(15);
  player.pressBack();
  onMap();
  player.wait(15);
  EXPECT_TRUE(screens().empty());
}

TEST_F(TeamsOnTheMap, AMemberAtANestShowsItsPageAndLeadsBackToTheEntrance) {
  PreparedWorld(server).monsters(4).fullTeam().teams(2);
  goToMap();
  ActorDetector& nest = game().createNestActorObject(nullptr, 300, 500);
  player.wait(3);
  nest.onMonsterNestEventClick();
  const Vec2 member = appears("TeamPanel(Clone)/Slot2").worldPosition();
  const Vec2 other = world().find("TeamPanel(Clone)/Slot4")->worldPosition();
  player.wait(20);
  shot("teams/nest");
  // Taken while the button can be reached, because the monster's page later lies in front of it.
  const Vec2 close = ScriptedPlayer::reach(ScriptedPlayer::find("UIButtonCancel"));
  const auto before = std::pair(game().state.state, game().state.mapState);
  // Press and lift are posted apart, so one finger can stay down while another one or the back key
  // acts.
  const auto finger = [](InputEvent::Kind kind, int number, Vec2 at) {
    input().post({.kind = kind, .finger = number, .position = input().toScreen(at)});
  };
  // What the player presses just when the page comes must not reach the dialog behind it.
  const std::function<void()> hasty[] = {[&] { player.pressKey(key::back); }, [&] { player.tapAt(close); }};
  for (const auto& press : hasty) {
    // This finger stays down until the page is there, which makes it a long press.
    finger(InputEvent::Kind::press, 1, member);
    player.wait(2);
    finger(InputEvent::Kind::press, 2, other);  // opens no second page
    player.waitFor("the page", [] { return world().findType<UIMonsterDetail>() != nullptr; });
    press();
    finger(InputEvent::Kind::lift, 1, member);
    player.wait(10);
    finger(InputEvent::Kind::lift, 2, other);
    player.pressBack();
    disappears("N_UIMonsterDetail(Clone)");
    // Had the hasty press closed the dialog, the game would no longer be in the state noted
    // before.
    EXPECT_EQ(std::pair(game().state.state, game().state.mapState), before);
    EXPECT_NO_THROW(
        ScriptedPlayer::reach(ScriptedPlayer::find("TeamPanel(Clone)/Slot2/CharacterBox(Clone)")));
  }
  player.pressBack();
  onMap();
}

}  // namespace
