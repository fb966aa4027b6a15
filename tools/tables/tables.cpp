#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/tables/Table.h"

namespace fs = std::filesystem;

namespace {

void addCopies(Workshop& workshop, const fs::path& from, const fs::path& to) {
  for (const fs::path& file : filesBelow(from)) {
    const fs::path result = to / file.lexically_relative(from);
    workshop.add({"tables/" + result.lexically_relative(workshop.out).generic_string(),
                  {file},
                  {result},
                  [file, result] {
                    if (file.extension() == ".tsv") const Table check(file);
                    writeFile(result, readFile(file));
                  }});
  }
}

}  // namespace

// The master tables, and what the server alone knows, go to the server; the client has the texts built in.
void addTables(Workshop& workshop) {
  addCopies(workshop, workshop.source / "tables", workshop.out / "server" / "masters");
  addCopies(workshop, workshop.source / "server", workshop.out / "server" / "tables");
  addCopies(workshop, workshop.source / "text", workshop.out / "game" / "Text");
}
