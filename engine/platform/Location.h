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

// The device's location. After start() it looks for a first fix and then keeps running; after stop() the last
// fix stays. This base class reports the place that a test sets; a device derives its own class.
class Location {
 public:
  enum class Status { stopped, initializing, running, failed };

  static Location& instance();
  static void use(std::unique_ptr<Location> location);

  virtual ~Location() = default;

  // `accuracy`: how exact the fix should be. `distance`: how far the device must move before there is a new
  // fix. Both in metres.
  void start(float accuracy = 10, float distance = 10);
  void stop() { started_ = false; }
  Status status() const;
  GeoPoint last() const { return last_; }

  // False when the player has forbidden the game to use the location.
  bool enabledByUser = true;
  // True when the device can't determine its location.
  bool broken = false;

  // To be called once a frame.
  virtual void step(float seconds);
  // Where the device really is, even while stopped.
  void setPlace(GeoPoint place) { place_ = place; }
  GeoPoint place() const { return place_; }

  // For a desktop, which does not move and whose player is steered by keys and clicks.
  virtual bool steerable() const { return false; }
  virtual bool underWay() const { return false; }
  virtual void walkTo(GeoPoint /*goal*/) {}
  virtual std::optional<GeoPoint> goal() const { return {}; }
  virtual double metresWalked() const { return 0; }
  // Degrees by which the map is turned, counter-clockwise, so that the up key walks up on the screen.
  float viewAngle = 0;

 private:
  bool started_ = false, found_ = false;
  float distance_ = 0;
  GeoPoint place_{35.6812, 139.7671}, last_;  // a station in the middle of Tokyo
};

}  // namespace engine
