#pragma once

#include <cstdint>
#include <string>

// The name of the street-level picture for this place, direction and time of day, among the server's
// pictures.
std::string streetViewOf(double latitude, double longitude, double heading, std::int64_t now);
