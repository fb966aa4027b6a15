/*
 * Shows drawn monsters one after the other in a temple scene made of skeleton animations, then
 * hands over to the result screen. Init() starts prepare(), which loads sounds and figures, fills
 * drawn_, lets a guide talk when there is a scenario, and starts the opening. From there state_
 * says what a tap does and index_ which monster is on. Listeners on the animations end the opening
 * and each appearance when nobody taps, while the first monster and the step to the next one need
 * a tap. Both the last animation and a skip end in finish().
 */
#include "game/gacha/production/GachaProductionEffect.h"

#include <algorithm>

#include "game/actor/ActorDetector.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Random.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/gacha/OpChar.h"
#include "game/gacha/UIGachaResult.h"
#include "game/gacha/production/Layers.h"
#include "game/ui/dialogs/TalkWindow.h"
#include "game/ui/navigation/LayerSet.h"

using namespace Orvane;

COMPONENT(GachaProductionEffect)

namespace {

constexpr Vec2 stage{430, 350};  // the space for a monster between the pillars
constexpr float largest = 1.7f, appearSeconds = 0.3f;

Object& frontPoint() { return *LayerSet::getParentCanvasPoint("FrontPoint"); }

}  // namespace

GachaProductionEffect* GachaProductionEffect::create() {
  const Template prefab = LoadManager::load("Prefabs/UI/Gacha/GachaProductionEffect");
  return prefab ? &prefab.instantiate<GachaProductionEffect>(&frontPoint()) : nullptr;
}

// A sold monster gets 0 even when it is new. 2 is given whenever level and experience are
// unchanged, without a look at the skill. Experience that went from 100 to 150 gives 3 when the
// skill stayed the same and 4 when it moved too.
int GachaProductionEffect::GetCharacterNo(const UserMonster& monster) {
  if (monster.sold) return 0;
  if (monster.is_new) return 1;
  if (!monster.eaten || !monster.composedInfo) return 0;
  const auto& gain = *monster.composedInfo;
  if (gain.level_before == gain.level_after && gain.exp_before == gain.exp_after) return 2;
  return gain.askill_level_before == gain.askill_level_after &&
                 gain.askill_exp_before == gain.askill_exp_after
             ? 3
             : 4;
}

// --- before the temple opens

void GachaProductionEffect::Init(const Net::Api::DrawGacha::Response& res, UIGachaResult& gacharesult,
                                 std::string scenarioKey) {
  result_ = gacharesult;
  run(prepare(res.get_monsters, std::move(scenarioKey)));
}

// Starts loading one figure a frame, because ten at once would make a frame too long.
Step<> GachaProductionEffect::prepare(std::vector<UserMonster> monsters, std::string scenarioKey) {
  const auto loaded = whileAlive([this] { --loading_; });
  // Starts with the two sounds and grows by one for each figure. Each callback takes one off, also
  // for a null figure, so a figure that fails does not hold up the wait below.
  loading_ = 2;
  SoundManager::Instance()->LoadSE(SoundManager::Mode::Battle, loaded);
  SoundManager::Instance()->LoadSE(SoundManager::Mode::MonsterBox, loaded);
  for (const UserMonster& monster : monsters) {
    const MonsterInfo* info = game().master.getMonsterInfo(monster.monster_type);
    if (!info) continue;
    Object& place = m_l7_actorParent->addChild(info->id);
    ++loading_;
    const auto arrived = [this, &place](Object* figure) {
      --loading_;
      place.setActive(false);
      if (!figure) return;
      figure->setScale(1);
      // The place fits the figure into the stage: a size of 200 by 500 gives min(1.7, 2.15, 0.7) =
      // 0.7. The view inside it is scaled between 0 and 1, so appear() need not know the size.
      place.setScale(std::min({largest, stage.x / figure->size().x, stage.y / figure->size().y}));
    };
    ActorDetector& view =
        game().createMonsterActorObject(&place, *info, 0, 0, MONSTERTYPE::UI, arrived, MOTION::IDLE);
    view.object().setScale(0);
    // The rarity is limited to 1 to 5 because it becomes part of the animation names in
    // playMonsterLayers().
    drawn_.push_back({view, info->name, std::clamp(info->rare, 1, 5), GetCharacterNo(monster)});
    co_await nextFrame();
  }
  co_await until([this] { return loading_ == 0; });
  if (drawn_.empty()) co_return finish();
  if (!scenarioKey.empty()) co_await talk(scenarioKey);
  StartEffect_00();
}

Step<> GachaProductionEffect::talk(std::string scenarioKey) {
  state_ = TALK;
  const Ref<OpChar> guide = OpChar::Create(frontPoint(), OpChar::INITGACHA);
  const Ref<TalkWindow> window = TalkWindow::Create(frontPoint());
  window->setPosition(270, 280);
  window->setActive(true);
  co_await nextFrame();
  window->setTextAsset(scenarioKey, true);
  co_await until([window] { return window->isEndScenario(); });
  guide->destroy();
  window->destroy();
  co_await nextFrame();  // the tap that ended the talk must not skip the opening
}

// --- taps

void GachaProductionEffect::frame() {
  if (!input().up() || object().dying()) return;
  // Taps while loading, talking or leaving a monster reach the default and are dropped.
  switch (state_) {
    case START:
      return SkipStart();
    case DRAW:
      return StartEffect_Draw();
    case DRAW_NOW:
      return SkipDrawEffect();
    case RESULT:
      return leaveMonster();
    default:
      return;
  }
}

void GachaProductionEffect::skip() {
  SoundManager::Instance()->StopSE();
  playSE("SE-5FIELD_TAP");
  finish();
}

bool GachaProductionEffect::backPressed() {
  if (m_skipButton->active()) skip();
  return true;
}

void GachaProductionEffect::finish() {
  // The last animation and a skip can both lead here; this check lets the result screen fade in
  // only once.
  if (object().dying()) return;
  object().destroy();
  if (result_) result_->FadeIn();
}

// --- the opening

void GachaProductionEffect::StartEffect_00() {
  state_ = START;
  m_sky->setActive(true);
  playOnce(*m_l1_sylph, "st_fly", [this] { hide(*m_l1_sylph); });
  playOnce(*m_l2_temple2, "temple002_start", [this] { playLoop(*m_l2_temple2, "temple002_loop"); });
  // Listeners have to be added after playOnce(), because starting an animation drops the ones
  // already there.
  onEvent(*m_l2_temple2, "se_curtain", [] { playSE("SE-20INCREASED"); });
  playOnce(*m_l9_temple1, "temple001_start", [this] { playLoop(*m_l9_temple1, "temple001_loop"); });
  onEvent(*m_l9_temple1, "tap_first_come",
          [this] { playOnce(*m_l3_tap, "tap_start", [this] { awaitFirstTap(); }); });
}

// Starting the loops drops the listeners of the opening, so neither the curtain sound nor
// tap_first_come can follow a skip.
void GachaProductionEffect::SkipStart() {
  SoundManager::Instance()->StopSE();
  playLoop(*m_l2_temple2, "temple002_loop");
  playLoop(*m_l9_temple1, "temple001_loop");
  awaitFirstTap();
}

void GachaProductionEffect::awaitFirstTap() {
  state_ = DRAW;
  hide(*m_l1_sylph);
  playLoop(*m_l3_tap, "tap_loop");
  m_skipButton->setActive(true);
}

// --- one monster

void GachaProductionEffect::playMonsterLayers(const char* part) {
  // A rarity of 4 with the part "loop" plays rare004_loop and magic004_loop. The end of the name
  // decides whether they repeat.
  const std::string name = std::to_string(current().rarity) + "_" + part;
  const bool loops = name.ends_with("loop");
  play(*m_l5_rare, "rare00" + name, loops);
  play(*m_l8_magic, "magic00" + name, loops);
}

void GachaProductionEffect::playCharacter(const char* part) {
  const std::string name = "character00" + std::to_string(current().character) + "_" + part;
  if (current().character != 0) play(*m_l4_character, name, name.ends_with("loop"));
}

void GachaProductionEffect::StartEffect_Draw() {
  state_ = DRAW_NOW;
  playSE("SE-1REINFORCEMENT");
  hide(*m_l3_tap);
  // playCharacter() leaves this layer alone for a monster without an announcement, so the one of
  // the monster before must be hidden here.
  hide(*m_l4_character);
  if (drawn_.size() > 1) m_count->text = std::to_string(index_ + 1) + " / " + std::to_string(drawn_.size());
  playMonsterLayers("start");
  onEnd(*m_l5_rare, [this] { StartEffect_MonsterResult(); });
  onEvent(*m_l8_magic, "rarity_come", [this] { rareProduction(); });
  onEvent(*m_l8_magic, "monster_come", [this] {
    appear(false);
    playCharacter("start");
  });
}

// Shooting stars mean a rarity of 3 or more, the rainbow 4 or more.
void GachaProductionEffect::rareProduction() {
  const int rarity = current().rarity;
  if (rarity < 3) return;
  // A rarity of 5 always gets the rainbow. For a 4, a random 0.5 gives the rainbow too, but 0.1
  // gives the same picture as a rarity of 3.
  const bool rainbow = rarity == 5 || (rarity == 4 && Random::real() >= 0.2f);
  playSE("SE-21GACHA_DISPLAY");
  playOnce(*m_l6_rareProduction, rainbow ? "rare_product002" : "rare_product003",
           [this] { hide(*m_l6_rareProduction); });
}

void GachaProductionEffect::appear(bool atOnce) {
  playSE(current().rarity <= 3 ? "SE-17REINFORCEMENT_DONE" : "JG-1VICTORY1");
  Object& view = current().view->object();
  view.parent()->setActive(true);
  m_name->text = current().name;
  for (Object* grows : {&view, &m_name->object()}) {
    // A skip can come while the view and the name are still growing. Without this the running
    // tweens would go on changing the scale set here.
    cancelTweens(*grows);
    grows->setScale(atOnce ? 1 : 0);
  }
  current().view->fadeOverlay({1, 1, 1, 1}, atOnce ? appearSeconds : appearSeconds * 2);
  if (atOnce) return;
  scaleTo(view, 1, appearSeconds).ease(Ease::outBack);
  scaleTo(m_name->object(), 1, 0.2f).delay(0.2f).ease(Ease::outBack);
}

void GachaProductionEffect::SkipDrawEffect() {
  SoundManager::Instance()->StopSE();
  hide(*m_l6_rareProduction);
  playOnce(*m_l10_sunlight, "sunlight_sukip", [this] { hide(*m_l10_sunlight); });
  appear(true);
  // Starts the looping layers, which drops the listeners of the start animations. Otherwise
  // monster_come could still arrive and make the monster grow from 0 again.
  StartEffect_MonsterResult();
}

void GachaProductionEffect::StartEffect_MonsterResult() {
  state_ = RESULT;
  playMonsterLayers("loop");
  playCharacter("loop");
  playLoop(*m_l3_tap, "tap_loop");
}

void GachaProductionEffect::leaveMonster() {
  state_ = END_EFFECT;
  hide(*m_l3_tap);
  playMonsterLayers("end");
  playCharacter("end");
  m_name->text.clear();
  scaleTo(current().view->object(), 0, 0.22f).ease(Ease::inBack);
  if (index_ + 1 == drawn_.size()) {
    m_count->text.clear();
    playOnce(*m_l2_temple2, "temple002_end");
    playOnce(*m_l9_temple1, "temple001_end", [this] { finish(); });
    return;
  }
  onEnd(*m_l5_rare, [this] {
    // index_ moves on only now, because until the end animation is over current() must still mean
    // the monster that leaves.
    current().view->object().parent()->setActive(false);
    ++index_;
    StartEffect_Draw();
  });
}
