/*
 * Converts between degrees and metres on a locally flat earth and simulates a location device.
 * step() copies the set place into the last fix once the device is started, allowed and working.
 */
#include "engine/platform/Location.h"

#include <cmath>
#include <numbers>

namespace engine {
namespace {

constexpr double metresPerDegree = 40'030'000.0 / 360;

double width(double latitude) { return std::cos(latitude * std::numbers::pi / 180); }

std::unique_ptr<Location>& current() {
  static std::unique_ptr<Location> location = std::make_unique<Location>();
  return location;
}

}  // namespace

double metresBetween(GeoPoint a, GeoPoint b) {
  // The remainder takes the short way across the date line: from 179.9 to -179.9 is 0.2 degrees,
  // not -359.8.
  return std::hypot(b.latitude - a.latitude,
                    std::remainder(b.longitude - a.longitude, 360) * width(a.latitude)) *
         metresPerDegree;
}

GeoPoint moved(GeoPoint from, double metresEast, double metresNorth) {
  return {from.latitude + metresNorth / metresPerDegree,
          from.longitude + metresEast / metresPerDegree / width(from.latitude)};
}

Location& Location::instance() { return *current(); }
// Destroys the previous object, so references from instance() become invalid.
void Location::use(std::unique_ptr<Location> location) { current() = std::move(location); }

void Location::start(float /*accuracy*/, float distance) {
  if (started_) return;
  started_ = true;
  found_ = false;
  distance_ = distance;
}

Location::Status Location::status() const {
  if (!started_) return Status::stopped;
  if (broken || !enabledByUser) return Status::failed;
  return found_ ? Status::running : Status::initializing;
}

void Location::step(float) {
  if (!started_ || broken || !enabledByUser) return;
  // Compares with the last fix, not the last step, so slow movement adds up: with a distance of
  // 10, a place 6 m away is ignored and one 12 m away is taken.
  if (!found_ || metresBetween(last_, place_) >= static_cast<double>(distance_)) last_ = place_;
  found_ = true;
}

}  // namespace engine
