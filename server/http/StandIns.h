#pragma once

#include <string>

#include "server/http/GuardedServer.h"

// Plays Twitter and Facebook, as far as the game needs them to link an account, so that linking can be tried
// on one machine. Any name can sign in. Nothing is stored: each token proves itself by a signature.
class StandIns {
 public:
  explicit StandIns(const std::string& secret);

  // The settings that make a game use this server instead of the real services, as lines for its file of
  // keys.
  std::string keys(const std::string& origin) const;
  // Answers the requests below "/outside/".
  void answer(const httplib::Request& request, const std::string& origin, httplib::Response& response) const;

 private:
  void twitter(const httplib::Request& request, const std::string& origin, httplib::Response& response) const;
  void facebook(const httplib::Request& request, httplib::Response& response) const;
  std::string proofOf(const std::string& text) const;
  std::string tokenOf(const std::string& account, const std::string& purpose) const;
  // Empty when the token is forged.
  std::string accountOf(const std::string& token, const std::string& purpose) const;

  std::string secret_;
};
