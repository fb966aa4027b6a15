#pragma once

#include <httplib.h>

// An HTTPS server that no caller can fill up or hold up. The library limits only bodies that name their
// length, and waits for a sender as long as something trickles in. Here a request has so many bytes and so
// much time in whatever form it comes, and each connection has a thread of its own.
class GuardedServer : public httplib::SSLServer {
 public:
  static constexpr std::size_t largestRequest = 1024 * 1024;

  GuardedServer(X509* certificate, EVP_PKEY* key);

 private:
  bool process_and_close_socket(socket_t socket) override;
};
