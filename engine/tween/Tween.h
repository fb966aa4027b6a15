#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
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

// A value that changes over time, as a handle: tween(host, 0, 1, 0.3f, step).ease(Ease::outQuad).then(done).
// The first step comes in the frame's tween phase, with the start value. A tween ends without a callback when
// its host is destroyed, and runs in game time. Copies refer to the same tween. A step routine may await it:
//   co_await moveX(*bar, 0, 0.3f).ease(Ease::outQuad);
class Tween : public detail::AwaitsEnd<Tween> {
 public:
  Tween() = default;
  Tween ease(Ease ease) const;
  Tween delay(float seconds) const;
  // May be called several times; the callbacks run in that order.
  Tween then(std::function<void()> done) const;
  // Back and forth; each way counts as a turn, -1 never ends.
  Tween pingPong(int turns = -1) const;
  Tween loop(int turns = -1) const;  // begins again at the start value after each turn
  Tween realTime() const;            // not slowed by the time scale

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

// What a tween does with its value.
class TweenStep : public std::function<void(float)> {
 public:
  TweenStep() = default;
  template <class F>
  requires(!std::is_same_v<std::remove_cvref_t<F>, TweenStep> && std::is_invocable_v<F&, float>)
      TweenStep(F&& step)
      : function(std::forward<F>(step)) {
    static_assert(
        std::is_lvalue_reference_v<F> || std::is_trivially_destructible_v<F>,
        "a lambda that is written in the call captures Refs, raw pointers or numbers: g++ 12 "
        "destroys other captures twice when the tween is awaited. Give it a name on the line before");
  }
};
Tween tween(Object& host, float from, float to, float seconds, TweenStep step);
void cancelTweens(Object& host);  // except for timers (after, every)

// Common movements of an object, each starting from its present value.
Tween moveX(Object& object, float localX, float seconds);
Tween moveY(Object& object, float localY, float seconds);
Tween moveTo(Object& object, float localX, float localY, float seconds);
Tween moveAnchoredX(Object& object, float x, float seconds);
Tween scaleTo(Object& object, float scale, float seconds);
Tween scaleY(Object& object, float scale, float seconds);

// Timers: one call after a delay, or a call at every interval, with the number of earlier calls. 0 seconds
// means the next frame.
Tween after(Object& host, float seconds, std::function<void()> call);
Tween every(Object& host, float seconds, std::function<void(std::int64_t tick)> call);

// Holds and advances all tweens of a world.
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
