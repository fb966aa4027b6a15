#pragma once

#include <string>

#include "server/http/GuardedServer.h"

// Plays Twitter and Facebook, as far as the game needs them to link an account, so that the whole way can be
// walked on one machine. Any name signs in, and nothing is kept: tokens carry their own proof.
class StandIns {
 public:
  explicit StandIns(const std::string& secret);

  // The settings that lead a game here, as the lines of its file of keys.
  std::string keys(const std::string& origin) const;
  // What lies below "/outside/".
  void answer(const httplib::Request& request, const std::string& origin, httplib::Response& response) const;

 private:
  void twitter(const httplib::Request& request, const std::string& origin, httplib::Response& response) const;
  void facebook(const httplib::Request& request, httplib::Response& response) const;
  std::string proofOf(const std::string& text) const;
  std::string tokenOf(const std::string& account, const std::string& purpose) const;
  std::string accountOf(const std::string& token, const std::string& purpose) const;  // empty: it is forged

  std::string secret;
};
