/*
 * Lets a test play the network for the client's calls. What the client sends waits in HttpTwin
 * until the test answers it, and NetTest then runs a frame in which the reply is worked off.
 * Virtual time moves in frame() or where a test changes now by hand. TearDown stops the HTTP
 * manager and takes back the clock and the hook, because these outlast the fixture they refer to.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/platform/Clock.h"
#include "engine/platform/Dispatcher.h"
#include "engine/platform/Http.h"
#include "game/core/GameManager.h"
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/OrvApiStats.h"
#include "game/net/http/OrvHttpManager.h"

// A network whose calls are answered by the test.
class HttpTwin final : public engine::Http {
 public:
  struct Call {
    engine::HttpRequest request;
    Done done;
  };
  std::vector<Call> calls;  // not answered yet

  void send(engine::HttpRequest request, Done done) override {
    calls.push_back({std::move(request), std::move(done)});
  }
  void answer(std::size_t index, engine::HttpReply reply) {
    // The call leaves the list before its callback runs, so whatever the callback sends cannot
    // move or destroy it.
    const Call call = std::move(calls.at(index));
    calls.erase(calls.begin() + static_cast<std::ptrdiff_t>(index));
    call.done(std::move(reply));
  }
};

// The client's side of all calls without a network, on virtual time.
class NetTest : public testing::Test {
 protected:
  void SetUp() override {
    using namespace Orvane;
    engine::Clock::use([this] { return now; });
    GameManager::renew();
    game().initGame();
    Net::OrvHttpManager::start(http, dispatcher);
    Net::OrvHttpSettings::setServer("https://list");
    Net::OrvHttpSettings::api_url_base = "https://api/";
    Net::OrvHttpSettings::critical_url_base = "https://critical/";
    Net::Api::OrvApiStats::clear();
    Net::Api::OrvApiStats::play_start = -1;
  }
  void TearDown() override {
    Orvane::Net::OrvHttpManager::stop();
    Orvane::Net::Api::OrvApiHost::checkFatalError = nullptr;
    engine::Clock::use({});
  }

  void frame(double seconds = 1.0 / 30) {
    // A default frame adds 33 ms, as the fraction is cut off, while the dispatcher gets the full
    // 1/30 s.
    now += static_cast<std::int64_t>(seconds * 1000);
    dispatcher.run(seconds);
  }
  void answer(const std::string& body, std::size_t index = 0) {
    answer({.status = 200, .body = body}, index);
  }
  void answer(engine::HttpReply reply, std::size_t index = 0) {
    http.answer(index, std::move(reply));
    frame();
  }

  std::int64_t now = 1'500'000'000'000;
  engine::Dispatcher dispatcher;
  HttpTwin http;
};
