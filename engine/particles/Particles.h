#pragma once
#include <cstdint>
#include <random>
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Texture.h"

namespace engine {

// Some particles that appear at once, at a time after the start: "0.2 5 8" means 5 to 8 of them, "0 5"
// exactly 5.
struct Burst {
  float time = 0;
  int least = 0, most = 0;
};
template <>
struct TextForm<Burst> {
  static bool parse(Burst& value, std::string_view text);
  static std::string print(const Burst& value);
};

// Small pictures that fly and fade: sparks, petals, ripples. Where a value is a pair, it is a minimum and a
// maximum. The lists `colors` and `sizes` are passed through from a particle's birth to its end.
class Particles : public Drawable {
 public:
  Sprite sprite;
  float duration = 1;  // seconds during which new particles appear
  bool loop = false;
  bool playOnStart = true;
  bool autoDestroy = false;  // destroys the object when the last particle is gone
  float rate = 0;            // particles a second
  std::vector<Burst> bursts;
  int limit = 200;
  int seed = 0;  // 0: different each time

  Vec2 life{1, 1};         // seconds
  Vec2 area;               // particles appear in a rectangle of this size around the object …
  float radius = 0;        // … or, if this is set, on a circle with this radius, and fly outwards
  Vec2 direction{0, 360};  // degrees
  Vec2 speed{0, 0};
  Vec2 size{1, 1};  // factor for the sprite's size
  Vec2 angle;
  Vec2 spin;  // degrees a second
  Vec2 gravity;
  float drag = 0;             // how fast a particle is slowed down, as a rate per second
  std::vector<Color> colors;  // passed through during a particle's life
  std::vector<float> sizes;   // the same for its size, as a factor
  bool additive = false;
  bool followObject = true;  // false: particles stay at their place in the world when the object moves

  FIELDS(sprite, duration, loop, playOnStart, autoDestroy, rate, bursts, limit, seed, life, area, radius,
         direction, speed, size, angle, spin, gravity, drag, colors, sizes, additive, followObject, color,
         raycastTarget)

  struct Particle {
    Vec2 position, velocity;  // in the object's coordinates, or the world's without followObject
    float life = 1;           // total seconds
    float left = 1;           // remaining seconds
    float size = 1, angle = 0, spin = 0;
  };
  std::vector<Particle> live;  // the present particles; may be read and changed between frames

  Particles() { raycastTarget = false; }
  void play();   // from the beginning; existing particles fly on
  void stop();   // no new particles
  void clear();  // removes all particles
  bool playing() const { return playing_; }
  bool alive() const;  // whether this effect or one below it still plays or shows particles
  void step(float seconds);

  void draw(Painter& painter, const Affine& toWorld, Color tint) override;
  bool hit(Vec2) const override { return false; }
  void operations(Operations& list) override;

 protected:
  void started() override;
  void frame() override;

 private:
  float between(Vec2 range);
  void give(int count);

  std::minstd_rand random_;
  bool playing_ = false;
  float time_ = 0, due_ = 0;
};

}  // namespace engine
