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

std::vector<std::string> figureNames(const fs::path& file) {
  pugi::xml_document document;
  document.load_file(file.c_str());  // a damaged file is reported when its figures are made
  std::vector<std::string> names;
  for (pugi::xml_node figure : document.document_element().children("sprite"))
    names.emplace_back(figure.attribute("name").value());
  if (names.empty()) names.push_back(file.stem().string());
  return names;
}

Figure readFigure(const Style& style, const fs::path& file, const std::string& name) {
  for (const SpriteSource& source : style.readSheet(file))
    if (source.name == name) {
      try {
        return Figure(source);
      } catch (const std::exception& fault) {
        throw std::runtime_error(source.place + ": " + name + ": " + fault.what());
      }
    }
  throw std::runtime_error(file.string() + ": has no figure " + name);
}

std::string monsterTemplate(const std::string& path, const std::string& name) {
  return "<Object name=\"" + name + "\" pivot=\"0.5 0\">\n  <Skeleton skeleton=\"" + path + name +
         "\" animation=\"st_stand\"/>\n</Object>\n";
}

}  // namespace

void addSkeletons(Workshop& workshop) {
  const fs::path monsters = workshop.source / "monsters";
  for (const fs::path& file : filesBelow(monsters, ".xml")) {
    if (file.parent_path() != monsters) continue;  // parts
    std::vector<fs::path> sources = filesBelow(monsters / "parts", ".xml");
    sources.push_back(file);
    for (const std::string& name : figureNames(file)) {
      const fs::path folder = workshop.out / "bundles/monster" / name;
      workshop.add({.name = "skeletons/monster/" + name,
                    .sources = sources,
                    .results = {folder / (name + ".xml"), folder / (name + ".skel"), folder / (name + ".sheet"),
                                folder / (name + "1.png")},
                    .make = [=] {
                      const std::string path = "bundle:monster/" + name + '/';
                      const Style style(monsters / "parts");
                      writeFigure(readFigure(style, file, name), folder, path, name);
                      writeFile(folder / (name + ".xml"), monsterTemplate(path, name));
                    }});
    }
  }
}
