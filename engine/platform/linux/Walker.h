#pragma once
#include <filesystem>
#include <optional>
#include <vector>

#include "engine/platform/Location.h"

namespace engine {

// A computer does not move, so here the player walks with the arrow keys (with Shift he runs), or towards the
// mouse while its second button is held; or a recorded route is walked.
class Walker : public Location {
 public:
  static constexpr double walking = 4, running = 20;  // metres a second

  // A route file has a line for each place: seconds since its start, latitude, longitude. Throws with file
  // and line.
  void follow(const std::filesystem::path& route);
  // Straight there. Keys and mouse end it, and the route.
  void walkTo(GeoPoint goal, double metresPerSecond = running);
  bool underWay() const { return goal_ || !route_.empty(); }

  void step(float seconds) override;

 private:
  struct Mark {
    double time;
    GeoPoint place;
  };
  void followRoute(double seconds);
  void approachGoal(double seconds);

  std::vector<Mark> route_;
  double time_ = 0, speed_ = running;
  std::optional<GeoPoint> goal_;
};

}  // namespace engine
