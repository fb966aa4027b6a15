#include "game/net/http/OrvHttpManager.h"

#include <stdexcept>

#include "game/net/api/GetServers.h"
#include "game/net/http/OrvHttpCilent.h"
#include "game/net/http/OrvHttpQueue.h"

namespace Orvane::Net {
namespace {

engine::Http* http = nullptr;
engine::Dispatcher* frames = nullptr;
OrvHttpQueue waiting;
int processingNum = 0;  // running calls, without those that wait for their next attempt
bool cutOff = false;
int tradesEnded = 0;
std::weak_ptr<Api::GetServers> question;  // the running request for the list of servers

// Critical calls give up soon. A draw does not: who reads that it has failed pays for another one.
int mostRetries(const Api::ApiInfo& api) {
  const bool givesUpSoon = api.critical && &api != &Api::OrvApiInfo::drawGacha;
  return givesUpSoon ? OrvHttpSettings::criticalAPIRetryMax : OrvHttpSettings::networkRetryMax;
}

// The report of a battle brings something too. Whoever sends it takes care of its failures himself.
bool changesBelongings(const Api::ApiInfo& api) {
  return api.trades || &api == &Api::OrvApiInfo::v101_FinishMapBattle ||
         &api == &Api::OrvApiInfo::v101_FinishMonstersNest;
}

}  // namespace

void OrvHttpManager::start(engine::Http& sender, engine::Dispatcher& dispatcher) {
  http = &sender;
  frames = &dispatcher;
}

void OrvHttpManager::stop() {
  http = nullptr;
  frames = nullptr;
  waiting = {};
  processingNum = 0;
  cutOff = false;
}

OrvHttpQueue& OrvHttpManager::queue() { return waiting; }

bool OrvHttpManager::isCutOff() { return cutOff; }
void OrvHttpManager::setCutOff(bool now) { cutOff = now; }
int OrvHttpManager::trades() { return tradesEnded; }

engine::Http& OrvHttpManager::sender() { return *http; }

engine::Dispatcher& OrvHttpManager::dispatcher() {
  if (!frames) throw std::logic_error("a call to the server before OrvHttpManager::start");
  return *frames;
}

int OrvHttpManager::request(Component component) {
  if (component->requestSeq >= 0) return component->seq();  // queued already
  if (&component->api != &Api::OrvApiInfo::getServers) requestServers();
  component->requestSeq = waiting.nextseq();
  enqueue(component);
  return component->seq();
}

void OrvHttpManager::enqueue(const Component& component) {
  waiting.EnQueue(component);
  StartConnection();
}

void OrvHttpManager::StartConnection() {
  while (processingNum < OrvHttpSettings::networkConnectionLimits) {
    const Component component = waiting.DeQueue();
    if (!component) return;
    ++processingNum;
    component->retryok = false;
    engine::Dispatcher& back = dispatcher();
    // The HTTP thread keeps nothing of the call: what the callback holds may belong to the scene and has to end
    // on the frame thread.
    const auto receive = [call = component, &back, awaited = back.await()](engine::HttpReply reply) mutable {
      OrvHttpCilent::receive(*call, std::move(reply));
      back.post([call = std::move(call)] { FinishConnection(call); });
    };
    sender().send(OrvHttpCilent::request(*component), receive);
  }
}

void OrvHttpManager::FinishConnection(const Component& component) {
  --processingNum;
  const bool again =
      component->retryok && component->doRetry && component->retryNum < mostRetries(component->api);
  if (!component->background) cutOff = again;
  if (again) {
    ++component->retryNum;
    dispatcher().post([component] { enqueue(component); }, OrvHttpSettings::networkRetryWait / 1000.0);
  }
  StartConnection();
  if (!again) report(component);
}

void OrvHttpManager::report(const Component& component) {
  if (changesBelongings(component->api)) ++tradesEnded;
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
  const auto asked = question.lock();
  if (OrvHttpSettings::api_url_base.empty() && !(asked && asked->isProcessing()))
    question = Api::send<Api::GetServers>(nullptr);
}

// When the list of servers can't be loaded, the calls that wait for it fail with the same error.
void OrvHttpManager::serversMissing(int statusCode) {
  for (const Component& component : waiting.giveUp()) {
    component->statusCode = statusCode;
    component->onError();
  }
  if (!waiting.empty()) dispatcher().post(requestServers, OrvHttpSettings::networkRetryWait / 1000.0);
}

}  // namespace Orvane::Net
