#include <algorithm>
#include <map>
#include <sstream>

#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/checker/Names.h"
#include "tools/checker/TableRules.h"
#include "tools/checker/Wishes.h"

namespace fs = std::filesystem;

namespace {

// The names of screens that are still to be built: content/expected/later.txt, "kind pattern pattern …".
struct Later {
  std::string kind, pattern;
  int line = 0;
  bool needed = false;
};

std::vector<Later> readLater(const fs::path& file) {
  std::vector<Later> all;
  std::istringstream lines(readFile(file));
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    number++;
    std::istringstream words(line);
    std::string kind;
    if (!(words >> kind) || kind[0] == '#') continue;
    for (std::string word; words >> word;)
      for (const std::string& pattern : spread(word)) all.push_back({kind, pattern, number});
  }
  return all;
}

}  // namespace

std::vector<std::string> checkContent(const Workshop& workshop) {
  std::vector<std::string> faults = faultsOfTables(workshop.source);
  for (const std::string& fault : faultsOfSettings(workshop.source)) faults.push_back(fault);
  const Stock stock(workshop.out, workshop.source);
  std::vector<Later> later = readLater(workshop.source / "expected" / "later.txt");

  std::vector<Wish> wishes = expectedWishes(workshop.source);
  for (auto more : {writtenWishes(workshop.source.parent_path()), tableWishes(workshop.source / "tables")})
    wishes.insert(wishes.end(), more.begin(), more.end());

  std::map<std::pair<std::string, std::string>, std::string> missing;  // with the first who asks
  for (const Wish& wish : wishes)
    if (!stock.has(wish.kind, wish.name)) missing.emplace(std::pair(wish.kind, wish.name), wish.who);
  for (const auto& [wish, who] : missing) {
    bool excused = false;
    for (Later& entry : later)
      if (entry.kind == wish.first && fits(keyOf(wish.first, wish.second), keyOf(entry.kind, entry.pattern)))
        entry.needed = excused = true;
    if (!excused)
      faults.push_back(who + " asks for the " + wish.first + " " + wish.second + ", which does not exist");
  }
  for (const Later& entry : later)
    if (!entry.needed)
      faults.push_back("later.txt:" + std::to_string(entry.line) + ": nothing is missing any more for \"" +
                       entry.kind + " " + entry.pattern + "\": strike it");

  return faults;
}
