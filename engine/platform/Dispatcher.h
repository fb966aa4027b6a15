#pragma once
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

// The way back from the workers to the frame thread. Workers never wait for a frame: they post what is left
// to do and go on, so the game can end at any moment.
//
// A game on virtual time lets no frame pass while something from outside is awaited:
//   dispatcher.settle();
//   app.step(1.0 / 30);
class Dispatcher {
 public:
  using Action = std::function<void()>;

  Dispatcher() = default;
  ~Dispatcher() { settle(); }  // the workers still post to it
  Dispatcher(const Dispatcher&) = delete;
  Dispatcher& operator=(const Dispatcher&) = delete;

  // Any thread. The action runs on the frame thread at the end of a frame, in the order of posting; with a
  // delay, once that many seconds of frames have passed. A failure in it is logged and ends it alone.
  void post(Action action, double delay = 0);

  // The frame thread, at the end of every frame, with the frame's length. What the actions post waits for the
  // next one.
  void run(double seconds);

  // A worker's result is awaited as long as a copy of this token lives: let go of it after posting the
  // result.
  [[nodiscard]] std::shared_ptr<void> await();
  // Has a thread of its own do the job, which posts its result and is awaited until then.
  void work(Action job);
  // Blocks until nothing is awaited.
  void settle();

 private:
  struct Entry {
    double delay;
    Action action;
  };

  std::mutex mutex_;
  std::condition_variable settled_;
  std::vector<Entry> entries_;
  int awaited_ = 0;
};

}  // namespace engine
