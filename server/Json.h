#pragma once

#include <nlohmann/json.hpp>

// The members of an object keep the order in which they were written, because parts of the game show them in
// that order.
using Json = nlohmann::ordered_json;
