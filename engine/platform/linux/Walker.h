#pragma once
#include <filesystem>
#include <optional>
#include <vector>

#include "engine/platform/Location.h"

namespace engine {

// A computer does not move, so here the player walks with the arrow keys or WASD (with Shift he runs), to a
// goal, or along a recorded route.
class Walker : public Location {
 public:
  static constexpr double walking = 8, running = 24;  // metres a second

  ~Walker() override;

  // A device stays where it was left: from now on this file tells where.
  void keepPlace(std::filesystem::path file);

  // A route file has a line for each place: seconds since its start, latitude, longitude. Throws with file
  // and line.
  void follow(const std::filesystem::path& route);
  // Straight there. It ends the route; keys end both.
  void walkTo(GeoPoint goal) override { walkTo(goal, running); }
  void walkTo(GeoPoint goal, double metresPerSecond);
  std::optional<GeoPoint> goal() const override { return goal_; }
  bool steerable() const override { return true; }
  bool underWay() const override { return moved_ || goal_ || !route_.empty(); }
  double metresWalked() const override { return walked_; }

  void step(float seconds) override;

 private:
  struct Mark {
    double time;
    GeoPoint place;
  };
  void writePlace();
  void followRoute(double seconds);
  void approachGoal(double seconds);

  std::vector<Mark> route_;
  double time_ = 0, walked_ = 0, speed_ = running;
  std::optional<GeoPoint> goal_;
  bool moved_ = false;  // in the last step

  std::filesystem::path file_;  // of the place; empty: none
  GeoPoint written_;
  double sinceWritten_ = 0;
};

}  // namespace engine
