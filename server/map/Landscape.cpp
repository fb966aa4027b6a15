/*
 * Computes streets, land use and rivers from coordinates, without any stored state. chance()
 * hashes a place into a number, wave() blends such numbers into smooth curves, and the other
 * functions compare them with thresholds. Streets depend on the crossings and on nearRiver(),
 * which follows riverRow() and riverWidth(). A changed salt, step or constant therefore moves
 * parts of the country, and the portals with them.
 */
#include "server/map/Landscape.h"

#include <cmath>

namespace Landscape {

namespace {

// The world is round: east of the last column comes the first one.
constexpr std::int64_t around = 65536LL * crossings;
// Every pattern repeats after a number of cells that divides the way around the world.
constexpr int avenueEvery = 5, firstAvenue = 2, bridge = 0;
constexpr int seaBand = 0;  // one of four bands; Tokyo has this one to its south
static_assert(around % avenueEvery == 0 && around % riverBand == 0);

// The remainder of a negative number is negative or zero in C++, hence the second step: -1 becomes
// 327679, the last column.
std::int64_t wrapped(std::int64_t number) { return ((number % around) + around) % around; }

bool isAvenue(std::int64_t number) { return wrapped(number) % avenueEvery == firstAvenue; }

// A value that changes smoothly from one chance to the next, `step` cells apart.
double wave(double place, int step, std::int64_t row, int salt) {
  // The weight is flat at both ends, so the pieces join without a kink. For place 7 and step 5,
  // part is 0.4 and smooth 0.352, which takes 64.8% from the chance at 5 and the rest from that at
  // 10.
  const double floor = std::floor(place / step), part = place / step - floor,
               smooth = part * part * (3 - 2 * part);
  const auto from = static_cast<std::int64_t>(floor) * step;
  return chance(from, row, salt) * (1 - smooth) + chance(from + step, row, salt) * smooth;
}

// How green the wider surroundings are, from 0 to 1.
double green(std::int64_t column, std::int64_t row) {
  constexpr int step = 4;
  const std::int64_t above = row - wrapped(row) % step;
  const double part = static_cast<double>(row - above) / step, across = static_cast<double>(column);
  return wave(across, step, above, 11) * (1 - part) + wave(across, step, above + step, 11) * part;
}

bool touchesRiver(const Point& from, const Point& to) {
  const Point middle = {(from.x + to.x) / 2, (from.y + to.y) / 2};
  return nearRiver(from, 0.1) || nearRiver(middle, 0.1) || nearRiver(to, 0.1);
}

}  // namespace

double chance(std::int64_t column, std::int64_t row, int salt) {
  std::uint64_t bits = static_cast<std::uint64_t>(wrapped(column)) * 0x9E3779B97F4A7C15ULL ^
                       static_cast<std::uint64_t>(wrapped(row)) * 0xC2B2AE3D27D4EB4FULL ^
                       static_cast<std::uint64_t>(salt) * 0x165667B19E3779F9ULL;
  for (int round = 0; round < 2; ++round) {
    bits ^= bits >> 31;
    bits *= 0xBF58476D1CE4E5B9ULL;
  }
  bits ^= bits >> 29;
  // Keeps 53 bits, as many as a double holds exactly, and divides by 2 to the 53rd. The result
  // stays below 1, so callers can scale it to an index.
  return static_cast<double>(bits >> 11) / 9007199254740992.0;
}

Point crossing(std::int64_t column, std::int64_t row) {
  // Avenues bend gently; the streets between them are more crooked.
  const auto moved = [](std::int64_t along, std::int64_t across, int salt) {
    // The swing is at most 0.25 cells either way and the crooked part 0.15. A crossing thus moves
    // by up to 0.4, and neighbours stay in order with at least 0.2 between them.
    const double swing = (wave(static_cast<double>(along), 5, across, salt) - 0.5) * 0.5;
    return isAvenue(across) ? swing : swing + (chance(along, across, salt + 1) - 0.5) * 0.3;
  };
  return {static_cast<double>(column) + moved(row, column, 21),
          static_cast<double>(row) + moved(column, row, 23)};
}

Street streetEast(std::int64_t column, std::int64_t row) {
  // Returns before the river test, so an avenue crosses every river; in a sea band it must stay
  // clear of the water.
  if (isAvenue(row) && !isSea(row / riverBand)) return Street::avenue;
  if (touchesRiver(crossing(column, row), crossing(column + 1, row))) return Street::none;
  if (isAvenue(row)) return Street::avenue;
  return chance(column, row, 31) < 0.82 ? Street::street : Street::path;
}

Street streetSouth(std::int64_t column, std::int64_t row) {
  if (isAvenue(column)) return Street::avenue;
  // Across a river, every fifth column goes on besides the avenues; across the sea, only avenues
  // do.
  if (touchesRiver(crossing(column, row), crossing(column, row + 1)))
    return wrapped(column) % avenueEvery == bridge && !isSea(row / riverBand) ? Street::street : Street::none;
  return chance(column, row, 32) < 0.82 ? Street::street : Street::path;
}

Use useOf(std::int64_t column, std::int64_t row) {
  const double kind = chance(column, row, 41), surroundings = green(column, row);
  // Parks cluster: where green is 0.5, about 14% of the cells become one, and where it nears 1,
  // about 58%.
  if (kind < 0.08 + 0.5 * std::pow(surroundings, 3)) return Use::park;
  if (kind > 0.97) return Use::field;
  if (kind > 0.93 && surroundings < 0.6) return Use::square;
  return Use::houses;
}

double riverRow(std::int64_t band, double column) {
  const std::int64_t top = band * riverBand;
  // The middle strays at most 7.7 rows from the centre of the band for a river and 4.2 for the
  // sea. Even with half the width added, the water stays more than 1.8 rows inside its band, on
  // which nearRiver() relies.
  return static_cast<double>(top) + riverBand / 2.0 +
         (wave(column, 16, top, 51) - 0.5) * (isSea(band) ? 6 : 13) + (wave(column, 5, top, 52) - 0.5) * 2.4;
}

double riverWidth(std::int64_t band, double column) {
  const std::int64_t top = band * riverBand;
  if (isSea(band)) return 4.5 + 2 * wave(column, 4, top, 54) + 0.5 * wave(column, 1, top, 55);
  return 0.45 + 0.4 * chance(0, top, 53);
}

bool isSea(std::int64_t band) { return band % 4 == seaBand; }

// Looks only at the point's own band and measures from north to south, not at right angles to the
// bank. A negative margin asks for points that far inside the water.
bool nearRiver(Point point, double margin) {
  const auto band = static_cast<std::int64_t>(std::floor(point.y / riverBand));
  return std::abs(point.y - riverRow(band, point.x)) < riverWidth(band, point.x) / 2 + margin;
}

}  // namespace Landscape
