#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "game/net/http/OrvHttpComponent.h"

namespace Orvane::Net {

// The calls that wait for their turn, the critical ones in front. Before the list of servers is there, only
// the question for that list can go out.
class OrvHttpQueue {
 public:
  using Component = std::shared_ptr<OrvHttpComponent>;

  int nextseq();  // the number of a new call
  void EnQueue(const Component& component);
  Component DeQueue();  // null when none can go out

  // A waiting call by its number; null when none waits under it. The game does not use these two at present.
  Component Get(int seq) const;
  // Withdraws it. It ends as a failed one.
  Component RemoveQueue(int seq);

  // Takes out the calls that only have a few tries, as there is no server that they could reach.
  std::vector<Component> giveUp();

  bool empty() const { return calls_.empty(); }

 private:
  std::deque<Component> calls_;
  int nowseq_ = -1;
};

}  // namespace Orvane::Net
