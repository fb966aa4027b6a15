#pragma once
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/object/Ref.h"

// Step routines: work that runs over many frames on the frame thread.
//
//   Step<> Shop::buy(int item) { ... co_await seconds(0.5); ... co_await until([this] { return !busy; }); }
//   run(buy(3));                                        // in a component: runs at once to its first wait
//
// A routine is a member of a Component or a free function, never a lambda, and takes its arguments by value.
// g++ 12 destroys some temporaries twice in an expression with co_await. Where the compiler can see it, such
// code is refused below. Lambdas and braced structs with destructors must get a name on a line before.
namespace engine {

class Component;
class Object;
class StepRunner;

namespace detail {

// What a running routine waits for, shared by all steps nested in that routine.
struct StepRoot {
  enum class Wait { none, frame, endOfFrame, seconds, realSeconds, condition };
  std::coroutine_handle<> leaf;  // the innermost step: the one to resume
  Wait wait = Wait::none;
  double time = 0;
  bool (*ready)(void*) = nullptr;
  void* awaiter = nullptr;
  bool stopped = false, done = false;
};

struct StepPromise {
  StepRoot* root = nullptr;
  std::coroutine_handle<> parent;
  std::exception_ptr error;

  struct Final {
    bool await_ready() noexcept { return false; }
    void await_resume() noexcept {}
    template <class P>
    void await_suspend(std::coroutine_handle<P> handle) noexcept {
      StepPromise& promise = handle.promise();
      if (promise.parent)
        promise.root->leaf = promise.parent;
      else
        promise.root->done = true;
    }
  };
  std::suspend_always initial_suspend() noexcept { return {}; }
  Final final_suspend() noexcept { return {}; }
  void unhandled_exception() noexcept { error = std::current_exception(); }
};

template <class T>
struct StepResult {
  std::optional<T> value;
  void return_value(T result) { value.emplace(std::move(result)); }
  T take() { return std::move(*value); }
};
template <>
struct StepResult<void> {
  void return_void() noexcept {}
  void take() noexcept {}
};

}  // namespace detail

// The body of a routine. A step awaited inside another step runs as a part of that one and returns its
// result.
template <class T = void>
class [[nodiscard]] Step {
 public:
  struct promise_type : detail::StepPromise, detail::StepResult<T> {
    Step get_return_object() noexcept {
      return Step(std::coroutine_handle<promise_type>::from_promise(*this));
    }
  };
  Step(Step&& other) noexcept : frame_(std::exchange(other.frame_, {})) {}
  ~Step() {
    if (frame_) frame_.destroy();
  }

  bool await_ready() const noexcept { return false; }
  template <class P>
  void await_suspend(std::coroutine_handle<P> parent) noexcept {
    detail::StepPromise& promise = frame_.promise();
    promise.root = parent.promise().root;
    promise.parent = parent;
    promise.root->leaf = frame_;
  }
  T await_resume() {
    if (frame_.promise().error) std::rethrow_exception(frame_.promise().error);
    return frame_.promise().take();
  }

 private:
  friend class StepRunner;
  explicit Step(std::coroutine_handle<promise_type> frame) noexcept : frame_(frame) {}
  std::coroutine_handle<promise_type> frame_;
};

namespace detail {

// Base class for anything with running(): lets a step routine await its end.
template <class Self>
struct AwaitsEnd {
  bool await_ready() const { return !static_cast<const Self*>(this)->running(); }
  void await_resume() const noexcept {}
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) noexcept {
    StepRoot& root = *handle.promise().root;
    root.wait = StepRoot::Wait::condition;
    root.awaiter = static_cast<Self*>(this);
    root.ready = [](void* self) { return !static_cast<Self*>(self)->running(); };
  }
};

}  // namespace detail

// A handle to a running routine. Copies refer to the same routine; an empty handle reads as ended. Can be
// awaited.
class Routine : public detail::AwaitsEnd<Routine> {
 public:
  Routine() = default;
  bool running() const;
  void stop() const;  // a routine that stops itself ends at its next wait
  // Calls `next` when the routine has ended by itself, not when it was stopped. Calls it at once if the
  // routine has already ended.
  void then(std::function<void()> next) const;

 private:
  friend class StepRunner;
  Routine(StepRunner* runner, std::uint64_t id) : runner_(runner), id_(id) {}
  StepRunner* runner_ = nullptr;
  std::uint64_t id_ = 0;
};

namespace detail {

struct Pause {
  StepRoot::Wait wait;
  double time = 0;
  bool await_ready() const noexcept { return false; }
  void await_resume() const noexcept {}
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) const noexcept {
    handle.promise().root->wait = wait;
    handle.promise().root->time = time;
  }
};

template <class Test>
struct Until {
  Test test;
  bool await_ready() { return test(); }
  void await_resume() const noexcept {}
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) noexcept {
    StepRoot& root = *handle.promise().root;
    root.wait = StepRoot::Wait::condition;
    root.awaiter = this;
    root.ready = [](void* self) -> bool { return static_cast<Until*>(self)->test(); };
  }
};

}  // namespace detail

inline detail::Pause nextFrame() { return {detail::StepRoot::Wait::frame}; }
inline detail::Pause endOfFrame() { return {detail::StepRoot::Wait::endOfFrame}; }
// Waits in game time, which the time scale slows down; 0 waits for the next frame.
inline detail::Pause seconds(double time) { return {detail::StepRoot::Wait::seconds, time}; }
inline detail::Pause realSeconds(double time) { return {detail::StepRoot::Wait::realSeconds, time}; }
// Waits until the test returns true. It is called at once, then once a frame.
template <class Test>
detail::Until<Test> until(Test test) {
  static_assert(std::is_trivially_destructible_v<Test>,
                "capture Refs, raw pointers or numbers: g++ 12 destroys other captures twice");
  return {test};
}

// Runs all routines of a world in the order of their start, each at most once a frame.
class StepRunner {
 public:
  using OnError = std::function<void(Component& owner, std::exception_ptr)>;
  explicit StepRunner(OnError onError);
  ~StepRunner();
  StepRunner(const StepRunner&) = delete;
  StepRunner& operator=(const StepRunner&) = delete;

  // What happens to a routine when its owner is switched off. `ends`: it is cut off, which is a fault if it
  // was still waiting. `mayEnd`: it is cut off without a fault. `lasts`: it goes on.
  enum class AtSwitchOff { ends, mayEnd, lasts };
  Routine start(Component& owner, Step<> routine, AtSwitchOff atSwitchOff);
  void stopAll(const Component& owner) noexcept;
  bool switchOff(const Component& owner) noexcept;  // false when it cut off a routine that should have ended
  void update(double gameSeconds, double realSeconds);
  void endFrame();

 private:
  friend class Routine;
  struct Record;
  Record* find(std::uint64_t id) const noexcept;
  void resume(Record& record);
  void sweep() noexcept;

  std::vector<std::unique_ptr<Record>> records_;
  OnError onError_;
  std::uint64_t lastId_ = 0, frame_ = 0;
  int depth_ = 0;
};

namespace detail {

// A string_view would read freed memory after the routine's first wait.
template <class A>
inline constexpr bool byValue =
    !std::is_reference_v<A> && !std::is_same_v<std::remove_cv_t<A>, std::string_view> &&
    (!std::is_aggregate_v<A> || std::is_trivially_destructible_v<A>);

// g++ passes the object of a member function as the first argument, by reference.
template <class A>
consteval bool firstArgument() {
  if constexpr (!std::is_reference_v<A>)
    return byValue<A>;
  else if constexpr (requires { sizeof(std::remove_cvref_t<A>); })
    return std::is_base_of_v<Component, std::remove_cvref_t<A>>;
  else
    return false;  // incomplete here: the closure of a lambda
}

}  // namespace detail
}  // namespace engine

template <class T, class First, class... Rest>
struct std::coroutine_traits<engine::Step<T>, First, Rest...> {
  static_assert(engine::detail::firstArgument<First>(),
                "a step routine is a free function or a member of a Component, never a lambda, and takes no "
                "references");
  static_assert(
      (engine::detail::byValue<Rest> && ...),
      "a step routine takes its arguments by value, and no string_view or plain struct with destructors");
  using promise_type = typename engine::Step<T>::promise_type;
};
