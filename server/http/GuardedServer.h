#pragma once

#include <httplib.h>

#include <mutex>
#include <set>
#include <string>

// An HTTPS server that no client can block or fill up. The library alone limits only bodies that name their
// length, and waits for a client as long as some bytes trickle in. Here every request has a limit in size and
// time, whatever its form, every connection has its own thread, and no address can take all threads.
class GuardedServer : public httplib::SSLServer {
 public:
  static constexpr std::size_t largestRequest = 1024 * 1024;

  GuardedServer(X509* certificate, EVP_PKEY* key);

 private:
  bool process_and_close_socket(socket_t socket) override;

  std::mutex lock_;
  std::multiset<std::string> served_;  // the address of each connection that has a thread
};
