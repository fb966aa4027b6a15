#pragma once

#include <map>
#include <string>
#include <vector>

#include "server/world/Table.h"

// The words with which places are named and described. A list of portals asks for a thousand of them, so
// they are sorted once.
class Gazetteer {
 public:
  struct Prefecture {
    int id;
    std::string name;
    double latitude, longitude;  // of its capital
  };

  Gazetteer(const Table& words, const Table& prefectures);

  // Always the same word of that kind for the same choice; empty when the kind has none.
  const std::string& word(const std::string& kind, int choice) const;

  // The one with the nearest capital; far from all of them, "overseas" with the id 0.
  const Prefecture& prefectureAt(double latitude, double longitude) const;

 private:
  std::map<std::string, std::vector<std::string>> wordsByKind;
  std::vector<Prefecture> capitals;
};
