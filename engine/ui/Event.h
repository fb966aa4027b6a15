#pragma once
#include <cstdint>
#include <functional>
#include <utility>
#include <vector>

#include "engine/ui/Action.h"

namespace engine {

// An event of a widget. A template names one operation for it (`Action`); code adds listeners, which are called
// after that. A listener may add and remove listeners or destroy the widget. If one fails, the others are still
// called.
template <class... A>
class Event {
 public:
  using Listener = std::function<void(A...)>;
  using Id = std::uint32_t;

  // Failures are logged with the place of this component.
  explicit Event(const Component* of = nullptr) : of_(of) {}

  Id add(Listener listener) { return add(std::move(listener), {}, false); }
  // The listener is dropped silently when its owner, an object or component, is destroyed.
  Id add(Ref<Entity> owner, Listener listener) { return add(std::move(listener), owner, true); }
  void remove(Id id) {
    std::erase_if(entries_, [id](const Entry& entry) { return entry.id == id; });
  }
  void removeAll() { entries_.clear(); }
  bool empty() const { return entries_.empty(); }

  void fire(A... argument) {
    if (action_) world().guard(of_, "operation", [&] { action_.run(of_->object()); });
    const std::vector<Entry> now = entries_;
    for (const Entry& entry : now)
      if (!entry.owned || entry.owner) world().guard(of_, "listener", [&] { entry.listener(argument...); });
  }

 private:
  friend struct Bound<Event>;
  struct Entry {
    Id id;
    Listener listener;
    Ref<Entity> owner;
    bool owned;
  };
  Id add(Listener listener, Ref<Entity> owner, bool owned) {
    if (owned) std::erase_if(entries_, [](const Entry& entry) { return entry.owned && !entry.owner; });
    entries_.push_back({++lastId_, std::move(listener), owner, owned});
    return lastId_;
  }

  const Component* of_;
  Action action_;
  std::vector<Entry> entries_;
  Id lastId_ = 0;
};

template <class... A>
struct Bound<Event<A...>> {
  static void bind(Event<A...>& event, void*, std::string_view text) { event.action_ = Action(text); }
  // The listeners stay with the original.
  static void copy(Event<A...>& to, const Event<A...>& from, const Copies&) { to.action_ = from.action_; }
};

}  // namespace engine
