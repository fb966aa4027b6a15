#include <algorithm>
#include <map>
#include <sstream>

#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/checker/Names.h"
#include "tools/checker/RequiredNames.h"
#include "tools/checker/TableRules.h"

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
std::vector<RequiredName> missingNames(const Workshop& workshop, std::vector<Later>& later) {
  const Stock stock(workshop.out, workshop.source);
  std::vector<RequiredName> names = expectedNames(workshop.source);
  for (const auto& more :
       {writtenNames(workshop.source.parent_path()), tableNames(workshop.source / "tables")})
    names.insert(names.end(), more.begin(), more.end());

  std::map<std::pair<std::string, std::string>, const RequiredName*> missing;
  for (const RequiredName& name : names)
    if (!stock.has(name.kind, name.name))
      missing.emplace(std::pair(name.kind, keyOf(name.kind, name.name)), &name);
  std::vector<RequiredName> unexcused;
  for (const auto& [key, name] : missing) {
    bool excused = false;
    for (Later& entry : later)
      if (entry.kind == key.first && fits(key.second, entry.pattern)) entry.needed = excused = true;
    if (!excused) unexcused.push_back(*name);
  }
  return unexcused;
}

}  // namespace

std::vector<std::string> checkContent(const Workshop& workshop) {
  std::vector<std::string> faults = faultsOfTables(workshop.source);
  for (const std::string& fault : faultsOfSettings(workshop.source)) faults.push_back(fault);
  std::vector<Later> later = readLater(workshop);
  for (const RequiredName& name : missingNames(workshop, later))
    faults.push_back(name.who + " asks for the " + name.kind + " " + name.name + ", which does not exist");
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
