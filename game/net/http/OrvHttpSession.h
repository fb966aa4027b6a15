#pragma once
#include <string>

namespace Orvane::Net {

// A session id that expires. Unused at present: the calls carry a token instead.
class OrvHttpSession {
 public:
  static void setSessionId(std::string id);
  static std::string getSessionId();  // empty when there is none or it has expired
};

}  // namespace Orvane::Net
