/*
 * Gives the team tests their way through the screens: from the monster menu to the team screen and
 * on to a slot's formation. Each step waits for its screen before handing it out, so a test can
 * touch it straight away. References and cells belong to the world and last no longer than their
 * screen.
 */
#pragma once
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/monster/team/MonsterDeckFormation.h"
#include "game/monster/team/UITeamEdit.h"
#include "game/net/api/LoadDeck.h"
#include "tests/HomeTest.h"
#include "tests/PreparedWorld.h"

// The screens behind the monster menu, with the real server.
class TeamsTest : public HomeTest {
 protected:
  // Waits until the screen exists and accepts touches.
  template <class Screen>
  Screen& ready() {
    // Existing is not enough: the screen's controller must be waiting, nothing may block its
    // touches and no forced event may run.
    player.waitFor(typeid(Screen).name(), [] {
      const Screen* screen = world().findType<Screen>();
      return screen &&
             screen->object().template get<Orvane::UIController>().state() == Orvane::UIController::WAIT &&
             !blockingGroup(screen->object()) && !game().state.isForceEvent();
    });
    player.wait(10);
    // Looked up again, since the screen found while waiting may have been replaced.
    return *world().findType<Screen>();
  }
  void atMonsterMenu() {
    appears("MenuListMonster(Clone)");
    player.wait(12);
  }
  void choose(const char* entry) {
    footer().setTransition(MENUTYPE::MONSTERMENU);
    atMonsterMenu();
    player.tapText(entry);
  }
  UITeamEdit& openTeams() {
    choose("チーム編成");
    return ready<UITeamEdit>();
  }
  MonsterDeckFormation& openSlot(int number) {
    player.tapPath("Team/Member" + std::to_string(number));
    return ready<MonsterDeckFormation>();
  }

  // The cells of the visible page.
  static std::vector<CharacterBoxScript*> cells() {
    return world().find("Pages")->allInChildren<CharacterBoxScript>();
  }
  void tap(const Component& widget) { player.tapAt(ScriptedPlayer::reach(widget.object())); }
  void hold(const Component& widget, int frames = 40) {
    const Vec2 place = ScriptedPlayer::reach(widget.object());
    // A drag that starts and ends at the same place is a long press.
    player.drag(place, place, frames);
  }
  void closeDialog(const char* button = "UIButtonOK") {
    appears(button);
    player.wait(20);
    player.tapPath(button);
    player.wait(12);
  }

  Orvane::Net::Api::LoadDeckResponse onServer() { return ask<Orvane::Net::Api::LoadDeck>(); }
};
