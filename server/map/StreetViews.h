#pragma once

#include <string>

// Which of the street-level pictures shows the place, looking that way: its name among the server's pictures.
std::string streetViewOf(double latitude, double longitude, double heading);
