#pragma once
#include <memory>

#include "engine/platform/Http.h"

namespace engine {

// HTTP by libcurl. One thread of its own carries all calls; destroying it drops what is under way at once.
class HttpCurl final : public Http {
 public:
  // `trust` is a PEM file with the certificates to trust in place of the system's; empty for those.
  explicit HttpCurl(std::string trust = {});
  ~HttpCurl() override;
  void send(HttpRequest request, Done done) override;

 private:
  class Engine;
  std::unique_ptr<Engine> engine_;
};

}  // namespace engine
