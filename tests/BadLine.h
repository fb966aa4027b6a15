#pragma once
#include "game/net/http/OrvHttpManager.h"

// Sits between the game and its server, and lets certain calls fail on request.
//
//   BadLine line;
//   line.fail("/leave");  // the call never arrives; with {.status = 500} the server itself fails
//   line.mend();
class BadLine final : public engine::Http {
 public:
  BadLine() { Manager::start(*this, Manager::dispatcher()); }
  ~BadLine() override { Manager::start(real_, Manager::dispatcher()); }
  BadLine(const BadLine&) = delete;
  BadLine& operator=(const BadLine&) = delete;

  void fail(std::string partOfAddress,
            engine::HttpReply reply = {.failure = engine::HttpReply::Failure::connection}) {
    part_ = std::move(partOfAddress);
    reply_ = std::move(reply);
  }
  void mend() { reply_.reset(); }

  void send(engine::HttpRequest request, Done done) override {
    if (reply_ && request.url.find(part_) != std::string::npos)
      done(*reply_);
    else
      real_.send(std::move(request), std::move(done));
  }

 private:
  using Manager = Orvane::Net::OrvHttpManager;
  engine::Http& real_ = Manager::sender();
  std::string part_;
  std::optional<engine::HttpReply> reply_;
};
