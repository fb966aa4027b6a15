/*
 * Holds the waiting calls in one deque, critical ones ahead of ordinary ones and each group in
 * order of arrival. DeQueue() takes the first call that may be sent now, while RemoveQueue() and
 * giveUp() take calls out before they are sent. There is no lock here, so the methods rely on
 * being called from one thread.
 */
#include "game/net/http/OrvHttpQueue.h"

#include <algorithm>
#include <random>

#include "engine/platform/Clock.h"
#include "game/net/api/OrvApiConst.h"
#include "game/net/http/OrvHttpManager.h"

namespace Orvane::Net {

void OrvHttpQueue::EnQueue(const Component& component) {
  const auto ordinary =
      std::find_if(calls_.begin(), calls_.end(), [](const Component& call) { return !call->api.critical; });
  // With critical A and ordinary B waiting, a critical C goes in before B: A, C, B.
  calls_.insert(component->api.critical ? ordinary : calls_.end(), component);
}

OrvHttpQueue::Component OrvHttpQueue::DeQueue() {
  const auto next = std::find_if(calls_.begin(), calls_.end(), [](const Component& call) {
    // The request for the servers is recognised by its address, so a copy of its description would
    // not pass.
    return !OrvHttpSettings::api_url_base.empty() || &call->api == &Api::OrvApiInfo::getServers;
  });
  if (next == calls_.end()) return nullptr;
  Component component = std::move(*next);
  calls_.erase(next);
  return component;
}

OrvHttpQueue::Component OrvHttpQueue::Get(int seq) const {
  const auto at =
      std::find_if(calls_.begin(), calls_.end(), [seq](const Component& call) { return call->seq() == seq; });
  return at == calls_.end() ? nullptr : *at;
}

OrvHttpQueue::Component OrvHttpQueue::RemoveQueue(int seq) {
  Component component = Get(seq);
  if (!component) return nullptr;
  std::erase(calls_, component);
  // The status is set before onError() is posted, and the captured pointer keeps the call alive
  // until then.
  component->statusCode = static_cast<int>(Api::OrvApiConst::ErrorCode::HTTP_ERROR_UNKOWN);
  OrvHttpManager::dispatcher().post([component] { component->onError(); });
  return component;
}

std::vector<OrvHttpQueue::Component> OrvHttpQueue::giveUp() {
  const auto impatient = std::stable_partition(calls_.begin(), calls_.end(), [](const Component& call) {
    return call->doRetry && !call->api.critical;
  });
  // Move iterators empty the slots, which are then erased; the calls that stay keep their order.
  std::vector<Component> out(std::make_move_iterator(impatient), std::make_move_iterator(calls_.end()));
  calls_.erase(impatient, calls_.end());
  return out;
}

// Begins at a random number, so that a new session does not repeat the numbers of the last one.
int OrvHttpQueue::nextseq() {
  if (nowseq_ < 0) {
    std::mt19937 dice(static_cast<std::uint32_t>(engine::Clock::now()));
    // The first number is between 0 and 8388607. After 16777216 comes 100, so the number never
    // turns negative again and is drawn only once.
    nowseq_ = static_cast<int>(dice() % 8388608);
  }
  const int seq = nowseq_++;
  if (nowseq_ > 16777216) nowseq_ = 100;
  return seq;
}

}  // namespace Orvane::Net
