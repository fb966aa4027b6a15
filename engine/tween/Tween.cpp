/*
 * Runs tweens and timers from one list of records. A Tween handle holds just an id and looks its
 * record up at each call, so a handle to a finished tween does nothing. Once per frame update()
 * gives each record its time, and advance() turns that into completed turns, a value, the step
 * call and finally the callbacks. Ending a tween merely sets a flag; records are erased after the
 * loop, so callbacks may start or cancel tweens. The movement functions and timers below are all
 * built on tween().
 */
#include "engine/tween/Tween.h"

#include <cmath>
#include <numbers>

#include "engine/object/World.h"

namespace engine {

// Each record is allocated on its own, so references to it hold when a callback adds a tween and
// the list of pointers grows.
struct TweenRunner::Record {
  Record(std::uint64_t id, Object& host, float from, float to, float seconds, TweenStep step)
      : id(id), host(host), from(from), to(to), seconds(seconds), step(std::move(step)) {}
  std::uint64_t id;
  Ref<Object> host;
  float from, to, seconds;
  TweenStep step;
  Ease ease = Ease::linear;
  // The delay counts down first; elapsed is then the time within the present turn.
  float delay = 0, elapsed = 0;
  // The turns still to do, lowered as they complete. Zero or less runs without end.
  int turns = 1;
  bool back = false, realTime = false, begun = false, ended = false;
  std::vector<std::function<void()>> then;
  // A timer calls `step` once for each completed interval, also several times in a long frame.
  bool timer = false;
};

TweenRunner::TweenRunner(World& world) : world_(world) {}
TweenRunner::~TweenRunner() = default;

void TweenRunner::update(float gameSeconds, float realSeconds) {
  // The count is fixed before the loop, so tweens that are added by a callback wait for the next
  // update.
  for (std::size_t i = 0, count = records_.size(); i < count; ++i) {
    Record& record = *records_[i];
    if (!record.host) record.ended = true;
    if (!record.ended)
      world_.guard(record.host.get(), "tween",
                   [&] { advance(record, record.realTime ? realSeconds : gameSeconds); });
  }
  std::erase_if(records_, [](const auto& record) { return record->ended; });
}

void TweenRunner::advance(Record& record, float seconds) {
  if (record.delay > 0) {
    record.delay -= seconds;
    // The tolerance absorbs the rounding of many small subtractions, which could otherwise cost
    // one more frame.
    if (record.delay > 1e-5f) return;
    record.delay = 0;
  }
  if (!record.begun) {
    record.begun = true;
    // The first step shows the start value, so this frame's time is not counted.
    seconds = 0;
  }
  record.elapsed += seconds;
  float way = record.seconds > 0 ? record.elapsed / record.seconds : 1;
  int over = 0;  // completed turns
  if (way >= 1 - 1e-5f) {
    // With turns of 0.5 seconds and 1.3 elapsed, way is 2.6 and two turns are complete. A turn of
    // no length counts as one per update, which also keeps the division away from zero.
    over = record.seconds > 0 ? std::max(1, static_cast<int>(way + 1e-5f)) : 1;
    if (record.turns > 0) over = std::min(over, record.turns);
  }
  const bool last = record.turns > 0 && over >= record.turns;
  const bool odd = record.back && over % 2 == 1;
  if (over > 0 && !last) {
    // The surplus time is kept, so that loops don't drift: in the example 0.3 seconds remain and
    // way becomes 0.6.
    record.elapsed -= static_cast<float>(over) * record.seconds;
    way = record.seconds > 0 ? record.elapsed / record.seconds : 0;
    if (record.turns > 0) record.turns -= over;
    // After an odd number of turns back and forth, the next one runs the other way.
    if (odd) std::swap(record.from, record.to);
  } else if (last) {
    way = 1;
    // An even number of turns ends where the present turn began. With pingPong(2) from 0 to 1 in
    // one long frame, the swap makes the final value 0.
    if (record.back && over % 2 == 0) std::swap(record.from, record.to);
    record.ended = true;  // before the callbacks, because they may ask running() or start the next tween
  }
  // A finished tween takes the end value itself, so neither rounding nor the easing curve can miss
  // it.
  const float value =
      way >= 1 ? record.to : record.from + (record.to - record.from) * eased(record.ease, way);
  // A tween needs just its newest value, so it steps once even if several turns passed in the
  // frame.
  if (record.step && !record.timer) record.step(value);
  // An earlier call may have cancelled the timer or destroyed its host.
  for (int turn = 0; record.step && record.timer && turn < over; ++turn)
    if (!record.ended && !record.host->dying()) record.step(value);
  if (last)
    for (std::size_t i = 0; i < record.then.size(); ++i) record.then[i]();
}

// Records that have ended count as gone, though they stay in the list until update() erases them.
TweenRunner::Record* TweenRunner::find(std::uint64_t id) const {
  for (const auto& record : records_)
    if (record->id == id && !record->ended) return record.get();
  return nullptr;
}

Tween TweenRunner::add(Object& host, float from, float to, float seconds, TweenStep step) {
  // Ids start at 1, which leaves 0 for a handle without a tween.
  records_.push_back(std::make_unique<Record>(++lastId_, host, from, to, seconds, std::move(step)));
  return Tween(lastId_);
}

Tween tween(Object& host, float from, float to, float seconds, TweenStep step) {
  return host.world().tweens().add(host, from, to, seconds, std::move(step));
}

void cancelTweens(Object& host) {
  for (const auto& record : host.world().tweens().records_)
    if (record->host == Ref<Object>(host) && !record->timer) record->ended = true;
}

// Changes the tween's record if it still runs, and returns the handle for the next call.
#define CHANGE(statement)                          \
  if (auto* record = world().tweens().find(id_)) { \
    statement;                                     \
  }                                                \
  return *this

Tween Tween::asTimer() const { CHANGE(record->timer = true); }
Tween Tween::ease(Ease ease) const { CHANGE(record->ease = ease); }
Tween Tween::delay(float seconds) const { CHANGE(record->delay = seconds); }
// Has no effect on a tween that has ended: the callback is dropped, not called.
Tween Tween::then(std::function<void()> done) const { CHANGE(record->then.push_back(std::move(done))); }
Tween Tween::pingPong(int turns) const { CHANGE(record->back = true; record->turns = turns); }
Tween Tween::loop(int turns) const { CHANGE(record->turns = turns); }
Tween Tween::realTime() const { CHANGE(record->realTime = true); }
#undef CHANGE

void Tween::cancel() const {
  if (auto* record = world().tweens().find(id_)) record->ended = true;
}
// The test for 0 comes first, so an empty handle doesn't need a world.
bool Tween::running() const { return id_ != 0 && world().tweens().find(id_) != nullptr; }

// Reads y anew at each step, so moveY can run on the same object at the same time. The object is
// also the host, so no step comes after it is destroyed.
Tween moveX(Object& object, float x, float seconds) {
  return tween(object, object.localPosition().x, x, seconds, [&object](float value) {
    object.setLocalPosition({value, object.localPosition().y});
  });
}
Tween moveY(Object& object, float y, float seconds) {
  return tween(object, object.localPosition().y, y, seconds, [&object](float value) {
    object.setLocalPosition({object.localPosition().x, value});
  });
}
// One tween from 0 to 1 drives both coordinates. They are computed from the position at the call,
// so other changes of position meanwhile are overwritten.
Tween moveTo(Object& object, float x, float y, float seconds) {
  const Vec2 from = object.localPosition(), way = Vec2{x, y} - from;
  return tween(object, 0, 1, seconds,
               [&object, from, way](float t) { object.setLocalPosition(from + way * t); });
}
Tween moveAnchoredX(Object& object, float x, float seconds) {
  return tween(object, object.anchoredPosition().x, x, seconds, [&object](float value) {
    object.setAnchoredPosition({value, object.anchoredPosition().y});
  });
}
Tween scaleTo(Object& object, float scale, float seconds) {
  const Vec2 from = object.scale(), way = Vec2{scale, scale} - from;
  return tween(object, 0, 1, seconds, [&object, from, way](float t) { object.setScale(from + way * t); });
}
Tween scaleY(Object& object, float scale, float seconds) {
  return tween(object, object.scale().y, scale, seconds, [&object](float value) {
    object.setScale({object.scale().x, value});
  });
}

// A tween of no length with an empty step: it completes in the first update after the delay and
// then makes the call.
Tween after(Object& host, float seconds, std::function<void()> call) {
  return tween(host, 0, 1, 0, {}).delay(seconds).asTimer().then(std::move(call));
}

Tween every(Object& host, float seconds, std::function<void(std::int64_t)> call) {
  // The counter is shared, because copying the function must not give each copy a count of its
  // own.
  auto tick = std::make_shared<std::int64_t>(0);
  // Named first because its captures need a destructor, which TweenStep refuses for a lambda
  // written in the call.
  const auto ring = [call = std::move(call), tick](float) { call((*tick)++); };
  return tween(host, 0, 1, seconds, ring).asTimer().loop();
}

// The out and inOut curves are derived from the in curve by mirroring it. For quad at t = 0.25, in
// gives 0.0625, out gives 1 - 0.75 * 0.75 = 0.4375, and inOut gives 0.5 * 0.5 / 2 = 0.125.
float eased(Ease ease, float t) {
  const auto out = [t](auto in) { return 1 - in(1 - t); };
  const auto inOut = [t](auto in) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; };
  const auto power = [](int exponent) {
    return [exponent](float x) {
      float value = x;
      for (int i = 1; i < exponent; ++i) value *= x;
      return value;
    };
  };
  // The power alone would give about 0.001 at 0, so the start is set to exactly 0.
  const auto expo = [](float x) { return x <= 0 ? 0.f : std::pow(2.f, 10 * (x - 1)); };
  // The limit keeps the root's argument from going below zero when x is slightly above 1.
  const auto circ = [](float x) { return 1 - std::sqrt(std::max(0.f, 1 - x * x)); };
  // Dips below 0 before it rises, to about -0.088 at x = 0.5, so values can leave the range
  // between from and to.
  const auto back = [](float x) { return x * x * (2.70158f * x - 1.70158f); };
  switch (ease) {
    case Ease::linear:
      return t;
    case Ease::inQuad:
      return power(2)(t);
    case Ease::outQuad:
      return out(power(2));
    case Ease::inOutQuad:
      return inOut(power(2));
    case Ease::inCubic:
      return power(3)(t);
    case Ease::outCubic:
      return out(power(3));
    case Ease::inOutCubic:
      return inOut(power(3));
    case Ease::inQuart:
      return power(4)(t);
    case Ease::outQuart:
      return out(power(4));
    case Ease::inOutQuart:
      return inOut(power(4));
    case Ease::inQuint:
      return power(5)(t);
    case Ease::outQuint:
      return out(power(5));
    case Ease::inCirc:
      return circ(t);
    case Ease::outCirc:
      return out(circ);
    case Ease::outSine:
      return std::sin(t * std::numbers::pi_v<float> / 2);
    case Ease::inExpo:
      return expo(t);
    case Ease::outExpo:
      return out(expo);
    case Ease::inOutExpo:
      return inOut(expo);
    case Ease::inBack:
      return back(t);
    case Ease::outBack:
      return out(back);
  }
  return t;
}

}  // namespace engine
