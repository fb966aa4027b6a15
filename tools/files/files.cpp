#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/tables/Table.h"

namespace fs = std::filesystem;

namespace {

// The folders of content/ whose files are copied without change, and where they go.
constexpr struct {
  const char *from, *to;
} ways[] = {
    {"templates", "game/Prefabs"}, {"scenes", "game/Scenes"},   {"text", "game/Text"}, {"bundles", "bundles"},
    {"tables", "server/masters"},  {"server", "server/tables"}, {"web", "server/web"},
};

}  // namespace

void addFiles(Workshop& workshop) {
  const fs::path palette = workshop.source / "style/palette.xml",
                 named = workshop.out / "game/Text/palette.xml";
  if (fs::exists(palette))
    workshop.add({"files/palette", {palette}, {named}, [=] { writeFile(named, readFile(palette)); }});
  for (const auto& way : ways) {
    const fs::path from = workshop.source / way.from;
    for (const fs::path& file : filesBelow(from)) {
      const fs::path result = workshop.out / way.to / file.lexically_relative(from);
      workshop.add({"files/" + result.lexically_relative(workshop.out).generic_string(),
                    {file},
                    {result},
                    [file, result] {
                      if (file.extension() == ".tsv")
                        const Table check(file);  // checks that every row has as many cells as the first
                      writeFile(result, readFile(file));
                    }});
    }
  }
}
