/*
 * Drives particle systems from code in two ways. One sends sparks to a fixed world position and
 * calls back when its object goes away. The other is a small tool: a touch or a mouse button
 * spawns a template, and a watcher on the new object reports its start and end to two counters.
 */
#include "game/audio_fx/ParticleEffects.h"

#include <spdlog/spdlog.h>

#include "engine/input/Input.h"
#include "engine/particles/Particles.h"
#include "game/base/Random.h"

namespace Orvane {

COMPONENT(par)
COMPONENT(ParitcleAliveCheck)
COMPONENT(ParticleManager)
COMPONENT(ParticlePlayer)

void par::SetTargetPos(const Object& target, int monPoint, OnGoalParticle callback) {
  constexpr int salvoes = 4, salvo = 12;
  target_ = target.worldPosition();
  callback_ = std::move(callback);
  const int points = monPoint == -1 ? m_DummyMonP : monPoint;
  Particles& system = object().get<Particles>();
  system.bursts.clear();
  for (int i = 0; i < salvoes; ++i) {
    // Salvoes hold 12 sparks and the last one 13, so 49 is the limit: 30 points give 12, 12, 6 and
    // 0, and 60 give 12, 12, 12 and 13.
    const int count = std::clamp(points - salvo * i, 0, i + 1 < salvoes ? salvo : salvo + 1);
    system.bursts.push_back({0.1f * static_cast<float>(i), count, count});
  }
  system.play();
}

// Sparks scatter for the first fifth of their life, then close in ever faster.
void par::frame() {
  constexpr float m_wTime = 0.2f;
  // Spark positions are relative to the object, so the target is brought into the same space, anew
  // in each frame because the object may move.
  const Vec2 goal = object().toWorld().inverse()(target_);
  for (Particles::Particle& spark : object().get<Particles>().live)
    spark.position += (goal - spark.position) * std::max(0.f, 1 - spark.left / spark.life - m_wTime);
}

void par::destroyed() {
  if (callback_) callback_();
}

void ParitcleAliveCheck::frame() {
  if (object().get<Particles>().alive()) return;
  // Fired first, because the event is part of the object that is destroyed next.
  EventDataE.fire();
  object().destroy();
}

ParticleManager* ParticleManager::Instance() {
  static Ref<ParticleManager> instance;
  if (!instance) instance = world().findType<ParticleManager>();
  if (!instance) spdlog::error("ParticleManager Instance Error");
  return instance.get();
}

void ParticleManager::frame() {
  if (input().down()) Tap();
}

void ParticleManager::Tap() { spawn(m_setParticle2.at(m_setParticle2.size() - 1), input().worldPosition()); }

void ParticlePlayer::frame() {
  if (input().keyDown(key::secondButton)) m_particleMgr->Shoot({}, ParticleManager::P_type::Sword);
}

void ParticleManager::Shoot(Vec2 p_pos, P_type type) {
  const Vec2 offset = Vec2{Random::real() * 2 - 1, Random::real() * 2 - 1} * m_randomOffset;
  spawn(m_setParticle2.at(static_cast<std::size_t>(type)), p_pos + offset);
}

void ParticleManager::spawn(const Template& particles, Vec2 at) {
  Object& burst = particles.instantiate(&object());
  burst.setWorldPosition(at);
  // Otherwise the system could remove the object before ParitcleAliveCheck has reported the end.
  burst.get<Particles>().autoDestroy = false;
  auto& watch = burst.add<ParitcleAliveCheck>();
  watch.EventDataO.add(*this, [this] { ++m_counter_o; });
  watch.EventDataE.add(*this, [this] { ++m_counter_e; });
}

}  // namespace Orvane
