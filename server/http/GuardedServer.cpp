#include "server/http/GuardedServer.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <poll.h>

#include <chrono>
#include <condition_variable>
#include <deque>

namespace {

using namespace std::chrono_literals;
using Time = std::chrono::steady_clock;

constexpr auto timeToAsk = 6s;  // for the TLS handshake and the whole request
constexpr auto longestStandstill = 30s;
// One address gets half of the threads at most, so that one computer can't keep all others out.
constexpr std::size_t mostThreads = 512, mostForOne = mostThreads / 2;

// Longest line of a request's head. The game's own lines have at most a third of this. The library matches
// these lines with regular expressions, which take half a kilobyte of stack for every character and never
// return it.
constexpr std::size_t longestLine = 1024;

// Old versions of the library expect nothing, new ones want to know whether the job was taken.
using Taken = decltype(std::declval<httplib::TaskQueue&>().enqueue({}));

// A thread pool that starts a thread whenever none is idle, and keeps it.
class GrowingPool final : public httplib::TaskQueue {
 public:
  Taken enqueue(std::function<void()> job) override {
    const std::lock_guard lock(mutex_);
    jobs_.push_back(std::move(job));
    if (jobs_.size() > idle_ && threads_.size() < mostThreads) {
      try {
        threads_.emplace_back([this] { work(); });
      } catch (const std::system_error&) {
        // The system has no room for one more thread, so the job waits for one of the others.
      }
    }
    wake_.notify_one();
    return Taken(true);
  }
  void shutdown() override {
    {
      const std::lock_guard lock(mutex_);
      over_ = true;
    }
    wake_.notify_all();
    for (std::thread& thread : threads_) thread.join();
  }

 private:
  void work() {
    for (std::unique_lock lock(mutex_);; lock.lock()) {
      ++idle_;
      wake_.wait(lock, [this] { return over_ || !jobs_.empty(); });
      --idle_;
      if (jobs_.empty()) return;
      const auto job = std::move(jobs_.front());
      jobs_.pop_front();
      lock.unlock();
      job();
    }
  }

  std::mutex mutex_;
  std::condition_variable wake_;
  std::deque<std::function<void()>> jobs_;
  std::vector<std::thread> threads_;
  std::size_t idle_ = 0;
  bool over_ = false;
};

class Connection final : public httplib::Stream {
 public:
  Connection(socket_t socket, SSL_CTX* context) : socket_(socket), tls_(SSL_new(context), SSL_free) {
    fcntl(socket, F_SETFL, fcntl(socket, F_GETFL) | O_NONBLOCK);
  }
  ~Connection() override {
    if (tls_ && SSL_is_init_finished(tls_.get())) SSL_shutdown(tls_.get());
    close(socket_);
  }

  bool greet() {
    return tls_ && SSL_set_fd(tls_.get(), socket_) == 1 &&
           until(deadline_, [this] { return SSL_accept(tls_.get()); }) > 0;
  }

  ssize_t read(char* bytes, std::size_t size) override {
    if (room_ == 0) return -1;
    const int wanted = static_cast<int>(std::min(size, room_));
    const int count = until(deadline_, [&] { return SSL_read(tls_.get(), bytes, wanted); });
    if (count <= 0) return count;
    room_ -= static_cast<std::size_t>(count);
    return hasModestHead({bytes, static_cast<std::size_t>(count)}) ? count : -1;
  }
  ssize_t write(const char* bytes, std::size_t size) override {
    // Always writes everything, because the library makes a single call for some data.
    for (std::size_t done = 0; done < size;) {
      const int piece = static_cast<int>(std::min<std::size_t>(size - done, 16384));
      if (until(Time::now() + longestStandstill, [&] { return SSL_write(tls_.get(), bytes + done, piece); }) <
          0)
        return -1;
      done += static_cast<std::size_t>(piece);
    }
    return static_cast<ssize_t>(size);
  }
  bool is_readable() const override { return true; }  // read() and write() wait themselves
  bool is_writable() const override { return true; }
  socket_t socket() const override { return socket_; }
  void get_remote_ip_and_port(std::string& address, int& port) const override {
    ask(getpeername, address, port);
  }
  void get_local_ip_and_port(std::string& address, int& port) const override {
    ask(getsockname, address, port);
  }

 private:
  // Whether the lines of the request's head are short enough so far. The head ends with an empty line; the
  // body after it may hold anything.
  bool hasModestHead(std::string_view piece) {
    for (const char character : piece) {
      if (headIsRead_) break;
      if (++line_ > longestLine) return false;
      if (character == '\n') headIsRead_ = line_ == 2 && previous_ == '\r', line_ = 0;
      previous_ = character;
    }
    return true;
  }

  // Repeats a TLS operation until it succeeds. Returns -1 when it fails or the time is up.
  template <class Operation>
  int until(Time::time_point end, Operation operation) {
    while (true) {
      ERR_clear_error();
      const int result = operation();
      if (result > 0) return result;
      const int why = SSL_get_error(tls_.get(), result);
      if (why == SSL_ERROR_ZERO_RETURN) return -1;
      const auto left = std::chrono::ceil<std::chrono::milliseconds>(end - Time::now()).count();
      if (left <= 0 || (why != SSL_ERROR_WANT_READ && why != SSL_ERROR_WANT_WRITE)) return -1;
      pollfd waited{socket_, why == SSL_ERROR_WANT_READ ? short{POLLIN} : short{POLLOUT}, 0};
      poll(&waited, 1, static_cast<int>(left));
    }
  }

  void ask(int (*endOf)(int, sockaddr*, socklen_t*), std::string& address, int& port) const {
    sockaddr_storage end{};
    socklen_t length = sizeof end;
    char host[NI_MAXHOST], service[NI_MAXSERV];
    if (endOf(socket_, reinterpret_cast<sockaddr*>(&end), &length) != 0 ||
        getnameinfo(reinterpret_cast<sockaddr*>(&end), length, host, sizeof host, service, sizeof service,
                    NI_NUMERICHOST | NI_NUMERICSERV) != 0)
      return;
    address = host;
    port = std::atoi(service);
  }

  const socket_t socket_;
  const std::unique_ptr<SSL, decltype(&SSL_free)> tls_;
  const Time::time_point deadline_ = Time::now() + timeToAsk;
  std::size_t room_ = GuardedServer::largestRequest;
  std::size_t line_ = 0;  // length of the current line so far
  char previous_ = 0;
  bool headIsRead_ = false;
};

}  // namespace

GuardedServer::GuardedServer(X509* certificate, EVP_PKEY* key) : SSLServer(certificate, key) {
  new_task_queue = [] { return new GrowingPool; };
  set_payload_max_length(largestRequest);
}

// Serves one request on each connection, because the game opens a new one for every request.
bool GuardedServer::process_and_close_socket(socket_t socket) {
  Connection connection(socket, ssl_context());
  std::string address, own;
  int port = 0, ownPort = 0;
  connection.get_remote_ip_and_port(address, port);
  connection.get_local_ip_and_port(own, ownPort);

  std::unique_lock guard(lock_);
  if (served_.count(address) >= mostForOne) return false;
  const auto visit = served_.insert(address);
  guard.unlock();

  const auto prepare = [](httplib::Request& request) {
    // Only ranges of the form "from here to the end" are supported. For several ranges the library would build
    // the reply in memory, and for a range beyond the end it would promise bytes that don't exist.
    const httplib::Ranges& asked = request.ranges;
    if (asked.size() != 1 || asked[0].first < 0 || asked[0].second >= 0) request.ranges.clear();
    // A compressed body could unpack to any size. Left compressed, it is no valid call.
    request.headers.erase("Content-Encoding");
    // The game sends no multipart forms, whose lines the library also matches with regular expressions.
    if (request.is_multipart_form_data()) request.headers.erase("Content-Type");
  };
  const auto answer = [&](auto& client) {
    bool closed = false;
    if constexpr (requires { process_request(client, true, closed, prepare); })
      return process_request(client, true, closed, prepare);
    else  // a newer version of the library
      return process_request(client, address, port, own, ownPort, true, closed, prepare);
  };
  const bool answered = connection.greet() && answer(connection);

  guard.lock();
  served_.erase(visit);
  return answered;
}
