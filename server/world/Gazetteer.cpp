/*
 * Turns two tables into lookups for place names: words grouped by kind, and the capitals as a
 * plain list. Both are filled in the constructor and not changed afterwards. The lookups return
 * references, either into these members or to a static fallback, so a result must not outlive the
 * Gazetteer.
 */
#include "server/world/Gazetteer.h"

Gazetteer::Gazetteer(const Table& words, const Table& prefectures) {
  for (const Table::Row& row : words) wordsByKind_[row.text("kind")].push_back(row.text("text"));
  for (const Table::Row& row : prefectures) {
    capitals_.push_back(
        {static_cast<int>(row.number("id")), row.text("name"), row.real("latitude"), row.real("longitude")});
  }
}

// The choice wraps around the number of words: with 3 words, choice 7 gives 7 % 3 = 1, the second
// word. Adding or removing a word of a kind therefore changes what many choices give.
const std::string& Gazetteer::word(const std::string& kind, int choice) const {
  static const std::string none;
  const auto words = wordsByKind_.find(kind);
  if (words == wordsByKind_.end()) return none;
  // A kind is only entered together with its first word, so the size is not zero here. The cast
  // comes before the remainder, so a negative choice also ends up at an index within the list.
  return words->second.at(static_cast<std::size_t>(choice) % words->second.size());
}

const Gazetteer::Prefecture& Gazetteer::prefectureAt(double latitude, double longitude) const {
  static const Prefecture overseas{0, "海外", 0, 0};
  const Prefecture* nearest = &overseas;
  // Distances are compared as squares, which saves the root. A capital must be less than 3.5
  // degrees away to count at all.
  double least = 3.5 * 3.5;  // degrees, squared
  for (const Prefecture& one : capitals_) {
    // A degree of longitude is shorter than one of latitude, at about 37 degrees north by the
    // factor 0.8. A capital 2 degrees north and 3 degrees east gives 4 + 2.4 * 2.4 = 9.76, which
    // is below 12.25 and so within reach.
    const double north = one.latitude - latitude, east = (one.longitude - longitude) * 0.8;
    // The limit and the nearest capital change together, so each later capital must beat the best
    // one so far. On a tie the earlier row stays.
    if (const double way = north * north + east * east; way < least) least = way, nearest = &one;
  }
  return *nearest;
}
