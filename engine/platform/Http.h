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
  // It may take as long as it likes while bytes arrive: the time counts only while none do.
  bool isLarge = false;
  // A file is large, and it is followed when it has moved.
  bool isFile = false;
};

struct HttpReply {
  enum class Failure {
    none,
    connection,  // no address, no connection, cut off on the way, too slow: another try may help
    refused,     // the other side is not who it should be, or speaks no HTTP
  };
  Failure failure = Failure::none;
  int status = 0;  // of HTTP; 0 after a failure
  HttpHeaders headers = {};
  std::string body = {};  // as it was sent, still packed when "Content-Encoding" says so; also a cut-off one

  // Without regard to letter case.
  const std::string* findHeader(std::string_view name) const;
  bool hasHeader(std::string_view name, std::string_view value) const;
};

// Sends calls side by side, each on a connection of its own.
class Http {
 public:
  // Runs on the sender's thread, once for every call that was not dropped with the sender itself.
  using Done = std::function<void(HttpReply)>;

  virtual ~Http() = default;
  // Any thread.
  virtual void send(HttpRequest request, Done done) = 0;
};

}  // namespace engine
