/*
 * Shows scenes on top of the map: a guide for something met for the first time, an announcement,
 * and the cover for the start. Each is instantiated from a prefab into a UI layer and destroys
 * itself when it is done. The guide, if asked to, and the announcement take the map over by
 * setting its state to EVENT, so what follows them, the next map event or the caller's callback,
 * has to release it.
 */
#include "game/map/MapProductions.h"

#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/core/SceneSteps.h"
#include "game/map/DataManager.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

COMPONENT(FirstNestView)
COMPONENT(SpawnEventView)
COMPONENT(StartMapScreen)

namespace {

void takeMapOver() {
  game().state.setState(StateManager::STATE::MAP);
  game().state.setMapState(StateManager::MAPSTATE::EVENT);
}

// A guide: its scenario, and the user step that records how far the player has read it.
struct Guide {
  const char* scenario;
  const char* step;
  int begun, read;  // values of the step when the guide begins and when it has been read
};

// NEST and RARE move their step on once read; for any other event both values are 2, so reading
// changes nothing.
constexpr Guide guideFor(FirstNestView::EVENT event) {
  using enum AppManager::FirstTime;
  if (event == NEST) return {"FstNest", OrvaneCommon::USERSTEP_FirstNest, 2, 3};
  if (event == RARE) return {"FstRare", OrvaneCommon::USERSTEP_FirstRare, 3, 4};
  return {OrvaneCommon::SCENARIO_FirstPortalLv1Exit, OrvaneCommon::USERSTEP_FirstPortal, 2, 2};
}

}  // namespace

FirstNestView& FirstNestView::Create(EVENT eventType, bool bChangeState) {
  auto& view = Template("Prefabs/Production/FirstNestView")
                   .instantiate<FirstNestView>(LayerSet::getParentCanvasPanel("UIFPanel"));
  if (bChangeState) takeMapOver();
  view.runLasting(view.guide(eventType, bChangeState));
  return view;
}

Step<> FirstNestView::guide(EVENT eventType, bool bChangeState) {
  const Guide guide = guideFor(eventType);
  game().user->setUserStep(guide.step, guide.begun);
  // Without the scenario's text the step stays at its begun value and neither pop is switched on,
  // but the map still goes on.
  if (game().master.isTextAsset(guide.scenario)) {
    Step<> telling = tellScenario(guide.scenario);
    co_await telling;
    game().user->setUserStep(guide.step, guide.read);
    co_await saveSteps();
    if (eventType == EVENT::RARE) DataManager::instance->monster.SetRarePop(true);
    if (eventType == EVENT::NEST) DataManager::instance->monster.SetNestPop(true);
  }
  if (bChangeState) AppManager::getInstance().changeMapEvent();
  object().destroy();
}

void SpawnEventView::Create(EVENT eventType, std::function<void()> callback) {
  takeMapOver();
  Object& view =
      Template(eventType == NEST ? "Prefabs/Production/SpanwEventNest" : "Prefabs/Production/SpanwEventRare")
          .instantiate(LayerSet::getParentCanvasPanel("MapFPanel"));
  playSE("SE-24MAP_BOSS_ENCOUNT");
  // The callback is moved into the handler, because Create returns before the animation ends.
  view.get<Skeleton>().on(Skeleton::Moment::end, [&view, callback = std::move(callback)](const auto&) {
    view.destroy();
    callback();
  });
}

StartMapScreen& StartMapScreen::create() {
  return Template("Prefabs/Production/StartMapScreen")
      .instantiate<StartMapScreen>(LayerSet::getParentCanvasPoint("UIFPoint"));
}

void StartMapScreen::started() {
  // The first animation plays once, and the second then loops until leave removes the screen.
  m_opLoad->play("startload_01", false);
  m_opLoad->queue("startload_02", true);
}

Step<> StartMapScreen::leave() {
  // The loop becomes current when the opening is over, so a call made earlier waits here.
  co_await until([this] { return m_opLoad->current() == "startload_02"; });
  CanvasGroup& group = object().get<CanvasGroup>();
  Tween fading = tween(object(), 1, 0, 0.2f, [&group](float alpha) { group.alpha = alpha; });
  co_await fading;
  object().destroy();
}

}  // namespace Orvane
