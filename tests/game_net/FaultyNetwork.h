#pragma once
#include <atomic>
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

 private:
  void accept();
  void carry(int client, Fault fault) const;

  const int& serverPort_;
  int listener_ = -1;
  std::thread thread_;
};
