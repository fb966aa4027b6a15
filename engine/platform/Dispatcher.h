#pragma once
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

// Hands results from worker threads to the frame thread. A worker never waits for a frame: it posts an action
// and goes on, so that the game can end at any moment.
//
// A game on virtual time runs no frame while a result from outside is awaited:
//   dispatcher.settle();
//   app.step(1.0 / 30);
class Dispatcher {
 public:
  using Action = std::function<void()>;

  Dispatcher() = default;
  ~Dispatcher() { settle(); }  // waits for the workers, because they still post here
  Dispatcher(const Dispatcher&) = delete;
  Dispatcher& operator=(const Dispatcher&) = delete;

  // To be called from any thread. The action runs on the frame thread at the end of a frame, in the order of
  // posting; with a delay, after that many seconds of frames. If an action throws, this is logged and the
  // others still run.
  void post(Action action, double delay = 0);

  // To be called on the frame thread at the end of every frame, with the frame's length. Actions posted by
  // these actions wait for the next frame.
  void run(double seconds);

  // settle() waits for a worker's result as long as a copy of this token exists: release the token after
  // posting the result.
  [[nodiscard]] std::shared_ptr<void> await();
  // Runs the job on a new thread. settle() waits for its end; the job posts its result itself. If the job
  // throws, this is only logged.
  void work(Action job);
  // Blocks until no token of await() exists.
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
