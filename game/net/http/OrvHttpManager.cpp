#include "game/net/http/OrvHttpManager.h"

#include <algorithm>
#include <stdexcept>

#include "game/net/api/GetServers.h"
#include "game/net/http/OrvHttpCilent.h"
#include "game/net/http/OrvHttpQueue.h"

namespace Orvane::Net {
namespace {

engine::Http* http = nullptr;
engine::Dispatcher* frames = nullptr;
OrvHttpQueue queue;
std::vector<std::shared_ptr<OrvHttpComponent>> processing;

}  // namespace

void OrvHttpManager::start(engine::Http& sender, engine::Dispatcher& dispatcher) {
  http = &sender;
  frames = &dispatcher;
}

void OrvHttpManager::stop() {
  http = nullptr;
  frames = nullptr;
  queue = {};
  processing.clear();
}

engine::Dispatcher& OrvHttpManager::dispatcher() {
  if (!frames) throw std::logic_error("a call to the server before OrvHttpManager::start");
  return *frames;
}

int OrvHttpManager::request(Component component) {
  if (&component->api != &Api::OrvApiInfo::getServers) requestServers();
  const int seq = queue.EnQueue(component);
  StartConnection();
  return seq;
}

void OrvHttpManager::StartConnection() {
  while (processing.size() < static_cast<std::size_t>(OrvHttpSettings::networkConnectionLimits)) {
    const Component component = queue.DeQueue();
    if (!component) return;
    processing.push_back(component);
    attempt(component);
  }
}

void OrvHttpManager::attempt(const Component& component) {
  component->retryok = false;
  engine::Dispatcher& back = dispatcher();
  http->send(OrvHttpCilent::request(*component), [component, &back, awaited = back.await()](engine::HttpReply reply) {
    OrvHttpCilent::receive(*component, std::move(reply));
    back.post([component] { FinishConnection(component); });
  });
}

void OrvHttpManager::FinishConnection(const Component& component) {
  const int retries =
      component->api.critical ? OrvHttpSettings::criticalAPIRetryMax : OrvHttpSettings::networkRetryMax;
  if (component->retryok && component->doRetry && component->retryNum < retries) {
    ++component->retryNum;
    dispatcher().post([component] { attempt(component); }, OrvHttpSettings::networkRetryWait / 1000.0);
    return;
  }
  std::erase(processing, component);
  StartConnection();
  report(component);
}

void OrvHttpManager::report(const Component& component) {
  if (component->statusCode == 0)
    component->onComplete();
  else
    component->onError();
  if (&component->api != &Api::OrvApiInfo::getServers) return;
  if (OrvHttpSettings::api_url_base.empty())
    serversMissing(component->statusCode);
  else
    StartConnection();
}

void OrvHttpManager::requestServers() {
  if (!OrvHttpSettings::api_url_base.empty()) return;
  const auto& api = Api::OrvApiInfo::getServers;
  const bool asked = queue.contains(api) || std::any_of(processing.begin(), processing.end(),
                                                        [&api](const Component& call) { return &call->api == &api; });
  if (!asked) Api::send<Api::GetServers>(nullptr);
}

// The calls that wait for a server share the fate of the question for the list.
void OrvHttpManager::serversMissing(int statusCode) {
  for (const Component& component : queue.giveUp()) {
    component->statusCode = statusCode;
    component->onError();
  }
  if (!queue.empty()) dispatcher().post(requestServers, OrvHttpSettings::networkRetryWait / 1000.0);
}

}  // namespace Orvane::Net
