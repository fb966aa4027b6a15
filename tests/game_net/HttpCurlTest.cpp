/*
 * Tests the HTTP client against real sockets on the local machine. Stranger plays a server that
 * sends fixed bytes, broken ones included, while ServerProgram provides a real one with a
 * certificate. The tests check how a call's end is reported: failures of the line count as
 * connection, and what the client itself will not accept counts as refused. The replies come by
 * callback, which the helper turns into a plain blocking call.
 */
#include "engine/platform/HttpCurl.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <spdlog/sinks/ostream_sink.h>
#include <spdlog/spdlog.h>
#include <sys/socket.h>
#include <unistd.h>

#include <future>
#include <sstream>
#include <thread>

#include "tests/ServerProgram.h"

namespace {
using namespace engine;
using Failure = HttpReply::Failure;

// A server that answers every call with the same bytes, valid or not, and then closes the connection or stays
// silent.
class Stranger {
 public:
  Stranger(std::string says, bool hangsUp) : says_(std::move(says)), hangsUp_(hangsUp) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener_, 1);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    // Started last, when the socket listens and the address is known, so a call can come as soon
    // as the constructor is done.
    thread_ = std::jthread([this] { answer(); });
  }
  ~Stranger() {
    // Ends an accept that is still waiting for a caller. A silent Stranger that did get a call
    // goes on reading until the client closes, so the client must let go before the join can
    // return.
    shutdown(listener_, SHUT_RDWR);
    thread_.join();
    close(listener_);
  }
  std::string url;

 private:
  void answer() const {
    // Takes a single connection, so a test needs a new Stranger for each call it makes.
    const int client = accept(listener_, nullptr, nullptr);
    if (client < 0) return;
    char call[4096];
    if (read(client, call, sizeof call) > 0) send(client, says_.data(), says_.size(), MSG_NOSIGNAL);
    while (!hangsUp_ && read(client, call, sizeof call) > 0) continue;
    close(client);
  }

  const std::string says_;
  const bool hangsUp_;
  const int listener_ = socket(AF_INET, SOCK_STREAM, 0);
  std::jthread thread_;
};

HttpReply get(Http& http, const std::string& url, int timeout = 500) {
  std::promise<HttpReply> reply;
  // The callback holds a reference to the promise, which is sound because the function does not
  // return before the reply is there.
  http.send({.url = url, .timeout = timeout}, [&reply](HttpReply came) { reply.set_value(std::move(came)); });
  return reply.get_future().get();
}

TEST(HttpCurl, TellsWhatCameOfACall) {
  HttpCurl http;
  struct Case {
    const char* says;
    bool hangsUp;
    Failure failure;
    int status;
    const char* body;
  };
  const Case cases[] = {
      {"HTTP/1.1 200 OK\r\nContent-Length: 2\r\nX-Two:  b \r\n\r\nhi", false, Failure::none, 200, "hi"},
      {"HTTP/1.1 302 Found\r\nLocation: http://127.0.0.1:1/\r\nContent-Length: 0\r\n\r\n", true,
       Failure::none, 302, ""},
      {"HTTP/1.1 200 OK\r\nContent-Length: 20\r\n\r\nhalf of", true, Failure::connection, 0, "half of"},
      {"HTTP/1.1 200 OK\r\nContent-Length: 20\r\n\r\nhalf of", false, Failure::connection, 0, "half of"},
      {"", true, Failure::connection, 0, ""},
      {"", false, Failure::connection, 0, ""},
  };
  // A reply cut short keeps the bytes that came, "half of" out of 20, but reports status 0.
  // Whether the server hangs up or stays silent until the 500 ms are over makes no difference. The
  // 302 is handed on as it is and not followed.
  for (const Case& test : cases) {
    const Stranger stranger(test.says, test.hangsUp);
    const HttpReply reply = get(http, stranger.url);
    EXPECT_EQ(reply.failure, test.failure) << test.says;
    EXPECT_EQ(reply.status, test.status) << test.says;
    EXPECT_EQ(reply.body, test.body);
    // The name matches in any case, and so does the value, without the blanks around it: "X-Two:
    // b " is found as "x-two" with "B".
    EXPECT_EQ(reply.hasHeader("x-two", "B"), test.status == 200);
  }
  EXPECT_EQ(get(http, "http://127.0.0.1:1/").failure, Failure::connection);
  EXPECT_EQ(get(http, "file:///etc/hostname").failure, Failure::refused);
}

TEST(HttpCurl, FollowsFilesThatHaveMovedButOnlyOnTheWeb) {
  HttpCurl http("");
  const auto fetchFrom = [&http](const std::string& place) {
    const Stranger signpost("HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: " + place + "\r\n\r\n",
                            true);
    std::promise<HttpReply> reply;
    // Marking the call as a file makes the client follow the Location, unlike the plain call in
    // the test above.
    http.send({.url = signpost.url, .isFile = true},
              [&reply](HttpReply came) { reply.set_value(std::move(came)); });
    return reply.get_future().get();
  };
  const Stranger home("HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\npng", true);
  EXPECT_EQ(fetchFrom(home.url).body, "png");
  // A redirect must not open a way to local files.
  EXPECT_EQ(fetchFrom("file:///etc/passwd").failure, Failure::refused);
}

TEST(HttpCurl, StopsASenderThatNeverEnds) {
  HttpCurl http;
  // Without a Content-Length the body ends when the connection closes, which this Stranger does
  // not do. After 65 MiB the client has to give up by itself; the long timeout and the refusal
  // show that time was not the reason.
  const Stranger flood("HTTP/1.1 200 OK\r\n\r\n" + std::string(65 << 20, 'x'), false);
  EXPECT_EQ(get(http, flood.url, 60000).failure, Failure::refused);
}

TEST(HttpCurl, SpeaksOnlyToServersThatItTrusts) {
  const ServerProgram server;
  const std::string url = "https://127.0.0.1:" + std::to_string(server.port) + "/api/servers";
  // Both clients call the same address, so the certificate they were given is the sole difference.
  HttpCurl knows(server.trust()), doesNot;
  EXPECT_EQ(get(knows, url, 10000).status, 200);
  EXPECT_EQ(get(doesNot, url, 10000).failure, Failure::refused);
}

TEST(HttpCurl, BlamesTheCertificateOnlyWhenItDoesNotFit) {
  std::ostringstream log;
  auto& sinks = spdlog::default_logger()->sinks();
  sinks.push_back(std::make_shared<spdlog::sinks::ostream_sink_mt>(log));
  const ServerProgram server, other;
  HttpCurl http(other.trust());
  // Hangs up during the TLS handshake. That is a fault of the line, and the log must not blame the
  // certificate for it.
  const Stranger badLine("", true);
  get(http, "https" + badLine.url.substr(4), 10000);
  EXPECT_EQ(log.str().find("is not the certificate"), std::string::npos) << log.str();
  get(http, "https://127.0.0.1:" + std::to_string(server.port) + "/api/servers", 10000);
  EXPECT_NE(log.str().find("is not the certificate"), std::string::npos) << log.str();
  // The sink writes into the local stream, so it has to leave the shared logger before the stream
  // is gone.
  sinks.pop_back();
}

TEST(HttpCurl, EndsAtOnceWithCallsUnderWay) {
  const Stranger silent("", false);
  // Shared with the callback: a count of 1 at the end proves that the client has dropped the
  // callback without calling it.
  std::shared_ptr<int> held = std::make_shared<int>();
  const auto start = std::chrono::steady_clock::now();
  {
    HttpCurl http;
    http.send({.url = silent.url, .timeout = 60000},
              [held](const HttpReply&) { FAIL() << "the game has ended"; });
    // Gives the call time to get under way, so that the client is destroyed in the middle of it.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
  }
  // Far below the call's own timeout of 60 seconds, so waiting for that would fail here.
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
  EXPECT_EQ(held.use_count(), 1);
}

}  // namespace
