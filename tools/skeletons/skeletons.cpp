/*
 * Registers a build product for each skeleton figure found in the XML files. addSkeletons lets
 * addProductions and addMonsters walk their folders, where only the names of the figures are used.
 * The make function of a product later reads its figure afresh and hands it to the write
 * functions. The results listed for a product name files that its make function writes, so the two
 * have to change together. portraitOf stands apart and renders a single monster.
 */
#include <set>
#include <stdexcept>

#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/skeletons/Figure.h"
#include "tools/skeletons/Layers.h"

namespace fs = std::filesystem;

namespace {

// Writes <folder>/<name>.skel with its sheet and textures. `path` is the resource path of the folder.
void writeFigure(const Figure& figure, const fs::path& folder, const std::string& path,
                 const std::string& name) {
  writeSheets(folder, name, {{name, figure.sprites()}}, "", path.starts_with("bundle:"));
  if (!path.starts_with("bundle:")) {  // in a bundle, a texture is named without its path
    const fs::path sheet = folder / (name + ".sheet");
    std::string text = readFile(sheet);
    // Steps past the tab before inserting, so that a page a1.png becomes Skeletons/a1.png. The
    // next search starts at the inserted path, which must not contain the searched text itself, or
    // the loop would not end.
    for (std::size_t at = 0; (at = text.find("page\t", at)) != std::string::npos;) text.insert(at += 5, path);
    writeFile(sheet, text);
  }
  writeFile(folder / (name + ".skel"), figure.skeleton(path + name));
}

std::vector<std::string> figureNames(const Style& style, const fs::path& file) {
  std::vector<std::string> names;
  for (const SpriteSource& source : style.readSheet(file)) names.push_back(source.name);
  return names;
}

// Reads the sheet anew and takes the first figure with this name. A fault while building it is
// thrown again with its place and name in front.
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

// The strings go into the XML as they are, so they must not contain characters that need escaping.
// An empty animation leaves the attribute empty.
std::string figureTemplate(const Figure& figure, const std::string& path, const std::string& name,
                           const std::string& animation) {
  return "<Object name=\"" + name + "\" size=\"" + figure.size() +
         "\" pivot=\"0.5 0\">\n  <Skeleton skeleton=\"" + path + name + "\" animation=\"" + animation +
         "\"/>\n</Object>\n";
}

// Writes one picture of the whole monster and two sprites for it: <name>s for cells and <name>l for plates.
void writeThumbnails(const Figure& figure, const fs::path& folder, const std::string& name) {
  constexpr int size = 256;
  const std::string path = "bundle:monster/thumbnail/" + name, square = std::to_string(size);
  fitted(figure.portrait(), size).writePng(folder / (name + ".png"));
  std::string sheet = "page\t" + name + '\t' + square + '\t' + square + '\n';
  // Both sprites show the whole page: "s" has 2 pixels for each unit and is 128 units wide, "l" is
  // 256 units wide.
  for (const auto& [kind, density] : {std::pair("s", 2), std::pair("l", 1)}) {
    sheet += "sprite\t" + std::string(kind) + "\t0\t0\t" + square + '\t' + square + '\t' +
             std::to_string(density) + "\t0\t0\t0\t0\n";
    const std::string units = std::to_string(size / density);
    writeFile(folder / (name + kind + ".xml"), "<Object name=\"" + name + kind + "\" size=\"" + units + ' ' +
                                                   units + "\">\n  <Image sprite=\"" + path + ':' + kind +
                                                   "\" raycastTarget=\"false\"/>\n</Object>\n");
  }
  writeFile(folder / (name + ".sheet"), sheet);
}

// Lists every .xml file below the parts for each figure, without working out which of them it
// uses.
std::vector<fs::path> sources(const fs::path& parts, const fs::path& file) {
  std::vector<fs::path> files = filesBelow(parts, ".xml");
  files.push_back(file);
  return files;
}

std::vector<fs::path> results(const fs::path& folder, const std::string& name) {
  return {folder / (name + ".skel"), folder / (name + ".sheet"), folder / (name + "1.png")};
}

// Adds the skeletons of productions and effects. They are built in, except those below bundles/: each of
// these becomes a bundle with the folder's name.
void addProductions(Workshop& workshop, const fs::path& builtIn) {
  const fs::path parts = workshop.source / "style", skeletons = workshop.source / "skeletons";
  const Style style(parts);
  for (const fs::path& file : filesBelow(skeletons, ".xml")) {
    // For a file directly in the skeletons folder this is ".", so there is still a first element
    // to compare.
    const fs::path place = file.parent_path().lexically_relative(skeletons);
    const bool bundled = *place.begin() == "bundles";
    for (const std::string& name : figureNames(style, file)) {
      const fs::path folder = bundled ? workshop.out / place / name : builtIn;
      // For bundles/a/x.xml with a figure f, place is bundles/a, the folder is bundles/a/f below
      // the output, and the path is bundle:a/f/. The path must end in a slash, because names are
      // appended to it directly.
      const std::string path =
          bundled ? "bundle:" + (place / name).lexically_relative("bundles").string() + '/' : "Skeletons/";
      // Normalizing takes out the "." of files at the top, so ./f becomes f.
      Workshop::Product product{.name = "skeletons/" + (place / name).lexically_normal().string(),
                                .sources = sources(parts, file),
                                .results = results(folder, name),
                                .make = {}};
      if (bundled) product.results.push_back(folder / (name + ".xml"));
      // Captures copies, because the function is kept in the product and can outlive the loop
      // variables. It has to be set before the product is moved away.
      product.make = [=] {
        const Figure figure = readFigure(Style(parts), file, name);
        writeFigure(figure, folder, path, name);
        if (bundled) writeFile(folder / (name + ".xml"), figureTemplate(figure, path, name, ""));
      };
      workshop.add(std::move(product));
    }
  }
}

// Adds the monsters, each as a bundle. The monsters on the title screen are built in too, because the title
// is shown before any bundle is downloaded.
void addMonsters(Workshop& workshop, const fs::path& builtIn) {
  static const std::set<std::string> onTitle = {"sorane", "hinobil", "yukimofu", "awapuka"};
  const fs::path monsters = workshop.source / "monsters", parts = monsters / "parts",
                 bundles = workshop.out / "bundles/monster", thumbnails = bundles / "thumbnail";
  const Style style(parts);
  for (const fs::path& file : filesBelow(monsters, ".xml")) {
    if (file.parent_path() != monsters) continue;  // not a monster, but parts for them
    for (const std::string& name : figureNames(style, file)) {
      const bool early = onTitle.contains(name);
      const fs::path folder = bundles / name;
      Workshop::Product product{.name = "skeletons/monster/" + name,
                                .sources = sources(parts, file),
                                .results = results(folder, name),
                                .make = {}};
      for (const fs::path& result :
           {folder / (name + ".xml"), thumbnails / (name + ".png"), thumbnails / (name + ".sheet"),
            thumbnails / (name + "s.xml"), thumbnails / (name + "l.xml")})
        product.results.push_back(result);
      if (early)
        for (const fs::path& result : results(builtIn, name)) product.results.push_back(result);
      product.make = [=] {
        const std::string path = "bundle:monster/" + name + '/';
        const Figure figure = readFigure(Style(parts), file, name);
        writeFigure(figure, folder, path, name);
        writeThumbnails(figure, thumbnails, name);
        writeFile(folder / (name + ".xml"), figureTemplate(figure, path, name, "st_stand"));
        // Written a second time rather than copied, because the sheet and the skeleton are made
        // with the resource path.
        if (early) writeFigure(figure, builtIn, "Skeletons/", name);
      };
      workshop.add(std::move(product));
    }
  }
}

}  // namespace

// Searches the text of each file first, so that only one with a match is read as a sheet. The
// closing quote keeps longer names from matching. The name must be the first attribute, one space
// after the tag, or the monster is not found.
Picture portraitOf(const fs::path& monsters, const std::string& name) {
  const Style style(monsters / "parts");
  for (const fs::path& file : filesBelow(monsters, ".xml"))
    if (file.parent_path() == monsters &&
        readFile(file).find("<sprite name=\"" + name + '"') != std::string::npos)
      return readFigure(style, file, name).portrait();
  throw std::runtime_error("there is no monster " + name);
}

// Both calls write built-in figures to the same folder, so a built-in production must not share
// its name with a monster of the title screen.
void addSkeletons(Workshop& workshop) {
  const fs::path builtIn = workshop.out / "game/Skeletons";
  addProductions(workshop, builtIn);
  addMonsters(workshop, builtIn);
}
