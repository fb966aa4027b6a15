#pragma once
#include <optional>

#include "game/map/GeoPos.h"

namespace Orvane {

// Asks the device for one fix at a time: the longer nothing happens, the rarer and the coarser, which spares
// the battery. A player who is steered by keys, goal or route is asked for in every frame.
class LocationPoll {
 public:
  void StartGPS();
  void StopGPS();  // not before it has given a fix
  void RestartGPS();
  // Something has happened: the next fix is wanted in two seconds.
  void initGPSInterval();
  void countDown(float seconds);

  // The fix, when one has come.
  std::optional<GeoPos> read(float seconds);
  // The service has failed since its last fix.
  bool isLost() const { return lost_; }

 private:
  void stop();

  static constexpr float GPSDistanceMin = 5, GPSDistanceMax = 300, plusGPSDistance = 5;  // metres
  static constexpr float maxInterval = 60, failedInterval = 1;                           // seconds

  bool bGpsActive = false, delivered_ = false, lost_ = false;
  float GPSCurrentDistance = GPSDistanceMin;
  float baseInterval = 1, timeleft = 2, failedTime = failedInterval;
};

}  // namespace Orvane
