#pragma once
#include <cstdint>
#include <random>
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Texture.h"

namespace engine {

// So many particles at once, at a time after the start: "0.2 5 8", or "0 5" for exactly five.
struct Burst {
  float time = 0;
  int least = 0, most = 0;
};
template <>
struct TextForm<Burst> {
  static bool parse(Burst& value, std::string_view text);
  static std::string print(const Burst& value);
};

// Small pictures that fly and fade: sparks, petals, ripples. It plays from the start. Pairs are the least and
// the most; what changes over a particle's life is a list that is walked from its birth to its end.
class Particles : public Drawable {
 public:
  Sprite sprite;
  float duration = 1;  // how long it gives out particles
  bool loop = false;
  bool playOnStart = true;
  bool autoDestroy = false;  // the object goes when the last particle has gone
  float rate = 0;            // particles a second
  std::vector<Burst> bursts;
  int limit = 200;
  int seed = 0;  // 0: different each time

  Vec2 life{1, 1};         // seconds
  Vec2 area;               // they are born in this rectangle around the object …
  float radius = 0;        // … or, when set, on this circle, and fly outwards
  Vec2 direction{0, 360};  // degrees
  Vec2 speed{0, 0};
  Vec2 size{1, 1};  // times the sprite's
  Vec2 angle;
  Vec2 spin;  // degrees a second
  Vec2 gravity;
  float drag = 0;             // the share of its speed that it loses in a second, as a rate
  std::vector<Color> colors;  // over life
  std::vector<float> sizes;   // over life
  bool additive = false;
  bool followObject = true;  // false: once born they stay where they are in the world

  FIELDS(sprite, duration, loop, playOnStart, autoDestroy, rate, bursts, limit, seed, life, area, radius,
         direction, speed, size, angle, spin, gravity, drag, colors, sizes, additive, followObject, color,
         raycastTarget)

  struct Particle {
    Vec2 position, velocity;  // in the object's coordinates, or the world's
    float life = 1;           // seconds it gets in all
    float left = 1;           // seconds it still has
    float size = 1, angle = 0, spin = 0;
  };
  std::vector<Particle> live;  // may be read and written between frames

  Particles() { raycastTarget = false; }
  void play();   // from the beginning; what flies goes on
  void stop();   // no new ones
  void clear();  // takes away what flies
  bool playing() const { return playing_; }
  bool alive() const;  // gives out particles or still has some, here or below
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
