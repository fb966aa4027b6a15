#include <stdexcept>

#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/skeletons/Figure.h"

namespace fs = std::filesystem;

namespace {

// Writes <folder>/<name>.skel with its sheet and pages; `path` is how the game names that folder.
void writeFigure(const Figure& figure, const fs::path& folder, const std::string& path, const std::string& name) {
  writeSheets(folder, name, {{name, figure.sprites()}});
  // The page stands beside the sheet.
  const fs::path sheet = folder / (name + ".sheet");
  std::string text = readFile(sheet);
  for (std::size_t at = 0; (at = text.find("page\t", at)) != std::string::npos;)
    text.insert(at += 5, path);
  writeFile(sheet, text);
  writeFile(folder / (name + ".skel"), figure.skeleton(path + name));
}

std::string monsterTemplate(const std::string& path, const std::string& name) {
  return "<Object name=\"" + name + "\" pivot=\"0.5 0\">\n  <Skeleton skeleton=\"" + path + name +
         "\" animation=\"st_stand\"/>\n</Object>\n";
}

}  // namespace

void addSkeletons(Workshop& workshop) {
  const auto sourcesOf = [&](const fs::path& folder, const fs::path& file) {
    std::vector<fs::path> files = filesBelow(folder / "parts", ".xml");
    files.push_back(file);
    return files;
  };
  const fs::path monsters = workshop.source / "monsters";
  for (const fs::path& file : filesBelow(monsters / "figures", ".xml")) {
    const std::string name = file.stem().string();
    const fs::path folder = workshop.out / "bundles/monster" / name;
    workshop.add({.name = "skeletons/monster/" + name,
                  .sources = sourcesOf(monsters, file),
                  .results = {folder / (name + ".xml"), folder / (name + ".skel"), folder / (name + ".sheet"),
                              folder / (name + "1.png")},
                  .make = [=] {
                    const std::string path = "bundle:monster/" + name + '/';
                    const Style style(monsters / "parts");
                    const std::vector<SpriteSource> sources = style.readSheet(file);
                    writeFigure(Figure(sources.at(0)), folder, path, name);
                    writeFile(folder / (name + ".xml"), monsterTemplate(path, name));
                  }});
  }
}
