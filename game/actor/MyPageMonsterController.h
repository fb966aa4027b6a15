#pragma once
#include <vector>

#include "game/base/Engine.h"

namespace Orvane {
class ActorDetector;
}
class MyPageMonsterController;

// Lets one monster of the team walk about at home: it waits, chooses a spot and walks there. A monster
// further down is nearer to the viewer and therefore larger.
class AutoMoveAI : public Component {
 public:
  Ref<MyPageMonsterController> m_availableArea;
  float defaultScale = 1.2f, movement = 0.2f;  // scale in the middle, and its change towards either edge
  float m_minMove = 60;
  float m_waitTime = 4;
  float m_walkSpeed = 1.5f;  // units per frame
  FIELDS(m_availableArea, defaultScale, movement, m_minMove, m_waitTime, m_walkSpeed)

  // Goes back to the start position. With state type 0 the monster stays there.
  void Init(int stateType);
  bool walking() const { return isWalking_; }
  Vec2 destination() const { return isWalking_ ? targetPos_ : object().localPosition(); }
  Ref<Orvane::ActorDetector> walker;

 protected:
  void created() override { startPos_ = object().localPosition(); }
  void frame() override;

 private:
  void wait();
  void walk();
  void setWalking(bool on);
  void DepthScale();

  Vec2 startPos_, targetPos_;
  float remainingTime_ = 0;
  bool isWalking_ = false, mayWalk_ = false;
};

// The team that walks about at home, within the rectangle of this object.
class MyPageMonsterController : public Component {
 public:
  std::vector<Ref<AutoMoveAI>> m_anchorPoints;  // by slot
  FIELDS(m_anchorPoints)

  void LoadMonsterActors();  // loads the team for map battles again
  void SortMonsters();
  bool isTaken(Vec2 spot) const;  // a monster stands there or is on its way there
};
