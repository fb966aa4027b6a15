#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "game/net/http/OrvHttpComponent.h"

namespace Orvane::Net {

// Calls waiting to be sent, critical ones first. Until the list of servers is known, only the request for
// that list can be sent.
class OrvHttpQueue {
 public:
  using Component = std::shared_ptr<OrvHttpComponent>;

  int nextseq();  // the sequence number for a new call
  void EnQueue(const Component& component);
  Component DeQueue();  // null when no call can be sent now

  // Finds a waiting call by its sequence number, or returns null.
  Component Get(int seq) const;
  // Removes a call, which then reports a failure.
  Component RemoveQueue(int seq);

  // Removes and returns the calls that must not wait: critical ones, and those without retries.
  std::vector<Component> giveUp();

  bool empty() const { return calls_.empty(); }

 private:
  std::deque<Component> calls_;
  int nowseq_ = -1;
};

}  // namespace Orvane::Net
