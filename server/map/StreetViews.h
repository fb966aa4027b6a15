#pragma once

#include <cstdint>
#include <string>

// Which of the street-level pictures shows the place, looking that way: its name among the server's pictures.
std::string streetViewOf(double latitude, double longitude, double heading, std::int64_t now);
