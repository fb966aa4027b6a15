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

// The names of screens that are still to be built.
struct Later {
  std::string text, kind, pattern;  // a line as it stands; comments have no kind
  bool needed = false;
};

fs::path laterFile(const Workshop& workshop) { return workshop.source / "expected" / "later.txt"; }

std::vector<Later> readLater(const Workshop& workshop) {
  std::vector<Later> all;
  std::istringstream lines(readFile(laterFile(workshop)));
  for (std::string line; std::getline(lines, line);) {
    all.push_back({line, "", ""});
    const std::size_t blank = line.find(' ');
    if (blank == std::string::npos || line[0] == '#') continue;
    all.back().kind = line.substr(0, blank);
    all.back().pattern = keyOf(all.back().kind, line.substr(blank + 1));
  }
  return all;
}

// What somebody asks for and nobody has made, with the first who asks. Marks the entries of `later` that are
// still needed, and leaves out what they excuse.
std::vector<Wish> missingNames(const Workshop& workshop, std::vector<Later>& later) {
  const Stock stock(workshop.out, workshop.source);
  std::vector<Wish> wishes = expectedWishes(workshop.source);
  for (const auto& more :
       {writtenWishes(workshop.source.parent_path()), tableWishes(workshop.source / "tables")})
    wishes.insert(wishes.end(), more.begin(), more.end());

  std::map<std::pair<std::string, std::string>, const Wish*> missing;
  for (const Wish& wish : wishes)
    if (!stock.has(wish.kind, wish.name))
      missing.emplace(std::pair(wish.kind, keyOf(wish.kind, wish.name)), &wish);
  std::vector<Wish> unexcused;
  for (const auto& [name, wish] : missing) {
    bool excused = false;
    for (Later& entry : later)
      if (entry.kind == name.first && fits(name.second, entry.pattern)) entry.needed = excused = true;
    if (!excused) unexcused.push_back(*wish);
  }
  return unexcused;
}

}  // namespace

std::vector<std::string> checkContent(const Workshop& workshop) {
  std::vector<std::string> faults = faultsOfTables(workshop.source);
  for (const std::string& fault : faultsOfSettings(workshop.source)) faults.push_back(fault);
  std::vector<Later> later = readLater(workshop);
  for (const Wish& wish : missingNames(workshop, later))
    faults.push_back(wish.who + " asks for the " + wish.kind + " " + wish.name + ", which does not exist");
  for (const Later& entry : later)
    if (!entry.kind.empty() && !entry.needed)
      faults.push_back("later.txt: nothing is missing any more for \"" + entry.text + "\": strike it");
  return faults;
}

void strikeFound(const Workshop& workshop) {
  std::vector<Later> later = readLater(workshop);
  missingNames(workshop, later);
  std::string text;
  for (const Later& entry : later)
    if (entry.kind.empty() || entry.needed) text += entry.text + '\n';
  writeFile(laterFile(workshop), text);
}
