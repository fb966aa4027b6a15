#pragma once
#include <memory>

#include "engine/platform/Dispatcher.h"
#include "game/net/http/OrvHttpQueue.h"

namespace Orvane::Net {

// Sends the calls to the servers: a few at a time, with retries after temporary failures. Each call is
// reported exactly once. All of this runs on the frame thread, except for reading the replies, which the
// HTTP thread does.
class OrvHttpManager {
 public:
  // `http` and `dispatcher` must outlive the calls: call stop() before destroying them.
  static void start(engine::Http& http, engine::Dispatcher& dispatcher);
  static void stop();
  static engine::Http& sender();
  static engine::Dispatcher& dispatcher();

  // Returns the call's sequence number. Requests the list of servers first when it is not known yet.
  static int request(std::shared_ptr<OrvHttpComponent> component);
  static OrvHttpQueue& queue();
  // True while a call that the player waits for did not reach the server and will be retried.
  static bool isCutOff();
  static void setCutOff(bool);  // for those who repeat a failed call themselves
  // How many calls that trade, and how many reports of battles, have been answered or given up so far.
  static int trades();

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
