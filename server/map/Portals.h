#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <vector>

// The places of the map that are portals: they follow from the country itself, so each park, square or bridge
// that has one has it for everybody and for good.
namespace Landscape {

struct Portal {
  std::int64_t id;
  double latitude, longitude;
  int theme;  // what kind of place it is, as the table of portal objects numbers them
  int level, element;
  int beginning, ending;  // which words make its name, 0 to 9999
  int city, quarter;      // likewise; the same for all portals of a city, and of a quarter in it
  int block, lot;         // the numbers of its address
};

std::optional<Portal> findPortal(std::int64_t id);

// Those within so many metres, the nearest first.
std::vector<Portal> portalsAround(double latitude, double longitude, double metres,
                                  std::size_t most = SIZE_MAX);

// Every point on earth has one; beyond the map's northern and southern edge it stands on that edge.
Portal nearestPortal(double latitude, double longitude);

double metresBetween(double latitude, double longitude, const Portal& portal);

}  // namespace Landscape
