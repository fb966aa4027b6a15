/*
 * Moves, creates and draws short-lived sprites. In each frame `step` first ages and moves the
 * particles in `live`, then turns bursts and the rate into counts for `give`, which picks random
 * values from the ranges and appends new particles. `draw` derives size and color from the share
 * of life that has passed. `playing_` governs only new particles, so after it turns false the
 * present ones fly on until their time is up.
 */
#include "engine/particles/Particles.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numbers>

#include "engine/draw/Painter.h"
#include "engine/object/World.h"

namespace engine {

COMPONENT(Particles)

namespace {

// Stretches the list over shares 0 to 1: with three entries, share 0.75 lies at 1.5, halfway
// between the second and the third. At share 1 the next index stays at the last entry. The list
// must not be empty.
template <class T, class Mix>
T walked(const std::vector<T>& list, float share, Mix mix) {
  const float at = std::clamp(share, 0.f, 1.f) * static_cast<float>(list.size() - 1);
  const auto from = static_cast<std::size_t>(at);
  return mix(list[from], list[std::min(from + 1, list.size() - 1)], at - static_cast<float>(from));
}

Color mixed(Color a, Color b, float share) {
  const auto mix = [share](float x, float y) { return x + (y - x) * share; };
  return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

Vec2 towards(float degrees) {
  const float turn = degrees * std::numbers::pi_v<float> / 180;
  return {std::cos(turn), std::sin(turn)};
}

}  // namespace

bool TextForm<Burst>::parse(Burst& value, std::string_view text) {
  Burst read;
  const int count = std::sscanf(std::string(text).c_str(), "%f %d %d", &read.time, &read.least, &read.most);
  if (count == 2) read.most = read.least;
  if (count < 2 || read.time < 0 || read.least < 0 || read.most < read.least) return false;
  return value = read, true;
}

std::string TextForm<Burst>::print(const Burst& value) {
  char text[64];
  std::snprintf(text, sizeof text, "%g %d %d", static_cast<double>(value.time), value.least, value.most);
  return text;
}

void Particles::operations(Operations& list) {
  OPERATION(play)
  OPERATION(stop)
  OPERATION(clear)
}

void Particles::started() {
  if (playOnStart && !playing_) play();
}

void Particles::play() {
  static std::uint32_t next = 1;
  random_.seed(seed ? static_cast<std::uint32_t>(seed) : ++next * 2654435761u);
  playing_ = true;
  time_ = due_ = 0;
}

void Particles::stop() { playing_ = false; }
void Particles::clear() { live.clear(); }

bool Particles::alive() const {
  if (playing_ || !live.empty()) return true;
  for (const Particles* below : object().allInChildren<Particles>())
    if (below->playing_ || !below->live.empty()) return true;
  return false;
}

float Particles::between(Vec2 range) {
  return range.x == range.y ? range.x : std::uniform_real_distribution<float>(range.x, range.y)(random_);
}

void Particles::frame() {
  step(world().frameSeconds());
  // `started` runs earlier in a frame than this, so an effect with playOnStart already counts as
  // alive here. Without it, autoDestroy removes an effect that nobody has played yet.
  if (autoDestroy && !alive()) object().destroy();
}

void Particles::step(float seconds) {
  // The exponential makes braking independent of the frame length: two steps of half the length
  // keep as much speed as one.
  const float keeps = std::exp(-drag * seconds);
  for (Particle& particle : live) {
    particle.left -= seconds;
    particle.velocity = particle.velocity * keeps + gravity * seconds;
    particle.position += particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
  }
  std::erase_if(live, [](const Particle& particle) { return particle.left <= 0; });
  if (!playing_) return;

  const float before = time_;
  time_ += seconds;
  const float until = std::min(time_, duration);
  // The span includes its start but not its end, so a burst on the border of two frames fires
  // once, and one at time 0 fires in the first.
  for (const Burst& burst : bursts)
    if (burst.time >= before && burst.time < until)
      give(std::uniform_int_distribution<int>(burst.least, burst.most)(random_));
  // Carries the fraction over: 25 a second at 0.1 s is 2.5, which gives 2 now and, with the 0.5
  // left, 3 next time.
  due_ += rate * (until - before);
  give(static_cast<int>(due_));
  due_ -= std::floor(due_);
  if (time_ < duration) return;
  if (loop && duration > 0)
    time_ = 0;
  else
    playing_ = false;
}

void Particles::give(int count) {
  const Affine& place = object().toWorld();
  count = std::min(count, limit - static_cast<int>(live.size()));
  for (int i = 0; i < count; ++i) {
    Particle made;
    // The lower bound keeps `draw` from dividing by a life of zero.
    made.life = made.left = std::max(between(life), 0.001f);
    // The particles of a burst spread evenly over the range of directions, so that the burst looks round.
    const float share = (static_cast<float>(i) + between({0, 1})) / static_cast<float>(count);
    const Vec2 way = towards(direction.x + (direction.y - direction.x) * share);
    made.position = radius > 0 ? way * radius
                               : Vec2{between({-area.x / 2, area.x / 2}), between({-area.y / 2, area.y / 2})};
    made.velocity = way * between(speed);
    made.size = between(size);
    made.angle = between(angle);
    made.spin = between(spin);
    if (!followObject) {
      // The difference of two placed points turns and scales the velocity without the object's
      // shift. It needs the local position, so it must come before that is replaced.
      made.velocity = place(made.position + made.velocity) - place(made.position);
      made.position = place(made.position);
    }
    live.push_back(made);
  }
}

void Particles::draw(Painter& painter, const Affine& toWorld, Color tint) {
  if (live.empty() || !sprite) return;
  painter.setAdditive(additive);
  const Vec2 full = sprite.size();
  for (const Particle& particle : live) {
    const float share = 1 - particle.left / particle.life;
    float scale = particle.size;
    if (!sizes.empty())
      scale *= walked(sizes, share, [](float a, float b, float part) { return a + (b - a) * part; });
    const Color color = colors.empty() ? tint : tint * walked(colors, share, mixed);
    const Affine own = Affine::place(particle.position, particle.angle, {scale, scale});
    // Without followObject the position is already in world coordinates, so `toWorld` must not be
    // applied again.
    painter.plain(sprite, followObject ? toWorld * own : own, {-full.x / 2, -full.y / 2, full.x, full.y},
                  color);
  }
  painter.setAdditive(false);
}

}  // namespace engine
