#pragma once
#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>
#include <vector>

// A network between the game and its server that gives each connection its own fault.
class FaultyNetwork {
 public:
  enum class Fault {
    none,
    refused,    // closed at once
    replyLost,  // the server carries out the call, but its reply never arrives
    slow,       // everything is delayed
  };

  explicit FaultyNetwork(const int& serverPort);
  ~FaultyNetwork();

  int port = 0;
  std::vector<Fault> faults = {Fault::none};  // one for each new connection, in turn
  std::atomic<int> connections = 0;
  double bytesASecond = 0;  // towards the game, for all connections together; 0: no limit

 private:
  void accept();
  void carry(int client, Fault fault);
  void waitForRoom(ssize_t bytes);

  const int& serverPort_;
  int listener_ = -1;
  std::thread thread_;
  std::mutex mutex_;
  std::chrono::steady_clock::time_point free_;  // when everything sent so far has passed the line
};
