#pragma once
#include <vector>

#include "game/base/Engine.h"

namespace Orvane {
class ActorDetector;
}
class MyPageMonsterController;

// Lets one place of the home's square wander: it waits, picks a spot and walks there. Who stands lower is
// nearer, and so larger.
class AutoMoveAI : public Component {
 public:
  Ref<MyPageMonsterController> m_availableArea;
  float defaultScale = 1.2f, movement = 0.2f;  // in the middle, and the change towards either edge
  float m_minMove = 60;
  float m_waitTime = 4;
  float m_walkSpeed = 1.5f;  // a frame
  FIELDS(m_availableArea, defaultScale, movement, m_minMove, m_waitTime, m_walkSpeed)

  // Back to where it began. State type 0 stays there.
  void Init(int stateType);
  bool walking() const { return m_bMove; }
  Vec2 destination() const { return m_bMove ? m_targetPos : object().localPosition(); }
  Ref<Orvane::ActorDetector> walker;

 protected:
  void created() override { m_startPos = object().localPosition(); }
  void frame() override;

 private:
  void wait();
  void walk();
  void setWalking(bool on);
  void DepthScale();

  Vec2 m_startPos, m_targetPos;
  float m_remainingTime = 0;
  bool m_bMove = false, m_bRun = false;
};

// The team that walks about at home. Its rectangle is where their feet may go.
class MyPageMonsterController : public Component {
 public:
  std::vector<Ref<AutoMoveAI>> m_anchorPoints;  // by slot
  FIELDS(m_anchorPoints)

  void LoadMonsterActors();  // anew, from the team that fights on the map
  void SortMonsters();
  bool isTaken(Vec2 spot) const;  // somebody stands there, or is on the way
};
