#pragma once
#include <memory>

#include "engine/platform/Http.h"

namespace engine {

// HTTP with libcurl. One thread carries all requests; the destructor drops the running ones at once.
class HttpCurl final : public Http {
 public:
  // `trust` is a PEM file with the certificates to trust instead of the system's; empty for the system's.
  explicit HttpCurl(std::string trust = {});
  ~HttpCurl() override;
  void send(HttpRequest request, Done done) override;

 private:
  class Engine;
  std::unique_ptr<Engine> engine_;
};

}  // namespace engine
