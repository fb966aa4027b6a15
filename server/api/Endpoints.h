#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "server/call/Call.h"

// One request line that the game can send.
struct Endpoint {
  enum Kind {
    open,     // needs no session
    reads,    // repeating it does no harm
    changes,  // happens once, however often the game repeats it
  };

  const char* method;
  const char* path;  // "*" stands for any part, "@*" for one that begins with "@"
  Kind kind;
  Json (*rule)(
      Call&);  // none while its area is not built: it is refused with a code that lets the game go on
};

// The endpoint of a request and the parts that its wildcards took, or nothing for a request that the game
// never sends.
const Endpoint* findEndpoint(std::string_view method, std::string_view path, std::vector<std::string>& parts);
