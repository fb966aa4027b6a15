#pragma once
#include <set>

#include "bench/random/Witness.h"
#include "engine/input/Input.h"
#include "game/scenes/App.h"

// A player without patience: taps, drags, holds, types, walks, goes back and puts the game to sleep by chance. Knows
// the map and the battle, and no other screen.
class Player {
 public:
  // With a pace of 0 no frame passes while a reply is awaited. Else each takes so many milliseconds then.
  Player(Orvane::App::Options options, Trial trial, unsigned seed, int pace,
         const std::filesystem::path& diary);
  // Plays until he has left the game, or it is stuck, or so many seconds are over.
  void play(double seconds);

 private:
  struct Target {
    const engine::Object* object;
    engine::Vec2 at;
    std::string name;
  };
  std::size_t below(std::size_t count) { return dice_() % count; }
  void frames(std::size_t count);
  void act();
  bool fights();
  bool roams();
  bool types();
  void walks();
  std::vector<Target> targets() const;
  engine::Vec2 anywhere();
  engine::Vec2 somewhere();
  void tap(engine::Vec2 at, int finger = 0);
  bool tapIfShown(std::initializer_list<const char*> ends);

  std::mt19937 dice_;
  const int pace_;
  std::atomic<std::int64_t> clock_;  // in milliseconds
  double seconds_ = 0;
  long frames_ = 0;
  Calls calls_;
  Orvane::App app_;
  Witness witness_;

  // How he feels for some minutes.
  double moodEnds_ = 0;
  std::string wish_;
  bool isHasty_ = false, isIdle_ = false;
  int frameLength_ = 33;

  std::map<std::string, double> cost_;  // of each thing to touch
  std::string last_;
};
