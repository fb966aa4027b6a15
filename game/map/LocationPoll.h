#pragma once
#include <optional>

#include "game/map/GeoPos.h"

namespace Orvane {

// Requests one location fix at a time. The longer the player stays idle, the rarer and coarser the fixes
// become, to save the battery. A player who is steered by keys, a goal or a route is followed in every frame.
class LocationPoll {
 public:
  void StartGPS();
  void StopGPS();  // has no effect before the first fix
  void RestartGPS();
  // Call after any activity: the next fix is requested in two seconds.
  void initGPSInterval();
  void countDown(float seconds);

  // Returns the new fix, if there is one.
  std::optional<GeoPos> read(float seconds);
  // True when the location service has failed since its last fix.
  bool isLost() const { return lost_; }

 private:
  void stop();

  static constexpr float GPSDistanceMin = 5, GPSDistanceMax = 300, plusGPSDistance = 5;  // metres
  static constexpr float maxInterval = 60, failedInterval = 1;                           // seconds

  bool isActive_ = false, delivered_ = false, lost_ = false;
  float distance_ = GPSDistanceMin;
  float interval_ = 1, timeLeft_ = 2, failedTime_ = failedInterval;
};

}  // namespace Orvane
