#pragma once
#include <functional>
#include <vector>

#include "engine/ui/Event.h"
#include "game/base/Engine.h"

namespace Orvane {

// A burst of sparks that fly to a target, one a point. Stands beside particles that destroy their object.
class par : public Component {
 public:
  using OnGoalParticle = std::function<void()>;
  int m_DummyMonP = 10;  // the points that -1 stands for
  FIELDS(m_DummyMonP)

  // The callback runs when the burst's object goes.
  void SetTargetPos(const Object& target, int monPoint, OnGoalParticle callback);

 protected:
  void frame() override;
  void destroyed() override;

 private:
  OnGoalParticle m_callback;
  Vec2 pos;  // in the world
};

// Tells when the particles of its object begin and when they have died out; then the object goes.
class ParitcleAliveCheck : public Component {
 public:
  Event<> EventDataO{this}, EventDataE{this};

 protected:
  void started() override { EventDataO.fire(); }
  void frame() override;
};

// A bench on which particles are tried out: a touch shows the last of its templates.
class ParticleManager : public Component {
 public:
  enum class P_type { Blow, Sword };
  std::vector<Template> m_setParticle2;
  float m_randomOffset = 0;
  FIELDS(m_setParticle2, m_randomOffset)
  int m_counter_o = 0, m_counter_e = 0;  // bursts begun and ended

  void Shoot(Vec2 p_pos, P_type type);

 protected:
  void frame() override;

 private:
  void spawn(const Template& particles, Vec2 world);
};

// Beside the bench: the second mouse button shows the second template, in the middle.
class ParticlePlayer : public Component {
 public:
  Ref<ParticleManager> m_particleMgr;
  FIELDS(m_particleMgr)

 protected:
  void frame() override;
};

}  // namespace Orvane
