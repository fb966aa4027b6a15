#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
  std::string method = "GET";
  std::string url = {};
  HttpHeaders headers = {};
  std::string body = {};
  int timeout = 3000;  // milliseconds for the whole call
  // The call may take any time as long as data arrives: the timeout only counts while none does.
  bool isLarge = false;
  // Treated like `isLarge`, and redirects are followed.
  bool isFile = false;
};

struct HttpReply {
  enum class Failure {
    none,
    connection,  // not resolved, not connected, interrupted or too slow: a retry may help
    refused,     // wrong certificate, or no HTTP server: a retry won't help
  };
  Failure failure = Failure::none;
  int status = 0;  // HTTP status; 0 after a failure
  HttpHeaders headers = {};
  // As received: still compressed when "Content-Encoding" says so, and incomplete after an interruption.
  std::string body = {};

  // Names and values are compared without regard to letter case.
  const std::string* findHeader(std::string_view name) const;
  bool hasHeader(std::string_view name, std::string_view value) const;
};

// Sends HTTP requests in parallel, each on its own connection.
class Http {
 public:
  // Called on the sender's thread, once for every request, except for those dropped when the Http object is
  // destroyed.
  using Done = std::function<void(HttpReply)>;

  virtual ~Http() = default;
  // To be called from any thread.
  virtual void send(HttpRequest request, Done done) = 0;
};

}  // namespace engine
