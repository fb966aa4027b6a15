/*
 * Turns held keys, a goal or a timed route into a changing place. Each step() uses one of them:
 * keys come first and cancel the other two, then the goal, then the route. step() compares the
 * place before and after to count metres and set moved_. After keepPlace(), step() and the
 * destructor also write the place to a file.
 */
#include "engine/platform/linux/Walker.h"

#include <cmath>
#include <fstream>
#include <iomanip>
#include <sstream>
#include <stdexcept>

#include "engine/input/Input.h"

namespace engine {
namespace {

// The direction on the screen in which the pressed keys lead.
Vec2 wanted(const Input& input) {
  if (input.focus()) return {};  // the keys go to a text field
  const auto held = [&](int arrow, int letter) {
    return input.keyHeld(arrow) || input.keyHeld(letter) ? 1.f : 0.f;
  };
  return {held(key::right, 'd') - held(key::left, 'a'), held(key::up, 'w') - held(key::down, 's')};
}

}  // namespace

Walker::~Walker() { writePlace(); }

void Walker::keepPlace(std::filesystem::path file) {
  file_ = std::move(file);
  GeoPoint kept;
  if (std::ifstream(file_) >> kept.latitude >> kept.longitude && std::abs(kept.latitude) < 85 &&
      std::abs(kept.longitude) <= 180)
    setPlace(kept);
  written_ = place();
}

void Walker::writePlace() {
  sinceWritten_ = 0;
  if (file_.empty() || written_ == place()) return;
  written_ = place();
  // Written under another name and then renamed, because the game may be killed at any moment.
  const std::filesystem::path fresh = file_.string() + ".new";
  std::error_code failed;
  // The flush is part of the condition, so a full disk is noticed before the rename and the old
  // file stays.
  if (std::ofstream(fresh) << std::setprecision(12) << written_.latitude << ' ' << written_.longitude << '\n'
                           << std::flush)
    std::filesystem::rename(fresh, file_, failed);
}

void Walker::follow(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error("no route " + file.string());
  // Collected apart from route_, so that a bad line throws and leaves the current route unchanged.
  std::vector<Mark> route;
  std::string line;
  for (int number = 1; std::getline(in, line); ++number) {
    if (line.empty() || line.starts_with('#')) continue;
    std::istringstream words(line);
    Mark mark{};
    // Times must rise strictly, because followRoute() divides by the time between two marks.
    if (!(words >> mark.time >> mark.place.latitude >> mark.place.longitude) ||
        (!route.empty() && mark.time <= route.back().time))
      throw std::runtime_error(file.string() + ":" + std::to_string(number) +
                               ": no later time with a latitude and a longitude");
    route.push_back(mark);
  }
  if (route.empty()) throw std::runtime_error(file.string() + ": an empty route");
  route_ = std::move(route);
  time_ = route_.front().time;
  setPlace(route_.front().place);
}

void Walker::walkTo(GeoPoint goal, double metresPerSecond) {
  route_.clear();
  goal_ = goal;
  speed_ = metresPerSecond;
}

void Walker::step(float seconds) {
  const GeoPoint before = place();
  // Turned by the view angle, so that the up key still leads up the screen when the view is
  // turned.
  const Vec2 way = Affine::place({}, -viewAngle, {1, 1})(wanted(input()));
  if (way != Vec2()) {
    route_.clear();
    goal_.reset();
    const double metres = (input().keyHeld(key::shift) ? running : walking) * static_cast<double>(seconds);
    // Length 1 keeps diagonals from being faster: walking for 0.5 s covers 4 metres, or about 2.83
    // on each axis in an unturned view.
    const Vec2 step = way / way.length();
    setPlace(moved(place(), static_cast<double>(step.x) * metres, static_cast<double>(step.y) * metres));
  } else if (goal_) {
    approachGoal(static_cast<double>(seconds));
  } else if (!route_.empty()) {
    followRoute(static_cast<double>(seconds));
  }
  walked_ += metresBetween(before, place());
  moved_ = place() != before;
  // Stores the place every ten seconds too, in case the game is killed.
  if ((sinceWritten_ += static_cast<double>(seconds)) > 10) writePlace();
  Location::step(seconds);
}

void Walker::approachGoal(double seconds) {
  // The part of the remaining way done in this step: 24 metres a second for 0.5 s with 100 metres
  // left give 0.12.
  const double left = metresBetween(place(), *goal_), share = speed_ * seconds / left;
  if (share >= 1 || left <= 0) {
    setPlace(*goal_);
    goal_.reset();
    return;
  }
  // remainder() takes the short way across the 180th meridian: from 179 to -179 the difference is
  // 2, not -358.
  setPlace({place().latitude + (goal_->latitude - place().latitude) * share,
            place().longitude + std::remainder(goal_->longitude - place().longitude, 360) * share});
}

void Walker::followRoute(double seconds) {
  // Drops the marks already passed. With marks at 0, 10 and 20 seconds and a time of 12, the one
  // at 10 comes to the front, and the share below is 0.2.
  time_ += seconds;
  while (route_.size() > 1 && route_[1].time <= time_) route_.erase(route_.begin());
  const Mark& from = route_.front();
  if (route_.size() == 1) {
    setPlace(from.place);
    route_.clear();
    return;
  }
  const Mark& to = route_[1];
  const double share = (time_ - from.time) / (to.time - from.time);
  setPlace({from.place.latitude + (to.place.latitude - from.place.latitude) * share,
            from.place.longitude + (to.place.longitude - from.place.longitude) * share});
}

}  // namespace engine
