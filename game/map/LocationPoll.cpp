#include "game/map/LocationPoll.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/Location.h"

namespace Orvane {

using engine::Location;

void LocationPoll::StartGPS() {
  if (bGpsActive) return;
  bGpsActive = true;
  delivered_ = false;
  Location::instance().start(GPSCurrentDistance, 1);
}

void LocationPoll::StopGPS() {
  if (delivered_) stop();
}

void LocationPoll::stop() {
  bGpsActive = false;
  Location::instance().stop();
}

void LocationPoll::RestartGPS() {
  StopGPS();
  StartGPS();
}

void LocationPoll::initGPSInterval() {
  timeleft = 2;
  baseInterval = 1;
  GPSCurrentDistance = GPSDistanceMin;
}

void LocationPoll::countDown(float seconds) {
  if (Location::instance().underWay() && !lost_) {
    initGPSInterval();
    return StartGPS();
  }
  timeleft -= seconds;
  if (timeleft > 0) return;
  timeleft = baseInterval = std::min(maxInterval, 2 * baseInterval);
  if (GPSCurrentDistance > GPSDistanceMax) GPSCurrentDistance = GPSDistanceMin;
  if (baseInterval > 3) GPSCurrentDistance += plusGPSDistance;
  RestartGPS();
}

std::optional<GeoPos> LocationPoll::read(float seconds) {
  const Location& device = Location::instance();
  if (device.status() == Location::Status::failed) {
    failedTime -= seconds;
    if (failedTime > 0) return {};
    failedTime = failedInterval;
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
