#pragma once
#include <functional>
#include <vector>

#include "engine/ui/Event.h"
#include "game/base/Engine.h"

namespace Orvane {

// Lets the particles of its object fly to a target, one for each point. The particle system has to destroy
// the object when it ends.
class par : public Component {
 public:
  using OnGoalParticle = std::function<void()>;
  int m_DummyMonP = 10;  // used when `monPoint` is -1
  FIELDS(m_DummyMonP)

  // The callback runs when the object is destroyed.
  void SetTargetPos(const Object& target, int monPoint, OnGoalParticle callback);

 protected:
  void frame() override;
  void destroyed() override;

 private:
  OnGoalParticle callback_;
  Vec2 target_;  // world position of the target
};

// Reports when the particles of its object begin and when they have ended; then it destroys the object.
class ParitcleAliveCheck : public Component {
 public:
  Event<> EventDataO{this}, EventDataE{this};

 protected:
  void started() override { EventDataO.fire(); }
  void frame() override;
};

// A tool for trying out particles: a touch shows the last of its templates.
class ParticleManager : public Component {
 public:
  enum class P_type { Blow, Sword };
  std::vector<Template> m_setParticle2;
  float m_randomOffset = 0;
  FIELDS(m_setParticle2, m_randomOffset)
  int m_counter_o = 0, m_counter_e = 0;  // bursts begun and ended

  static ParticleManager* Instance();  // null, with a log line, when the scene has none
  void Tap();                          // where the finger is
  void Shoot(Vec2 p_pos, P_type type);

 protected:
  void frame() override;

 private:
  void spawn(const Template& particles, Vec2 world);
};

// Belongs to the same tool: the second mouse button shows the second template in the middle.
class ParticlePlayer : public Component {
 public:
  Ref<ParticleManager> m_particleMgr;
  FIELDS(m_particleMgr)

 protected:
  void frame() override;
};

}  // namespace Orvane
