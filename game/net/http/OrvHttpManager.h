#pragma once
#include <memory>

#include "engine/platform/Dispatcher.h"
#include "game/net/http/OrvHttpQueue.h"

namespace Orvane::Net {

// Carries the calls to the servers: a few at once, each tried again for as long as that may help, each
// reported exactly once. All of it happens on the frame thread; only the reading of a reply is left to a
// worker.
class OrvHttpManager {
 public:
  // Both must outlive the calls: stop() before they go.
  static void start(engine::Http& http, engine::Dispatcher& dispatcher);
  static void stop();
  static engine::Http& sender();
  static engine::Dispatcher& dispatcher();

  // Returns the call's number. Asks for the list of servers first when there is none yet.
  static int request(std::shared_ptr<OrvHttpComponent> component);
  static OrvHttpQueue& queue();
  // Whether the last try of a call that somebody waits for did not reach the server and will be repeated.
  static bool isCutOff();

 private:
  using Component = std::shared_ptr<OrvHttpComponent>;

  static void enqueue(const Component& component);
  static void StartConnection();
  static void FinishConnection(const Component& component);
  static void report(const Component& component);
  static void requestServers();
  static void serversMissing(int statusCode);
};

}  // namespace Orvane::Net
