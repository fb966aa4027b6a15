#pragma once

#include <map>
#include <string>
#include <vector>

#include "server/world/Table.h"

// The words that name and describe places. A list of portals asks for a thousand of them, so they are grouped
// once at the start.
class Gazetteer {
 public:
  struct Prefecture {
    int id;
    std::string name;
    double latitude, longitude;  // of the prefecture's capital
  };

  Gazetteer(const Table& words, const Table& prefectures);

  // Returns a word of this kind; the same choice always gives the same word. Empty when the kind has no
  // words.
  const std::string& word(const std::string& kind, int choice) const;

  // The prefecture with the nearest capital. Far from all capitals it is "overseas", with the id 0.
  const Prefecture& prefectureAt(double latitude, double longitude) const;

 private:
  std::map<std::string, std::vector<std::string>> wordsByKind_;
  std::vector<Prefecture> capitals_;
};
