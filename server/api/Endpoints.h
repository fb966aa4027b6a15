#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "server/call/Call.h"

// A request that the game can send, and the rule that answers it.
struct Endpoint {
  enum Kind {
    open,     // needs no session
    reads,    // changes nothing, so repeating it does no harm
    changes,  // carried out only once, however often the game repeats it
  };

  const char* method;
  const char* path;  // "*" stands for any part of the path, "@*" for a part that begins with "@"
  Kind kind;
  // Null for a call that this server does not offer. Its refusal has a code that lets the game go on.
  Json (*rule)(Call&);
};

// Finds the endpoint of a request and the path parts that its wildcards matched. Null for a request that the
// game never sends.
const Endpoint* findEndpoint(std::string_view method, std::string_view path, std::vector<std::string>& parts);
