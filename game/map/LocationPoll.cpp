/*
 * Switches the location service on for one fix and off again: read() hands out the fix and stops
 * the service, and countDown() decides when it starts next.
 */
#include "game/map/LocationPoll.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/Location.h"

namespace Orvane {

using engine::Location;

void LocationPoll::StartGPS() {
  if (isActive_) return;
  isActive_ = true;
  delivered_ = false;
  Location::instance().start(distance_, 1);
}

void LocationPoll::StopGPS() {
  if (delivered_) stop();
}

void LocationPoll::stop() {
  isActive_ = false;
  Location::instance().stop();
}

void LocationPoll::RestartGPS() {
  StopGPS();
  StartGPS();
}

void LocationPoll::initGPSInterval() {
  timeLeft_ = 2;
  interval_ = 1;
  distance_ = GPSDistanceMin;
}

void LocationPoll::countDown(float seconds) {
  // A lost service is left to the timer, not restarted in every frame.
  if (Location::instance().underWay() && !lost_) {
    initGPSInterval();
    return StartGPS();
  }
  timeLeft_ -= seconds;
  if (timeLeft_ > 0) return;
  // After a reset, the intervals become 2, 4, 8, 16, 32 and 60 seconds; from the 4 second step on,
  // the distance grows by 5 metres each time.
  timeLeft_ = interval_ = std::min(maxInterval, 2 * interval_);
  if (distance_ > GPSDistanceMax) distance_ = GPSDistanceMin;
  if (interval_ > 3) distance_ += plusGPSDistance;
  // A request that still waits for its fix simply continues, as StopGPS() then does nothing and
  // StartGPS() returns early.
  RestartGPS();
}

std::optional<GeoPos> LocationPoll::read(float seconds) {
  const Location& device = Location::instance();
  if (device.status() == Location::Status::failed) {
    failedTime_ -= seconds;
    if (failedTime_ > 0) return {};
    failedTime_ = failedInterval;
    lost_ = true;
    initGPSInterval();
    stop();  // even without a fix, because StartGPS() only starts a stopped service
  }
  if (device.status() != Location::Status::running) return {};
  delivered_ = true;
  lost_ = false;
  StopGPS();
  // The map projection does not reach the poles.
  constexpr double farthest = 85;
  return GeoPos{std::clamp(device.last().latitude, -farthest, farthest),
                std::remainder(device.last().longitude, 360)};
}

}  // namespace Orvane
