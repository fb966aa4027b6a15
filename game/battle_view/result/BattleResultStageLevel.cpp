/*
 * Darkens the map, shows the stage-level effect and hands the map back. Create puts the map into
 * its event state and starts tell, which waits for each part in turn.
 */
#include "game/battle_view/result/BattleResultStageLevel.h"

#include "game/audio_fx/ScreenEffects.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Flag.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

COMPONENT(BattleResultStageLevel)

void BattleResultStageLevel::Create(int stage) {
  const Template overlay = LoadManager::load("Prefabs/UI/BattleResult/BattleResultStageLevel");
  if (!overlay) return;
  auto& made = overlay.instantiate<BattleResultStageLevel>(LayerSet::getParentCanvasPoint("UIFPoint"));
  game().state.setMapState(StateManager::MAPSTATE::EVENT);
  made.run(made.tell(stage));
}

Step<> BattleResultStageLevel::tell(int stage) {
  constexpr float fadeTime = OrvaneCommon::UIMoveTime;
  // The image's own alpha sets how dark it gets, so it is read before the fade starts from 0.
  const float dim = img->color.a;
  const auto show = [this](float alpha) { img->color.a = alpha; };
  co_await tween(object(), 0, dim, fadeTime, show);
  const Flag told;
  EffStageLevelOpen::create(object(), stage, told.raise());
  // The effect raises the flag through the callback it was given; until then the overlay stays
  // dark.
  co_await told.raised();
  co_await tween(object(), dim, 0, fadeTime, show);
  // Map event and field music change after the fade, just before the overlay goes.
  AppManager::getInstance().changeMapEvent();
  SoundManager::Instance()->BGMLoad(SoundManager::M_2FIELD);
  object().destroy();
}

}  // namespace Orvane
