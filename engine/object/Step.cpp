#include "engine/object/Step.h"

#include "engine/object/Component.h"

namespace engine {

using detail::StepRoot;

struct StepRunner::Record {
  Step<> step;
  std::uint64_t id;
  Component* owner;  // outlives the record, because a component stops its routines when it is destroyed
  AtSwitchOff atSwitchOff;
  std::uint64_t since;  // the frame in which the current wait began
  StepRoot root;
  std::vector<std::function<void()>> next;
};

StepRunner::StepRunner(OnError onError) : onError_(std::move(onError)) {}

StepRunner::~StepRunner() {
  for (auto& record : records_) record->root.stopped = true;
  sweep();
}

Routine StepRunner::start(Component& owner, Step<> routine, AtSwitchOff atSwitchOff) {
  Record& record =
      *records_.emplace_back(new Record{std::move(routine), ++lastId_, &owner, atSwitchOff, frame_, {}, {}});
  const Routine handle(this, record.id);
  record.root.leaf = record.step.frame_;
  record.step.frame_.promise().root = &record.root;
  resume(record);
  sweep();
  return handle;
}

void StepRunner::resume(Record& record) {
  StepRoot& root = record.root;
  ++depth_;
  // A nested step only changes which step is the innermost. Resuming from this loop keeps the stack flat.
  do {
    root.wait = StepRoot::Wait::none;
    root.leaf.resume();
  } while (root.wait == StepRoot::Wait::none && !root.done && !root.stopped);
  record.since = frame_;
  if (root.done && record.step.frame_.promise().error) {
    onError_(*record.owner, record.step.frame_.promise().error);
  } else if (root.done && !root.stopped) {
    for (std::size_t i = 0; i < record.next.size(); ++i) try {
        record.next[i]();
      } catch (...) {
        onError_(*record.owner, std::current_exception());
      }
  }
  --depth_;
}

void StepRunner::update(double gameSeconds, double realSeconds) {
  using Wait = StepRoot::Wait;
  ++depth_;
  for (std::size_t i = 0, count = records_.size(); i < count; ++i) {
    StepRoot& root = records_[i]->root;
    if (root.done || root.stopped || records_[i]->since == frame_) continue;
    bool ready = true;
    switch (root.wait) {
      case Wait::seconds:
        ready = (root.time -= gameSeconds) <= 1e-6;
        break;
      case Wait::realSeconds:
        ready = (root.time -= realSeconds) <= 1e-6;
        break;
      case Wait::condition:
        try {
          ready = root.ready(root.awaiter);
        } catch (...) {
          onError_(*records_[i]->owner, std::current_exception());
          root.stopped = true;
          continue;
        }
        break;
      case Wait::endOfFrame:
        ready = false;
        break;
      case Wait::frame:
      case Wait::none:
        break;
    }
    if (ready) resume(*records_[i]);
  }
  --depth_;
  sweep();
}

void StepRunner::endFrame() {
  ++depth_;
  for (std::size_t i = 0, count = records_.size(); i < count; ++i) {
    StepRoot& root = records_[i]->root;
    if (!root.done && !root.stopped && root.wait == StepRoot::Wait::endOfFrame) resume(*records_[i]);
  }
  --depth_;
  ++frame_;
  sweep();
}

void StepRunner::stopAll(const Component& owner) noexcept {
  for (auto& record : records_)
    if (record->owner == &owner) record->root.stopped = true;
  sweep();
}

bool StepRunner::switchOff(const Component& owner) noexcept {
  bool asMeant = true;
  for (auto& record : records_) {
    StepRoot& root = record->root;
    if (record->owner != &owner || record->atSwitchOff == AtSwitchOff::lasts || root.done || root.stopped)
      continue;
    // A routine that is running right now has switched its own owner off, usually as its last act: no fault.
    asMeant &= record->atSwitchOff == AtSwitchOff::mayEnd || root.wait == StepRoot::Wait::none;
    root.stopped = true;
  }
  sweep();
  return asMeant;
}

// Removes ended routines. Their coroutine frames are destroyed only while no routine runs; a destructor may
// start or stop further routines, so the sweep repeats until nothing is left.
void StepRunner::sweep() noexcept {
  if (depth_ > 0) return;
  ++depth_;
  std::vector<std::unique_ptr<Record>> ended;
  std::erase_if(records_, [&](auto& record) {
    if (!record->root.done && !record->root.stopped) return false;
    ended.push_back(std::move(record));
    return true;
  });
  const bool any = !ended.empty();
  ended.clear();
  --depth_;
  if (any) sweep();
}

StepRunner::Record* StepRunner::find(std::uint64_t id) const noexcept {
  for (auto& record : records_)
    if (record && record->id == id) return record.get();
  return nullptr;
}

bool Routine::running() const {
  const auto* record = runner_ ? runner_->find(id_) : nullptr;
  return record && !record->root.done && !record->root.stopped;
}

void Routine::stop() const {
  if (auto* record = runner_ ? runner_->find(id_) : nullptr) record->root.stopped = true;
  if (runner_) runner_->sweep();
}

void Routine::then(std::function<void()> next) const {
  if (running())
    runner_->find(id_)->next.push_back(std::move(next));
  else
    next();
}

}  // namespace engine
