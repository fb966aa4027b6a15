/*
 * Runs the map scene while there is no map. started() builds the shared UI under a closed curtain,
 * then arrive() opens it, tells the first scenario if needed, and only then sets the map state.
 */
#include "game/scenes/MapStandIn.h"

#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/SceneSteps.h"
#include "game/ui/Connecting_Anim.h"
#include "game/ui/LayerSet.h"

namespace Orvane {

COMPONENT(MapStandIn)

void MapStandIn::started() {
  GameController::getInstance()->createSideUI();
  game().initMapGame();
  game().layerSet = LayerSet::getLayerSet();
  Connecting_Anim::create();
  homeButton->onClick.add(*this, [] { game().setUITransition(MENUTYPE::TOMYPAGE); });
  curtain->endPosition();
  run(arrive());
}

Step<> MapStandIn::arrive() {
  game().updateUIHeader();
  curtain->startFadeIn();
  co_await until([this] { return curtain->state() == UIFade::WAIT; });
  if (game().user->getUserStep("FstMap") < 1) {
    Step<> telling = tellScenario("FstMap");
    co_await telling;
    // Set before saveSteps(), so that the saved steps contain it and the check above skips the
    // scenario next time.
    game().user->setUserStep("FstMap", 1);
    co_await saveSteps();
  }
  game().state.setMap();
}

}  // namespace Orvane
