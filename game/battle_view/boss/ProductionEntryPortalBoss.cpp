/*
 * Leads from the map into a portal boss battle behind a curtain, either through a summoning scene
 * or straight back into a fight. Both ways close the curtain, run the caller's callback in the
 * dark and end in startBattle; the summoning opens the curtain in between for its scene and closes
 * it again. The routines run on the curtain itself, which is destroyed after its last opening. The
 * map state stays EVENT until startBattle sets it back.
 */
#include "game/battle_view/boss/ProductionEntryPortalBoss.h"

#include "game/actor/ActorDetector.h"
#include "game/audio_fx/EffectManager.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Flag.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/map/MapMenuController.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIFade.h"

namespace Orvane {
namespace {

using Production = ProductionEntryPortalBoss;

constexpr float bossSize = 1.7f, patternHeight = 7;

Ref<UIFade> given;  // the curtain that a caller wants the next entry to take

// Empties given, so a curtain handed over serves one entry, and the next one creates its own.
UIFade* takeCurtain() {
  UIFade* const curtain = std::exchange(given, {}).get();
  return curtain ? curtain : UIFade::create();
}

Step<> cover(Ref<UIFade> curtain) {
  const Flag covered;
  curtain->startFadeOut(covered.raise());
  co_await covered.raised();
}

// Closes the curtain. Until the battle begins, nothing new appears on the map behind it, and
// the map ignores taps.
Step<> leaveScene(Ref<UIFade> curtain, Production::Call callback) {
  game().state.setMapState(StateManager::MAPSTATE::EVENT);
  co_await cover(curtain);
  if (callback) callback();
}

// The battle begins with its own black picture, so the curtain can open at once.
void startBattle(UIFade& curtain) {
  if (game().mapMenu) game().mapMenu->reStartMapMenu();
  game().state.setMapState(StateManager::MAPSTATE::DEFAULT);
  // When the battle cannot begin, the map event is changed instead. The curtain opens in both
  // cases.
  if (!MapBattleManager::begin(BATTLEMODE::PORTALBATTLE)) AppManager::getInstance().changeMapEvent();
  curtain.startFadeIn([&curtain] { UIFade::destroy(&curtain); });
}

// When the production's template is missing, the fight begins without it: the crystals are already paid.
Step<> summon(Ref<UIFade> curtain, Production::Call callback, std::shared_ptr<MonsterInfo> monster,
              Production::BossType type, int cost) {
  co_await leaveScene(curtain, std::move(callback));
  const Template stage = co_await bundleAsset("ui/ui", "ProductionEntryPortalBoss");
  if (stage) {
    auto& production = stage.instantiate<Production>(LayerSet::getParentCanvasPanel("FrontPanel"));
    const Production::Call open = [curtain] { curtain->startFadeIn(); };
    co_await production.startProduction(monster, cost, type, open);
    // Closed again, so that the player does not see the scene being removed.
    co_await cover(curtain);
    production.object().destroy();
  }
  startBattle(*curtain);
}

Step<> rejoin(Ref<UIFade> curtain, Production::Call callback) {
  co_await leaveScene(curtain, std::move(callback));
  co_await seconds(1);  // for the menus to close
  startBattle(*curtain);
}

}  // namespace

COMPONENT(ProductionEntryPortalBoss)

void Production::ProductionStartFadeOut(Call callback, const MonsterInfo& monster, BossType type, int cost) {
  // The monster is copied, because the caller's reference may be gone by the time the routine has
  // waited for the curtain and the template.
  if (UIFade* curtain = takeCurtain())
    curtain->run(summon(curtain, std::move(callback), std::make_shared<MonsterInfo>(monster), type, cost));
}

void Production::ReChallengeStartFadeOut(Call callback) {
  if (UIFade* curtain = takeCurtain()) curtain->run(rejoin(curtain, std::move(callback)));
}

void Production::SetFadeObject(UIFade* fade) {
  if (fade) given = fade;
}

void Production::frame() {
  // Moves the background down by one unit per frame and jumps back after seven: from -6 the next
  // step would be -7, which becomes 0.
  const float y = m_ruzarOvodeBG->anchoredPosition().y - 1;
  m_ruzarOvodeBG->setAnchoredPosition({0, y <= -patternHeight ? 0 : y});
}

Step<> Production::startProduction(std::shared_ptr<MonsterInfo> info, int cost, BossType type, Call ready) {
  const std::string kind = type == BossType::Guardian ? "portalnushi" : "portalboss";
  m_cost->text = std::to_string(cost);
  m_frameBoss->setActive(type != BossType::Guardian);
  m_frameOwner->setActive(type == BossType::Guardian);
  const Flag loaded, come, played, vanished;
  Object& boss = game()
                     .createMonsterActorObject(monsterPoint.get(), *info, 0, 0, MONSTERTYPE::UI,
                                               loaded.raise(), MOTION::IDLE)
                     .object();
  co_await loaded.raised();
  boss.setActive(false);

  m_lightProduction->object().setActive(false);
  m_lightProduction->play(kind + "_light", true);
  m_frontProduction->play(kind + "_front", false);
  m_backProduction->play(kind + "_back", false);
  m_characterProduction->play("portalboss_character", false);
  m_backProduction->on(Skeleton::Moment::event, come.raise());
  // The end raises come as well, so an animation without the event cannot leave the routine
  // waiting. In that case the boss appears and the vanishing follows at once.
  m_backProduction->on(Skeleton::Moment::end, come.raise());
  m_backProduction->on(Skeleton::Moment::end, played.raise());
  // The curtain may open only now, when the boss is loaded and hidden and the animations are set
  // up.
  ready();
  playSE(SoundManager::USE_CURRENCY);
  tween(*m_crystalGauge, 1, 0, 1,
        [this](float left) {
          // The right edge follows the rest of the crystals: at 0.5 the gauge fills the left half,
          // at 0 it is empty and gets hidden.
          m_crystalGauge->setAnchors({0, 0}, {left, 1});
        })
      .ease(Ease::inOutExpo)
      .then([this] { m_crystalGauge->setActive(false); });

  co_await come.raised();
  playSE("SE-24MAP_BOSS_ENCOUNT");
  // Without this bone monsterPoint stays where it is, and the boss appears there.
  if (const auto point = m_backProduction->boneWorld("monster_point")) monsterPoint->setWorldPosition(*point);
  m_lightProduction->object().setActive(true);
  boss.setActive(true);
  scaleTo(boss, bossSize, 0.4f).ease(Ease::outBack);
  boss.get<ActorDetector>().fadeOverlay({1, 1, 1, 1}, 0.8f);

  co_await played.raised();
  playSE("SE-13ENCOUNT_BOSS");
  EffectManager::getInstance().setEffect(EffectManager::VANISH, boss, vanished.raise());
  co_await vanished.raised();
}

}  // namespace Orvane
