#include "engine/platform/Dispatcher.h"

#include <SDL_thread.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <thread>

namespace engine {

void Dispatcher::post(Action action, double delay) {
  const std::lock_guard lock(mutex_);
  entries_.push_back({delay, std::move(action)});
}

void Dispatcher::run(double seconds) {
  std::vector<Entry> ready;
  {
    const std::lock_guard lock(mutex_);
    for (Entry& entry : entries_) entry.delay -= seconds;
    // The sum of the frames' lengths may be a tiny bit less than the delay.
    const auto later = std::stable_partition(entries_.begin(), entries_.end(),
                                             [](const Entry& entry) { return entry.delay <= 1e-6; });
    ready.assign(std::make_move_iterator(entries_.begin()), std::make_move_iterator(later));
    entries_.erase(entries_.begin(), later);
  }
  for (const Entry& entry : ready) try {
      entry.action();
    } catch (const std::exception& error) {
      spdlog::error("posted action: {}", error.what());
    }
}

std::shared_ptr<void> Dispatcher::await() {
  const std::lock_guard lock(mutex_);
  ++awaited_;
  return {nullptr, [this](void*) {
            const std::lock_guard end(mutex_);
            if (--awaited_ == 0) settled_.notify_all();
          }};
}

void Dispatcher::work(Action job) {
  std::thread([awaited = await(), job = std::move(job)] {
    try {
      job();
    } catch (const std::exception& error) {
      spdlog::error("work on another thread: {}", error.what());
    }
    SDL_TLSCleanup();  // otherwise SDL keeps the last error of a thread that SDL did not start for ever
  }).detach();
}

void Dispatcher::settle() {
  std::unique_lock lock(mutex_);
  settled_.wait(lock, [this] { return awaited_ == 0; });
}

}  // namespace engine
