/*
 * Plays the opening of a prize chest as a coroutine that ends once the player has tapped the
 * result away. create() covers the screen, builds the component, hands it the prizes through
 * init() and then waits for closed_. Inside, control passes between skeleton listeners, timers and
 * taps: tapState_ decides what the next tap does, and appeared_ counts the icons already shown.
 * Animation events and showAll() both go on from appeared_, so an icon appears once, whichever way
 * the pull ends.
 */
#include "game/gacha/box/BoxGachaAnimations.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/gacha/PrizeIcons.h"
#include "game/gacha/production/Layers.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIFade.h"

using namespace Orvane;

COMPONENT(BoxGachaAnimations)

namespace {

constexpr std::size_t mostPrizes = 10;
constexpr float iconScale = 1.12f, tapPause = 0.3f;

// The curtain is handed to the caller, who must pass it on to openCurtain(), because it is
// destroyed only at the end of that fade in.
Step<Ref<UIFade>> closeCurtain() {
  const Ref<UIFade> curtain = UIFade::create();
  curtain->startFadeOut();
  co_await until([curtain] { return curtain->state() != UIFade::FADEOUT; });
  co_return curtain;
}

void openCurtain(Ref<UIFade> curtain) {
  curtain->startFadeIn([curtain] { UIFade::destroy(curtain.get()); });
}

}  // namespace

Step<> BoxGachaAnimations::create(std::vector<Prize> prizes) {
  SoundManager::Instance()->LoadSE(SoundManager::Mode::MonsterBox);
  Ref<UIFade> curtain = co_await closeCurtain();
  const Template prefab = co_await bundleAsset("ui/gacha", "BoxGachaAnimations");
  if (Connecting_Anim* indicator = Connecting_Anim::getInstance()) indicator->hide();
  openCurtain(curtain);
  if (!prefab || prizes.empty()) co_return;

  const Ref<BoxGachaAnimations> production =
      prefab.instantiate<BoxGachaAnimations>(LayerSet::getLayerSet()->m_UIFPoint.get());
  production->init(std::move(prizes));
  co_await until([production] { return production->closed_; });
  curtain = co_await closeCurtain();
  production->object().destroy();
  openCurtain(curtain);
}

// A monster's halo is its rarity less 2, so 5 gives 3, and 2 gives 0, which is no halo. For id 6
// the amount decides: 250 gives 1, 500 gives 2 and 300 gives 3. Other prizes get 1.
int BoxGachaAnimations::tierOf(const Prize& prize) {
  if (static_cast<ITEMTYPE>(prize.item_category) == ITEMTYPE::MONSTER) {
    const MonsterInfo* monster = game().master.getMonsterInfo(prize.item_id);
    return monster ? monster->rare - 2 : 0;
  }
  const bool medals = prize.item_id == "6";
  return !medals || (prize.value >= 1 && prize.value <= 250) ? 1 : prize.value == 500 ? 2 : 3;
}

void BoxGachaAnimations::init(std::vector<Prize> prizes) {
  items_ = std::move(prizes);
  items_.resize(std::min(items_.size(), mostPrizes));
  for (const Prize& prize : items_) {
    Object& place = object().addChild("Prize");
    place.setScale(0);
    createPrizeIcon(place, static_cast<ITEMTYPE>(prize.item_category), prize.item_id, prize.value);
    places_.push_back(place);
  }
  playOnce(*m_boxGachaBg, "boxgacha_bg_start", [this] { playLoop(*m_boxGachaBg, "boxgacha_bg_loop"); });
  playOnce(*m_boxGachaBox, "boxgacha_box_start", [this] { playLoop(*m_boxGachaBox, "boxgacha_box_loop"); });
  playOnce(*m_boxGachaEffect, "boxgacha_start", [this] { setTargetPoint(); });
}

void BoxGachaAnimations::playEffect(const std::string& animation, bool loops) {
  play(*m_boxGachaEffect, animation, loops);
  // The first prize has no number in its name: a third prize of tier 2 gets coupon_halo2 at
  // coupon_halo3.
  for (std::size_t i = 0; i < items_.size(); ++i)
    if (const int tier = tierOf(items_[i]); tier >= 1 && tier <= 3)
      m_boxGachaEffect->attach("coupon_halo" + (i == 0 ? "" : std::to_string(i + 1)),
                               "coupon_halo" + std::to_string(tier));
}

// Places the prizes. The loop animation for this number of prizes has the points.
void BoxGachaAnimations::setTargetPoint() {
  playEffect("boxgacha_loop" + count(), true);
  for (std::size_t i = 0; i < places_.size(); ++i)
    places_[i]->setWorldPosition(
        m_boxGachaEffect->boneWorld("obj_point" + std::to_string(i + 1)).value_or(Vec2()));
  await(START);
}

// The rows get a little smaller from the top down.
float BoxGachaAnimations::finalScale(std::size_t icon) const {
  // With 9 prizes the rows hold 4, 3 and 2 icons at 1.12, 1.008 and 0.896. With 8 they hold 4 and
  // 4. A single prize gets 1.4.
  const std::size_t all = items_.size();
  const std::size_t first = all == 4 || all == 8 || all == 9 ? 4 : 3, second = all == 8 ? 8 : 7;
  return (icon < first ? 1 : icon < second ? 0.9f : 0.8f) * (all == 1 ? iconScale * 1.25f : iconScale);
}

void BoxGachaAnimations::await(TAP_STATE tap) {
  tapState_ = tap;
  if (tap == START || tap == END)
    playLoop(*m_tap, "tap_loop");
  else
    hide(*m_tap);
}

void BoxGachaAnimations::frame() {
  if (input().up()) tapped();
}

bool BoxGachaAnimations::backPressed() {
  tapped();
  return true;
}

void BoxGachaAnimations::tapped() {
  // The state is copied and cleared first, so a second tap does nothing until the started step
  // calls await() again.
  const TAP_STATE tap = tapState_;
  if (tap == NOTHING) return;
  await(NOTHING);
  if (tap == START) startPullAnimations();
  if (tap == SKIP) showAll();
  if (tap == END) closed_ = true;
}

void BoxGachaAnimations::startPullAnimations() {
  playSE("SE-1REINFORCEMENT");
  playOnce(*m_boxGachaBg, "boxgacha_bg_" + count() + "_1");
  playOnce(*m_boxGachaBox, "boxgacha_box_1_1");
  playEffect("boxgacha_" + count() + "_1", false);
  onEnd(*m_boxGachaEffect, [this] { showAll(); });
  // An empty name is found in every event name, so each event of this animation shows the next
  // icon. The listener has to come after playEffect(), which resets the layer.
  onEvent(*m_boxGachaEffect, "", [this] {
    if (appeared_ == places_.size()) return;
    await(NOTHING);
    playSE("SE-15EARNING");
    scaleTo(*places_[appeared_], finalScale(appeared_), 0.2f).ease(Ease::outBack);
    ++appeared_;
  });
  // A skip is offered only while no icon has appeared. The first icon takes it back, and the rest
  // of the pull plays to its end.
  after(object(), tapPause, [this] {
    if (appeared_ == 0) await(SKIP);
  });
}

void BoxGachaAnimations::showAll() {
  playSE("SE-17REINFORCEMENT_DONE");
  playLoop(*m_boxGachaBg, "boxgacha_bg_loop2");
  hide(*m_boxGachaBox);
  // Starting this loop drops the listeners of the pull, so no late event or end can run beside the
  // steps below.
  playEffect("boxgacha_" + count() + "_2", true);
  for (; appeared_ < places_.size(); ++appeared_) places_[appeared_]->setScale(finalScale(appeared_));
  after(object(), tapPause, [this] { await(END); });
}
