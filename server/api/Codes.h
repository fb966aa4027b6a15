#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

// The status codes that the game knows. Those from 209000 on end the session or the play, so an ordinary
// refusal never uses them.
enum class Code : std::int32_t {
  ok = 0,
  loginWithoutUuid = 501,
  loginUnknown = 502,
  passwordTooShort = 601,
  passwordTooLong = 602,
  switchUnknownPlayer = 701,
  switchWrongPassword = 702,
  switchToOneself = 704,
  playerNotFound = 2101,
  nameRefused = 2201,
  commentRefused = 2202,
  presentNotFound = 7501,
  presentsAllFailed = 7502,
  presentAlreadyReceived = 7503,
  refused = 200000,
  noToken = 209920,
  invalidToken = 209921,
  noService = 209900,
  inMaintenance = 209901,
  oldApplication = 209910,
};

// Ends a call without any change. The game gets the code; the text says to a developer what was wrong.
class Refusal : public std::runtime_error {
 public:
  Refusal(Code why, const std::string& text) : std::runtime_error(text), code(why) {}

  const Code code;
};
