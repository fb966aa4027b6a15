// How an actor view moves: the motions of monsters, the colour over them, the icons of portals.
#include "engine/skeleton/Skeleton.h"
#include "game/actor/ActorDetector.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/data/PortalInfo.h"

namespace Orvane {
namespace {

constexpr Color white{1, 1, 1, 1}, noOverlay{1, 1, 1, 0};
constexpr int legendaryPortal = 9000;

}  // namespace

// A motion that is set before the figure is loaded starts when the figure arrives.
bool ActorDetector::setMotion(MOTION motion, onMotionComplete callback, bool force) {
  // A new callback replaces a waiting one, even when the motion is then refused. Asking again for
  // a VANISH that is under way returns false, yet the new callback runs when it ends.
  onMotionComplete_ = std::move(callback);
  if (!is({ACTORTYPE::MONSTER, ACTORTYPE::ENEMY, ACTORTYPE::PORTALBOSS})) return false;
  if (std::exchange(motionID_, motion) == motion && !force) return false;
  if (skeletonAnimation()) playMotion();
  return true;
}

// Starts the motion in motionID_ on a figure that has arrived; the skeleton must exist, which
// setMotion() and take() check first.
void ActorDetector::playMotion() {
  Skeleton& figure = *skeletonAnimation();
  if (vanishing_.running()) {  // a new motion makes a vanishing figure visible again
    vanishing_.cancel();
    figure.color.a = 1;
  }
  switch (motionID_) {
    case MOTION::IDLE:
      if (onMotionComplete_) figure.resetSlots();
      figure.play(OrvaneCommon::MonsterAnim_Idle, true);
      // IDLE counts as complete as soon as it starts, so the callback can run before setMotion()
      // returns.
      return completeMotion();
    case MOTION::ATTACK:
      return playThenStand(OrvaneCommon::MonsterAnim_Attack);
    case MOTION::DAMAGE:
      return playThenStand(OrvaneCommon::MonsterAnim_Damage);
    case MOTION::DAMAGE2:
      // A colour that already lies over the figure, such as the white of SetRenderStep(), is left
      // as it is.
      if (overlay_.a <= 0) fadeOverlay(white, 0.3f);
      return playThenStand(OrvaneCommon::MonsterAnim_Damage);
    case MOTION::WHITE:
      if (overlay_.a <= 0) fadeOverlay(white, 0.1f);
      return;
    case MOTION::APPEAR:
      figure.play(OrvaneCommon::MonsterAnim_Idle, true);
      popUp(baseScale);
      return;
    case MOTION::APPEARBOSS:
      playThenStand(OrvaneCommon::MonsterAnim_AppearBoss);
      popUp(2 * baseScale).then([this] {
        // The queued idle animation follows by itself, so the motion now counts as IDLE, and an
        // unforced setMotion() with IDLE won't restart it.
        motionID_ = MOTION::IDLE;
        completeMotion();
      });
      return;
    case MOTION::VANISH:
      vanishing_ = tween(object(), 1, 0, 0.5f, [this](float alpha) { figure_->color.a = alpha; });
      vanishing_.ease(Ease::outExpo).then([this] {
        figure_->color.a = 0;
        // With NONE stored, a later VANISH is not taken for a repeat.
        motionID_ = MOTION::NONE;
        completeMotion();
      });
      return;
    default:
      return;
  }
}

void ActorDetector::playThenStand(const char* animation) {
  skeletonAnimation()->play(animation, false);
  skeletonAnimation()->queue(OrvaneCommon::MonsterAnim_Idle, true);
}

// Shows the view like a card that turns towards the player.
Tween ActorDetector::popUp(float scale) {
  popUp_.cancel();
  // Starts at full height without width, and the tween changes only x: with scale 2 it goes from
  // {0, 2} to {2, 2}.
  object().setScale({0, scale});
  popUp_ = tween(object(), 0, scale, 0.23333f, [this](float x) {
    object().setScale({x, object().scale().y});
  });
  return popUp_.delay(0.1f).ease(Ease::outBack);
}

void ActorDetector::completeMotion() {
  // The field is emptied before the call, so a callback may set the next motion with a callback of
  // its own and that one is kept.
  if (const onMotionComplete callback = std::exchange(onMotionComplete_, {})) callback(MOTIONSTATE::NONE);
}

void ActorDetector::setMotionPause() {
  if (Skeleton* figure = skeletonAnimation()) figure->timeScale = 0;
}
void ActorDetector::setMotionResume() {
  if (Skeleton* figure = skeletonAnimation()) figure->timeScale = 1;
}

// --- the colour over the figure

void ActorDetector::setOverlay(Color color) {
  overlay_ = color;
  if (Skeleton* figure = skeletonAnimation()) figure->flash = color;
}

Tween ActorDetector::fadeOverlay(Color from, float seconds) {
  // A fade still running would go on writing its own colour over the new one.
  overlayFade_.cancel();
  setOverlay(from);
  return overlayFade_ =
             tween(object(), from.a, 0, seconds, [this, from](float a) { setOverlay(from.withAlpha(a)); });
}

void ActorDetector::SetRenderStep(RENDERSTEP step) {
  overlayFade_.cancel();
  setOverlay(step == RENDERSTEP::START || step == RENDERSTEP::UPDATE ? white : noOverlay);
}

// The figure is white for 0.7 seconds, as drawn for 0.1, white for 0.1 and then as drawn again.
// The view may be destroyed during a wait, so self is checked after each one.
Step<> ActorDetector::WhiteFlash() {
  const Ref<ActorDetector> self = this;  // the routine may run elsewhere and outlive the view
  SetRenderStep(RENDERSTEP::START);
  co_await seconds(0.7);
  if (self) setOverlay(noOverlay);
  co_await seconds(0.1);
  if (self) setOverlay(white);
  co_await seconds(0.1);
  if (self) SetRenderStep(RENDERSTEP::END);
}

// --- portals

void ActorDetector::setPortalMotion(MOTION motion, const PortalInfo& portal, bool force) {
  setPortalMotion(motion, portal.icon_obj_id(), portal.m_portalLevel, portal.m_bOoccupied, force);
}

void ActorDetector::setPortalMotion(MOTION motion, int objectID, int number, bool mark, bool force) {
  // Unlike in setMotion(), nothing is remembered before the figure has arrived, so the call must
  // be made again then.
  if (!skeletonAnimation() || !is({ACTORTYPE::PORTAL}) || (motion == motionID_ && !force)) return;
  motionID_ = motion;
  setPortalMotionPlate(motion);
  const PortalObjectInfo* art = game().master.getPortalObject(objectID);
  // An unknown object takes the icon of object 0, and if that is missing too, the picture "non".
  if (!art) art = game().master.getPortalObject(0);
  setPortalMotionIcon(art ? art->iconName : "non");
  setPortalMotionNumber(number);
  setPortalMotionMark(mark);
}

// Switches a slot on or off. The picture of such a slot has the slot's name.
void ActorDetector::showSlot(const char* slot, bool on) {
  if (Skeleton* figure = skeletonAnimation()) figure->attach(slot, on ? slot : "off");
}

void ActorDetector::setPortalMotionSelect(bool selected, bool boss, int objectID, bool event) {
  Skeleton* figure = skeletonAnimation();
  if (!figure) return;
  for (const char* slot : {"sign1", "sign2", "portal_icon_choice1"}) showSlot(slot, selected);
  showSlot("portal_icon_choice2", selected && boss);
  showSlot("portal_icon_choice3", selected && objectID == legendaryPortal);
  setPortalMotionEvent(event);
  const bool moves = selected || event;
  // Time stops for a portal with neither selection nor event; a portal_sign already playing goes
  // on without a restart.
  figure->timeScale = moves ? 1 : 0;
  if (moves && figure->current() != "portal_sign") figure->play("portal_sign", true);
  // Replaces the figure's scale as set in take(): with baseScale 1.5, a selected portal has 1.5
  // and another 1.2.
  actorObject_->setScale(selected ? baseScale : baseScale * 0.8f);
}

void ActorDetector::setPortalMotionEvent(bool event) {
  showSlot("event", event);
  showSlot("light", event);
}

void ActorDetector::setPortalMotionPlate(MOTION motion) {
  if (Skeleton* figure = skeletonAnimation())
    figure->attach("portal_plate", motion == MOTION::PORTAL_COOLDOWN ? OrvaneCommon::PortalAnim_Cooldown
                                   : motion == MOTION::PORTAL_BOSS   ? OrvaneCommon::PortalAnim_Boss
                                                                     : OrvaneCommon::PortalAnim_Idle);
}

void ActorDetector::setPortalMotionIcon(const std::string& iconName) {
  if (Skeleton* figure = skeletonAnimation())
    figure->attach("icon", figure->hasAttachment("icon", iconName) ? iconName : "non");
}

void ActorDetector::setPortalMotionNumber(int value) {
  Skeleton* figure = skeletonAnimation();
  if (!figure) return;
  // One digit uses a slot of its own, two digits use the other two: 7 shows "7_1" in number_1, 42
  // shows "4_1" in number_10 and "2_1" in number_01, and 120 becomes 99.
  value = std::clamp(value, 0, 99);
  const auto digit = [figure](const char* slot, bool on, int number) {
    figure->attach(slot, on ? std::to_string(number) + "_1" : "off");
  };
  digit("number_1", value < 10, value);
  digit("number_10", value >= 10, value / 10);
  digit("number_01", value >= 10, value % 10);
}

void ActorDetector::setPortalMotionMark(bool mark) { showSlot("label", mark); }

void ActorDetector::setPortalMotionDisable(bool disabled) {
  if (figure_) figure_->color = disabled ? Color{0.5f, 0.5f, 0.5f, 1} : white;
}

}  // namespace Orvane
