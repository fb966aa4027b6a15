/*
 * Carries out a play script: play() reads the lines, step() splits each into a verb and its
 * arguments and turns it into touches, keys or waits of the ScriptedPlayer. The waits run frames
 * until a condition on the world or the game state holds, or a limit of frames is reached.
 * Failures travel as exceptions up to play(), which adds the file and the line number.
 */
#include "game/scenes/PlayScript.h"

#include <fstream>
#include <optional>
#include <sstream>

#include "engine/platform/linux/Walker.h"
#include "game/core/GameManager.h"
#include "game/map/MapTouches.h"
#include "game/scenes/App.h"

namespace Orvane {
namespace {

constexpr int timeoutFrames = 1800;  // one minute

// The index in the table is cast to STATE, so the table must keep the order of the enum's values:
// "MAP" stands at index 4 and gives the state with the value 4.
StateManager::STATE stateNamed(const std::string& name) {
  constexpr const char* names[] = {"NONE",   "INIT",   "INITEVENT", "MYPAGE", "MAP",
                                   "BATTLE", "RESULT", "UI",        "ERROR",  "EXIT"};
  for (int i = 0; i < static_cast<int>(std::size(names)); ++i)
    if (name == names[i]) return static_cast<StateManager::STATE>(i);
  throw ScriptFailure("there is no state " + name);
}

// findText() throws when nothing shows the text. Here that becomes a plain false, so that a wait
// can ask again in the next frame.
bool shows(const std::string& text) {
  try {
    ScriptedPlayer::findText(text);
    return true;
  } catch (const ScriptFailure&) {
    return false;
  }
}

// Where a finger touches the nearest actor of this kind. Those outside the window or under a menu are out of its reach.
std::optional<Vec2> nearestActor(const std::string& kind) {
  // Two opposite corners of the screen, turned into world coordinates, give the window in which an
  // actor can be touched.
  const Vec2 low = input().toWorld({}), high = input().toWorld(input().screen());
  const Rect window{low.x, low.y, high.x - low.x, high.y - low.y};
  std::optional<Vec2> nearest;
  for (const Object* actor : world().allTagged(kind)) {
    const Vec2 at = actor->toWorld()({0, 24});
    // Near means near the world's origin, as length() measures from there: a touch point at (30,
    // 40) has the length 50 and wins over one at (0, 60).
    if (window.contains(at) && !MapTouches::isCovered(at) && (!nearest || at.length() < nearest->length()))
      nearest = at;
  }
  return nearest;
}

}  // namespace

// Passes no screen; save() makes a hidden one when the first picture is wanted.
PlayScript::PlayScript(App& app, std::filesystem::path shots)
    : PlayScript(
          app, std::move(shots), [&app] { app.frame(); }, nullptr) {}

PlayScript::PlayScript(App& app, std::filesystem::path shots, std::function<void()> frame,
                       std::shared_ptr<Screen> screen)
    : app_(app), player_(std::move(frame)), shots_(std::move(shots)), screen_(std::move(screen)) {}

void PlayScript::play(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw ScriptFailure("no script " + file.string());
  std::string line;
  // The try block is the loop's body, so `number` is still that of the failing line when the error
  // is caught. When the app is over, the remaining lines are skipped without an error.
  for (int number = 1; std::getline(in, line) && !app_.over(); ++number) try {
      step(line);
    } catch (const std::exception& error) {
      throw ScriptFailure(file.string() + ":" + std::to_string(number) + ": " + error.what());
    }
}

void PlayScript::step(const std::string& line) {
  if (line.empty() || line.starts_with('#')) return;
  // Splits at the first space only, so "tap A B" gives the verb "tap" and the rest "A B". Without
  // a space, as in "back", both limits fall on the line's end and the rest is empty.
  const std::size_t gap = std::min(line.find(' '), line.size());
  const std::string verb = line.substr(0, gap), rest = line.substr(std::min(gap + 1, line.size()));
  std::istringstream words(rest);
  const auto word = [&words] {
    std::string next;
    words >> next;
    return next;
  };
  const auto number = [&words] {
    float next = 0;
    if (!(words >> next)) throw ScriptFailure("a number is missing");
    return next;
  };

  if (verb == "tap") {
    player_.tapPath(rest);
  } else if (verb == "tap-text") {
    player_.tapText(rest);
  } else if (verb == "hold") {
    // Read in a statement of its own, because C++ leaves the order of evaluating arguments open
    // and word() and number() take from the same stream. A path that is read this way can't
    // contain spaces.
    const std::string path = word();
    player_.holdPath(path, number());
  } else if (verb == "drag") {
    const std::string path = word();
    const float x = number(), y = number();
    player_.dragPath(path, {x, y});
  } else if (verb == "type") {
    player_.type(rest);
  } else if (verb == "back") {
    player_.pressBack();
  } else if (verb == "wait") {
    player_.wait(static_cast<int>(number()));
  } else if (verb == "walk") {
    engine::GeoPoint goal;
    if (!(words >> goal.latitude >> goal.longitude)) throw ScriptFailure("a place is missing");
    // Throws std::bad_cast when the location in use is not a Walker; play() reports it like other
    // failures.
    auto& walker = dynamic_cast<engine::Walker&>(engine::Location::instance());
    walker.walkTo(goal);
    player_.waitFor(
        "the end of the way", [&walker] { return !walker.underWay(); }, timeoutFrames * 10);
  } else if (verb == "until") {
    player_.waitFor(
        rest.c_str(), [&rest] { return world().find(rest) != nullptr; }, timeoutFrames);
    player_.wait(1);  // a new object can't be touched in its first frame
  } else if (verb == "read") {
    const auto guide = [] { return world().find("NaviWindow(Clone)") != nullptr; };
    player_.waitFor("the guide", guide, timeoutFrames);
    int silence = 0;  // in frames; another talk may follow, such as a season's greeting
    player_.waitFor(
        "the guide's last page",
        [&] {
          // The condition also does the work: while the guide is there it taps and resets the
          // count. A gap of 20 frames between two talks therefore doesn't end the step; 30 frames
          // in a row do.
          silence = guide() ? 0 : silence + 1;
          if (silence == 0) player_.tapAt({0, -330});
          return silence == 30;
        },
        timeoutFrames);
  } else if (verb == "tap-nearest") {
    std::optional<Vec2> at;
    // The condition leaves the point in `at`, so the tap goes to where the actor was at the last
    // check.
    player_.waitFor(
        rest.c_str(), [&] { return (at = nearestActor(rest)).has_value(); }, timeoutFrames);
    player_.tapAt(*at);
  } else if (verb == "strike") {
    for (int taps = static_cast<int>(number()); taps > 0; --taps) player_.tapAt({0, 60}), player_.wait(4);
  } else if (verb == "gone") {
    player_.waitFor(
        rest.c_str(), [&rest] { return world().find(rest) == nullptr; }, timeoutFrames);
  } else if (verb == "until-text") {
    player_.waitFor(
        rest.c_str(), [&rest] { return shows(rest); }, timeoutFrames);
  } else if (verb == "state") {
    // Looked up before the wait, so that a misspelt name fails at once and not after the timeout.
    const auto wanted = stateNamed(rest);
    player_.waitFor(
        rest.c_str(), [wanted] { return game().state.state == wanted; }, timeoutFrames);
  } else if (verb == "save") {
    save(rest);
  } else if (verb == "save-small") {
    save(rest, true);
  } else {
    throw ScriptFailure("there is no step \"" + verb + "\"");
  }
}

void PlayScript::save(const std::string& name, bool small) {
  // Made once and kept for later pictures; a script that saves none opens no screen.
  if (!screen_)
    screen_ = std::make_shared<Screen>(Screen::Options{.title = "play", .visible = false, .vsync = false});
  const auto picture = screen_->shot(world());
  const auto png = (small ? picture->half() : *picture).encodePng();
  const std::filesystem::path file = shots_ / (name + ".png");
  // The name may contain folders, as in "home/start".
  std::filesystem::create_directories(file.parent_path());
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
  // One check is enough for opening, writing and flushing, because a stream that has failed stays
  // failed.
  if (!out.flush()) throw ScriptFailure("cannot write " + file.string());
}

}  // namespace Orvane
