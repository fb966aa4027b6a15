#pragma once
#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>
#include <vector>

// A stretch of network between the game and its server that treats each connection in its own way.
class FaultyNetwork {
 public:
  enum class Fault {
    none,
    refused,    // closed at once
    replyLost,  // the server reads the call and answers, but the answer never arrives
    slow,       // everything takes its time
  };

  explicit FaultyNetwork(const int& serverPort);
  ~FaultyNetwork();

  int port = 0;
  std::vector<Fault> faults = {Fault::none};  // for one connection after the other, again and again
  std::atomic<int> connections = 0;
  double bytesASecond = 0;  // on the way to the game, for all connections together; 0: any number

 private:
  void accept();
  void carry(int client, Fault fault);
  void waitForRoom(ssize_t bytes);

  const int& serverPort_;
  int listener_ = -1;
  std::thread thread_;
  std::mutex mutex_;
  std::chrono::steady_clock::time_point free_;  // when the line has carried what was sent so far
};
