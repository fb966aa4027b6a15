#pragma once
#include <optional>

#include "engine/draw/Texture.h"
#include "engine/platform/Http.h"
#include "game/base/Engine.h"

// A call to an outside service that is on its way. A routine waits for it behind the connecting indicator.
class Exchange {
 public:
  explicit Exchange(HttpRequest request);
  const HttpReply& reply() const { return reply_->value(); }
  bool succeeded() const { return reply().status == 200; }

  static Step<> wait(Exchange call);

  // Only from the web; null when it can't be had.
  static void loadPicture(const std::string& address, std::function<void(std::shared_ptr<Texture>)> answer);

 private:
  std::shared_ptr<std::optional<HttpReply>> reply_ = std::make_shared<std::optional<HttpReply>>();
};
