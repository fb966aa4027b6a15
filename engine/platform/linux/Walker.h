#pragma once
#include <filesystem>
#include <optional>
#include <vector>

#include "engine/platform/Location.h"

namespace engine {

// The location of a computer, which does not move: the player walks with the arrow keys or WASD (Shift runs),
// to a goal, or along a recorded route.
class Walker : public Location {
 public:
  static constexpr double walking = 8, running = 24;  // metres a second

  ~Walker() override;

  // Starts at the place stored in this file, and keeps storing the current place there.
  void keepPlace(std::filesystem::path file);

  // Follows a route file. Each line holds the seconds since the start, a latitude and a longitude. Throws
  // with file and line when one is wrong.
  void follow(const std::filesystem::path& route);
  // Walks straight to the goal. This ends the route; pressing a walking key ends both.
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

  std::filesystem::path file_;  // stores the place; empty: not stored
  GeoPoint written_;
  double sinceWritten_ = 0;
};

}  // namespace engine
