#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/object/Ref.h"
#include "engine/object/Step.h"

namespace engine {

class Object;
class World;

enum class Ease {
  linear,
  inQuad,
  outQuad,
  inOutQuad,
  inCubic,
  outCubic,
  inOutCubic,
  inQuart,
  outQuart,
  inOutQuart,
  inQuint,
  outQuint,
  inCirc,
  outCirc,
  outSine,
  inExpo,
  outExpo,
  inOutExpo,
  inBack,
  outBack,
};
float eased(Ease ease, float t);

// A value moving in time, by handle: tween(host, 0, 1, 0.3f, step).ease(Ease::outQuad).then(done).
// It takes its first step in the frame's tween phase with the first value, ends silently with its host, and
// goes on in game time. Copies mean the same tween. A step routine may await it:
//   co_await moveX(*bar, 0, 0.3f).ease(Ease::outQuad);
class Tween : public detail::AwaitsEnd<Tween> {
 public:
  Tween() = default;
  Tween ease(Ease ease) const;
  Tween delay(float seconds) const;
  Tween onStart(std::function<void()> call) const;  // after the delay, before the first step
  Tween then(std::function<void()> done) const;     // several are called in their order
  Tween pingPong(int turns = -1) const;             // back and forth; one way is a turn, -1 never ends
  Tween loop(int turns = -1) const;                 // from the start again
  Tween realTime() const;                           // not slowed by the time scale
  Tween paused() const;                             // waits for resume()

  void pause() const;
  void resume() const;
  void cancel() const;  // leaves the value where it is; `then` is not called
  bool running() const;
  std::uint64_t id() const { return id_; }

 private:
  friend class TweenRunner;
  friend Tween after(Object&, float, std::function<void()>);
  friend Tween every(Object&, float, std::function<void(std::int64_t)>);
  Tween asTimer() const;
  explicit Tween(std::uint64_t id) : id_(id) {}
  std::uint64_t id_ = 0;
};

using TweenStep = std::function<void(float)>;
Tween tween(Object& host, float from, float to, float seconds, TweenStep step);
void cancelTweens(Object& host);  // but not its timers (after, every)

// The common moves of an object. Each starts from its present value.
Tween moveX(Object& object, float localX, float seconds);
Tween moveY(Object& object, float localY, float seconds);
Tween moveTo(Object& object, float localX, float localY, float seconds);
Tween moveAnchoredX(Object& object, float x, float seconds);
Tween scaleTo(Object& object, float scale, float seconds);
Tween scaleY(Object& object, float scale, float seconds);

// One call later, and a call at every interval (with the count of calls so far, from 0); 0 seconds is the
// next frame.
Tween after(Object& host, float seconds, std::function<void()> call);
Tween every(Object& host, float seconds, std::function<void(std::int64_t tick)> call);

// Holds and advances a world's tweens.
class TweenRunner {
 public:
  explicit TweenRunner(World& world);
  ~TweenRunner();
  void update(float gameSeconds, float realSeconds);
  Tween add(Object& host, float from, float to, float seconds, TweenStep step);

 private:
  friend class Tween;

  friend void cancelTweens(Object&);
  struct Record;
  Record* find(std::uint64_t id) const;
  void advance(Record& record, float seconds);

  World& world_;
  std::vector<std::unique_ptr<Record>> records_;
  std::uint64_t lastId_ = 0;
};

}  // namespace engine
