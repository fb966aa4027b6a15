/*
 * Places the selected team on the anchors of the home area and lets the monsters wander.
 * LoadMonsterActors replaces the old views, resets the anchors with Init and hangs a new view
 * below each one that has a monster. From then on an anchor alternates between waiting and
 * walking, frame by frame. It moves its own object, which carries the view along. Anchors also
 * call back into the controller: isTaken keeps their goals apart, and SortMonsters renews the
 * drawing depth after a step.
 */
#include "game/actor/MyPageMonsterController.h"

#include "engine/skeleton/Skeleton.h"
#include "game/actor/ActorDetector.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Random.h"
#include "game/core/GameManager.h"

using namespace Orvane;

COMPONENT(AutoMoveAI)
COMPONENT(MyPageMonsterController)

void MyPageMonsterController::LoadMonsterActors() {
  const auto team = game().user->userDeckInfo.getSelectDeck();
  for (int slot = 0; const Ref<AutoMoveAI>& anchor : m_anchorPoints) {
    if (anchor->walker) anchor->walker->destroy();
    const DeckMember* member = team ? team->getMember(slot++) : nullptr;
    const auto monster = member && member->m_enable
                             ? game().user->userMonsterInfo.getMonsterInfo(member->m_monsterKey)
                             : nullptr;
    const MonsterObjectInfo* art = monster ? game().master.getMonsterObject(monster->objid) : nullptr;
    anchor->walker = nullptr;
    // Runs for an empty slot too. State type 0 then puts the anchor back at its start and keeps it
    // from walking.
    anchor->Init(art ? art->StateType : 0);
    if (!monster) continue;
    // Runs with the loaded figure, whose parent carries the ActorDetector. A null figure is
    // skipped.
    const auto arrived = [](Object* figure) {
      if (figure) figure->parent()->get<ActorDetector>().baseScale = 1;
    };
    anchor->walker = game().createMonsterActorObject(&anchor->object(), *monster, 0, 0, MONSTERTYPE::UI,
                                                     arrived, MOTION::APPEAR);
  }
  SortMonsters();
}

void MyPageMonsterController::SortMonsters() {
  std::vector<Object*> anchors;
  for (const Ref<AutoMoveAI>& anchor : m_anchorPoints) anchors.push_back(&anchor->object());
  // The highest anchor comes first and gets depth 0, and the others follow downwards: heights 80,
  // 10 and -40 get 0, -1 and -2. The stable sort keeps anchors of equal height in slot order.
  std::ranges::stable_sort(anchors, std::greater(), [](const Object* one) { return one->localPosition().y; });
  for (float depth = 0; Object * anchor : anchors) anchor->setDepth(depth--);
}

// Also checks the anchor that asks. That one is waiting, so its destination is its own position,
// and wait() has already made sure that the spot is at least m_minMove away from it.
bool MyPageMonsterController::isTaken(Vec2 spot) const {
  return std::ranges::any_of(m_anchorPoints, [spot](const Ref<AutoMoveAI>& anchor) {
    return anchor->walker && (anchor->destination() - spot).length() < anchor->m_minMove;
  });
}

void AutoMoveAI::Init(int stateType) {
  isWalking_ = false;
  mayWalk_ = stateType != 0;
  // Despite its name, remainingTime_ counts upwards to m_waitTime. With 4 seconds and a random
  // value of 0.5 it starts at 1, which leaves 3 seconds to wait.
  remainingTime_ = Random::real() * m_waitTime / 2;  // so that the monsters don't all start together
  object().setLocalPosition(startPos_);
  DepthScale();
}

void AutoMoveAI::frame() {
  if (mayWalk_) isWalking_ ? walk() : wait();
}

void AutoMoveAI::wait() {
  remainingTime_ += world().frameSeconds();
  if (remainingTime_ < m_waitTime) return;
  // The spot is relative to the middle of the area: random values of 0.75 and 0.5 give a quarter
  // of the width to one side, at middle height.
  targetPos_ = Vec2{Random::real() - 0.5f, Random::real() - 0.5f} * m_availableArea->object().size();
  const bool worthAWalk = (targetPos_ - object().localPosition()).length() >= m_minMove;
  if (worthAWalk && m_availableArea->isTaken(targetPos_)) return;  // tries another spot in the next frame
  // A spot that is too near also restarts the wait, so the monster stands for another full
  // m_waitTime.
  remainingTime_ = 0;
  if (worthAWalk) setWalking(true);
}

void AutoMoveAI::walk() {
  const Vec2 way = targetPos_ - object().localPosition();
  // Stops when less than one step is left. This prevents overshooting and a division by zero
  // below.
  if (way.length() < m_walkSpeed) return setWalking(false);
  // Shortens the way to one step: (30, 40) has length 50, so a speed of 1.5 moves the anchor by
  // (0.9, 1.2).
  object().setLocalPosition(object().localPosition() + way * (m_walkSpeed / way.length()));
  m_availableArea->SortMonsters();
  DepthScale();
}

void AutoMoveAI::setWalking(bool on) {
  isWalking_ = on;
  // The figure may be missing; the walking state changes all the same.
  if (Skeleton* figure = walker ? walker->skeletonAnimation() : nullptr)
    figure->play(on ? OrvaneCommon::MonsterAnim_Walk : OrvaneCommon::MonsterAnim_Idle, true);
}

void AutoMoveAI::DepthScale() {
  // With an area 400 high, top is 200. The default values then give a scale of 1 at the upper
  // edge, 1.2 in the middle and 1.4 at the lower edge.
  const float top = m_availableArea->object().size().y / 2;
  object().setScale(defaultScale - movement * object().localPosition().y / top);
}
