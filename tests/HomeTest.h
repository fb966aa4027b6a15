#pragma once
#include "engine/draw/DrawOrder.h"
#include "game/core/GameController.h"
#include "game/net/api/LoginBonusGet.h"
#include "game/net/api/SaveSteps.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"
#include "tests/StartTest.h"

// The home scene with the real server, for a player who has just signed up.
class HomeTest : public StartTest {
 protected:
  using StateManager = Orvane::StateManager;
  using MENUTYPE = Orvane::MENUTYPE;

  explicit HomeTest(bool serverFollowsClock = false) : StartTest(serverFollowsClock) { loadContent(); }

  static Orvane::FooterMenu& footer() { return *game().footerMenu; }

  // Stores the player's progress on the server: the first visits are over, and today's login bonus is taken.
  void beKnown(std::initializer_list<const char*> steps) {
    for (const char* step : steps) game().user->setUserStep(step, 1);
    // Covers every campaign, whichever runs today.
    for (const auto& [id, windows] : *game().master.dicCampaignInfo)
      for (const auto& campaign : windows)
        if (!campaign.scenarioId.empty()) game().user->setUserStep(campaign.scenarioId, 1);
    ask<Orvane::Net::Api::SaveSteps>(*game().user);
    if (skipsLoginBonus) skipLoginBonus();
  }
  // Takes the login bonus; its rewards go to the present box. Call this again when the server's day has
  // changed.
  void skipLoginBonus() { ask<Orvane::Net::Api::LoginBonusGet>(); }
  bool skipsLoginBonus = true;
  // Opens the home scene, with the notices already read.
  void goHome() {
    beKnown({"FstMyPage", "FstMap"});
    game().state.isInformation = true;
    enter("MyPage");
    arriveAt("MyPage");
    atHome();
  }
  void atHome() {
    player.waitFor(
        "home",
        [] { return game().state.state == StateManager::STATE::MYPAGE && !game().state.isUIProcessing; },
        900);
  }

  // The screens that are open or opening, without dialogs.
  static std::vector<const engine::Object*> screens() {
    std::vector<const engine::Object*> open;
    for (const char* point : {"UIPoint", "UIHFPoint"})
      for (const auto& child : Orvane::LayerSet::getParentCanvasPoint(point)->children()) {
        const auto* screen = child->find<Orvane::UIController>();
        if (screen && !child->dying() && screen->state() < Orvane::UIController::FADEOUT)
          open.push_back(child.get());
      }
    return open;
  }
};
