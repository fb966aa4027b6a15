/*
 * Gathers the faults of the built content in one list: first those of the tables, then those of
 * the settings, then names that are asked for but not in stock. An empty list means that nothing
 * was found.
 */
#include <set>

#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/checker/Names.h"
#include "tools/checker/RequiredNames.h"
#include "tools/checker/TableRules.h"

std::vector<std::string> checkContent(const Workshop& workshop) {
  std::vector<std::string> faults = faultsOfTables(workshop.source);
  for (const std::string& fault : faultsOfSettings(workshop.source)) faults.push_back(fault);

  // A missing name is reported once, with the first place that uses it.
  const Stock stock(workshop.out, workshop.source);
  // Holds the kind and the key from keyOf(), so different spellings with the same key count as one
  // missing name.
  std::set<std::pair<std::string, std::string>> missing;
  for (const auto& names : {expectedNames(workshop.source), writtenNames(workshop.source.parent_path()),
                            tableNames(workshop.source / "tables")})
    for (const RequiredName& name : names)
      if (!stock.has(name.kind, name.name) && missing.emplace(name.kind, keyOf(name.kind, name.name)).second)
        faults.push_back(name.who + " asks for the " + name.kind + " " + name.name +
                         ", which does not exist");
  return faults;
}
