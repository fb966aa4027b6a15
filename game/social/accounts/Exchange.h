#pragma once
#include <optional>

#include "engine/draw/Texture.h"
#include "engine/platform/Http.h"
#include "game/base/Engine.h"

// A running request to an outside service. Routines wait for it with `wait`, which shows the
// connecting indicator.
class Exchange {
 public:
  explicit Exchange(HttpRequest request);
  const HttpReply& reply() const { return reply_->value(); }
  bool succeeded() const { return reply().status == 200; }

  static Step<> wait(Exchange call);

  // Loads a picture from a web address. Null when that fails.
  static void loadPicture(const std::string& address, std::function<void(std::shared_ptr<Texture>)> answer);

 private:
  std::shared_ptr<std::optional<HttpReply>> reply_ = std::make_shared<std::optional<HttpReply>>();
};
