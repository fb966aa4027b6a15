#pragma once

#include <nlohmann/json.hpp>

// Members keep the order in which they were written: some of what the game shows follows it.
using Json = nlohmann::ordered_json;
