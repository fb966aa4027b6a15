#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <vector>

// The portals of the map. They follow from the generated country, so a park, square or bridge with a portal
// has it for every player and for ever.
namespace Landscape {

struct Portal {
  std::int64_t id;
  double latitude, longitude;
  int theme;  // kind of place, as numbered in the table of portal objects
  int level, element;
  int beginning, ending;  // choose the words of its name, 0 to 9999
  int city, quarter;      // choose the names of the city and of the quarter, the same for all portals there
  int block, lot;         // numbers of its address
};

std::optional<Portal> findPortal(std::int64_t id);

// The portals within this distance, the nearest first.
std::vector<Portal> portalsAround(double latitude, double longitude, double metres,
                                  std::size_t most = SIZE_MAX);

// Exists for every point on earth: beyond the map's northern and southern edges, it is a portal near the
// edge.
Portal nearestPortal(double latitude, double longitude);

double metresBetween(double latitude, double longitude, const Portal& portal);

}  // namespace Landscape
