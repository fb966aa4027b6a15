#pragma once
#include <memory>
#include <optional>

namespace engine {

// A place on the earth, in degrees.
struct GeoPoint {
  double latitude = 0, longitude = 0;
  friend bool operator==(GeoPoint, GeoPoint) = default;
};
// A flat earth is good enough for the few kilometres of a walk.
double metresBetween(GeoPoint a, GeoPoint b);
GeoPoint moved(GeoPoint from, double metresEast, double metresNorth);

// Where the device is. After start() it looks for a first fix and then runs; while it is stopped the last fix
// stays. Used as it stands it is what a test says; a device derives its own.
class Location {
 public:
  enum class Status { stopped, initializing, running, failed };

  static Location& instance();
  static void use(std::unique_ptr<Location> location);

  virtual ~Location() = default;

  // Wanted: a fix this exact, and a new one when the device has moved so far, in metres.
  void start(float accuracy = 10, float distance = 10);
  void stop() { started_ = false; }
  Status status() const;
  GeoPoint last() const { return last_; }

  // The player may forbid the game to know.
  bool enabledByUser = true;
  // The device cannot tell.
  bool broken = false;

  // Once a frame.
  virtual void step(float seconds);
  // Where the device really is, whether or not anybody asks.
  void setPlace(GeoPoint place) { place_ = place; }
  GeoPoint place() const { return place_; }

  // For a device that does not move, and whose player is steered.
  virtual bool steerable() const { return false; }
  virtual bool underWay() const { return false; }
  virtual void walkTo(GeoPoint /*goal*/) {}
  virtual std::optional<GeoPoint> goal() const { return {}; }
  virtual double metresWalked() const { return 0; }
  float viewAngle = 0;  // degrees by which the map is turned, counter-clockwise: "up" is up on the screen

 private:
  bool started_ = false, found_ = false;
  float distance_ = 0;
  GeoPoint place_{35.6812, 139.7671}, last_;  // a station in the middle of Tokyo
};

}  // namespace engine
