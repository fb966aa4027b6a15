/*
 * Loads the trophy production and plays the skeleton of one grade over the canvas. Create
 * instantiates the template and runs play on the new component, which destroys its own object once
 * the animation is over, so callers have nothing to clean up.
 */
#include "game/rewards/TrophyProduction.h"
#include "engine/input/Input.h"
#include "game/audio_fx/SoundManager.h"
#include "game/audio_fx/playToEnd.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/navigation/LayerSet.h"

COMPONENT(TrophyProduction)

Step<> TrophyProduction::Create(TrophyType type) {
  const Template look = co_await bundleAsset("skeletons/trophy", "TrophyProduction");
  if (!look) co_return;
  auto& production = look.instantiate<TrophyProduction>(Orvane::LayerSet::getParentCanvasPoint("UIFPoint"));
  co_await production.run(production.play(type));
}

Step<> TrophyProduction::play(TrophyType type) {
  // Holding B, S or G shows the grade without earning it.
  if (input().keyHeld('b')) type = BRONZE;
  if (input().keyHeld('s')) type = SILVER;
  // The last match wins: with B and G held together, GOLD is played.
  if (input().keyHeld('g')) type = GOLD;

  const Ref<Skeleton> figure = type == GOLD ? m_gold : type == SILVER ? m_silver : m_bronze;
  playSE("JG-1VICTORY2");
  figure->object().setActive(true);
  figure->play(type == GOLD ? "trophy_get3" : type == SILVER ? "trophy_get2" : "trophy_get", false);
  co_await endOfAnimation(figure);
  object().destroy();
}
