#pragma once
#include <string>

namespace Orvane::Net {

// The id of a session that ends by itself. The game does not use it at present: its calls carry a token.
class OrvHttpSession {
 public:
  static void setSessionId(std::string id);
  static std::string getSessionId();  // empty when there is none, or its time is over
};

}  // namespace Orvane::Net
