#pragma once
#include "game/net/http/OrvHttpManager.h"

// Sits between the game and its server, and lets certain calls fail on request.
//
//   BadLine line;
//   line.fail("/leave");  // the call never arrives; with {.status = 500} the server itself fails
//   line.fail("");        // no call arrives any more
//   line.mend();
//   line.loseNext();      // the server carries out the next call, but its reply never arrives
class BadLine final : public engine::Http {
 public:
  BadLine() { Manager::start(*this, Manager::dispatcher()); }
  ~BadLine() override { Manager::start(real_, Manager::dispatcher()); }
  BadLine(const BadLine&) = delete;
  BadLine& operator=(const BadLine&) = delete;

  void fail(std::string partOfAddress, engine::HttpReply reply = noConnection) {
    part_ = std::move(partOfAddress);
    reply_ = std::move(reply);
  }
  void mend() { reply_.reset(); }
  // With a status, a server in between replies in place of the real one.
  void loseNext(int status = 0) {
    instead_ = status == 0 ? noConnection : engine::HttpReply{.status = status};
  }

  void send(engine::HttpRequest request, Done done) override {
    if (reply_ && request.url.find(part_) != std::string::npos) return done(*reply_);
    if (instead_)
      done = [done, reply = *std::exchange(instead_, {})](const engine::HttpReply&) { done(reply); };
    real_.send(std::move(request), std::move(done));
  }

 private:
  using Manager = Orvane::Net::OrvHttpManager;
  static inline const engine::HttpReply noConnection{.failure = engine::HttpReply::Failure::connection};
  engine::Http& real_ = Manager::sender();
  std::string part_;
  std::optional<engine::HttpReply> reply_, instead_;
};
