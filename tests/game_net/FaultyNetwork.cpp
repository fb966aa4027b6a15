/*
 * Carries bytes between the game and its server on a local port and spoils each connection in the
 * way set for it. One thread accepts; every connection then gets a thread of its own, which passes
 * blocks both ways until one end closes, a send fails or nothing comes for five seconds. The
 * connections share the speed limit, which a mutex guards.
 */
#include "tests/game_net/FaultyNetwork.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <stdexcept>

namespace {

sockaddr_in local(int port) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  return address;
}

}  // namespace

FaultyNetwork::FaultyNetwork(const int& serverPort) : serverPort_(serverPort) {
  listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  // Port 0 lets the system choose a free port; getsockname then tells which one it was.
  sockaddr_in address = local(0);
  socklen_t size = sizeof address;
  if (bind(listener_, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(listener_, 64) != 0 ||
      getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size) != 0)
    throw std::runtime_error("no port to be had");
  port = ntohs(address.sin_port);
  thread_ = std::thread([this] { accept(); });
}

FaultyNetwork::~FaultyNetwork() {
  // Wakes the thread out of its accept, which then fails and ends the loop. The join also waits
  // for the carriers, so the socket is closed last.
  shutdown(listener_, SHUT_RDWR);
  thread_.join();
  close(listener_);
}

void FaultyNetwork::accept() {
  std::vector<std::jthread> carriers;
  for (int client = 0; (client = ::accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;)
    carriers.emplace_back(
        [this, client, fault = faults[connections++ % faults.size()]] { carry(client, fault); });
}

void FaultyNetwork::waitForRoom(ssize_t bytes) {
  if (bytesASecond <= 0) return;
  const auto now = std::chrono::steady_clock::now();
  std::unique_lock lock(mutex_);
  // Each block books its time behind the blocks before it. At 14000 bytes a second a block of 1400
  // takes 0.1 s, so the second of two that come together waits 0.2 s. Idle time earns no credit.
  free_ =
      std::max(free_, now) +
      std::chrono::microseconds(static_cast<std::int64_t>(static_cast<double>(bytes) * 1e6 / bytesASecond));
  const auto turn = free_;
  // Sleeping with the lock held would keep other connections from booking their turn.
  lock.unlock();
  std::this_thread::sleep_until(turn);
}

void FaultyNetwork::carry(int client, Fault fault) {
  const int server = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  // The port is read anew through the reference, so a server that comes back on another port is
  // found.
  const sockaddr_in address = local(serverPort_);
  bool open = fault != Fault::refused &&
              connect(server, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
  // The game sends twice on a connection: first its TLS handshake, then the call.
  int spoken = 0;
  bool gameSpeaks = false;
  std::array<char, 1400> bytes;
  std::array<pollfd, 2> ends = {{{client, POLLIN, 0}, {server, POLLIN, 0}}};
  while (open && poll(ends.data(), ends.size(), 5000) > 0)
    for (const int from : {0, 1}) {
      if (!open || ends[from].revents == 0) continue;
      const ssize_t count = read(ends[from].fd, bytes.data(), bytes.size());
      // Counts turns, not reads: several blocks from the game in a row are one turn until the
      // server has spoken.
      if (from == 0 && !gameSpeaks) ++spoken;
      gameSpeaks = from == 0;
      if (from == 1 && count > 0) waitForRoom(count);
      if (fault == Fault::slow) std::this_thread::sleep_for(std::chrono::milliseconds(40));
      // The reply to the second turn is read and dropped while the connection stays open, so the
      // game is left waiting.
      const bool lost = fault == Fault::replyLost && from == 1 && spoken == 2;
      open = count > 0 && (lost || send(ends[1 - from].fd, bytes.data(), count, MSG_NOSIGNAL) == count);
    }
  close(client);
  close(server);
}
