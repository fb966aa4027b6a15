/*
 * Sets up the making of all pictures: sprite sheets that share pages within a top folder, and
 * loose PNG files for the server and for bundles. addPictures sorts the XML files by top folder
 * and hands the workshop products with their sources, their results and a `make` function. Both
 * kinds of product turn each SpriteSource into a Sprite with draw, several at a time. The results
 * are listed before anything is drawn, so their paths must agree with those that `make` writes
 * later.
 */
#include <fontconfig/fontconfig.h>

#include <cmath>
#include <map>
#include <memory>
#include <stdexcept>

#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/pictures/SheetSource.h"
#include "tools/pictures/SheetWriter.h"
#include "tools/skeletons/Figure.h"

namespace {

// The resource path of a sheet: content/pictures/UI/uicommon.xml becomes Textures/UI/uicommon.
std::string sheetPath(const std::filesystem::path& source, const std::filesystem::path& file) {
  return "Textures/" + file.lexically_relative(source / "pictures").replace_extension().generic_string();
}

Sprite draw(const SpriteSource& source) {
  const auto pixels = [&](double length) { return int(std::lround(length * source.density)); };
  Sprite sprite{.name = source.name,
                .picture = {},
                .density = source.density,
                .left = pixels(source.left),
                .bottom = pixels(source.bottom),
                .right = pixels(source.right),
                .top = pixels(source.top)};
  try {
    sprite.picture = drawSvg(source.svg, pixels(source.width), pixels(source.height));
    if (sprite.picture.isEmpty()) throw std::runtime_error("comes out empty");
  } catch (const std::exception& fault) {
    throw std::runtime_error(source.place + ": " + source.name + ": " + fault.what());
  }
  return sprite;
}

// Makes all sheets of one top folder. They share their pages, because pictures that are drawn together are in
// one folder.
void makeFolder(const std::filesystem::path& source, const std::string& folder,
                const std::vector<std::filesystem::path>& files, const std::filesystem::path& resources) {
  const Style parts(source / "style");
  std::vector<Sheet> sheets(files.size());
  std::vector<std::pair<SpriteSource, Sprite*>> work;
  for (std::size_t i = 0; i < files.size(); ++i) {
    sheets[i].path = sheetPath(source, files[i]);
    std::vector<SpriteSource> sources = parts.readSheet(files[i]);
    // Gives the vector its final size before `work` takes pointers into it, because growing it
    // later could move the sprites and leave the pointers dangling. `sheets` has its full size
    // from the start for the same reason. Each job writes only to its own sprite.
    sheets[i].sprites.resize(sources.size());
    for (std::size_t n = 0; n < sources.size(); ++n)
      work.emplace_back(std::move(sources[n]), &sheets[i].sprites[n]);
  }
  inParallel(work.size(), [&](std::size_t i) { *work[i].second = draw(work[i].first); });
  writeSheets(resources, "Textures/" + folder + "/page", sheets, "Textures/" + folder + "/white");
}

// Stops the build when the font is missing, because librsvg would silently use another one for every text.
void requireTypeface(const std::string& family) {
  const std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)> wanted(
      FcNameParse(reinterpret_cast<const FcChar8*>(family.c_str())), &FcPatternDestroy);
  // Both substitutions must come before FcFontMatch, which expects a completed pattern. It returns
  // the nearest font when the wanted one is not installed, so the family name has to be compared
  // as well.
  FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
  FcDefaultSubstitute(wanted.get());
  FcResult result;
  const std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)> found(
      FcFontMatch(nullptr, wanted.get(), &result), &FcPatternDestroy);
  FcChar8* name = nullptr;
  if (!found || FcPatternGetString(found.get(), FC_FAMILY, 0, &name) != FcResultMatch ||
      family != reinterpret_cast<const char*>(name))
    throw std::runtime_error("the typeface " + family + " is missing: install fonts-motoya-l-maruberi");
}

constexpr std::string_view monsterMark = "\"monster:";

// Replaces <image href="monster:hinobil" …/> by the monster's picture, so that posters show monsters as they
// look in the game.
SpriteSource withMonsters(SpriteSource sprite, const std::filesystem::path& monsters) {
  // `at` is the place of the opening quote, and both quotes stay. If "monster:hinobil" has its
  // quote at 0, the name starts at 9 and the closing quote is at 16, so the 15 characters from 1
  // on give way to the address. The loop then looks for further monsters.
  for (std::size_t at = 0; (at = sprite.svg.find(monsterMark, at)) != std::string::npos;) {
    const std::size_t name = at + monsterMark.size(), end = sprite.svg.find('"', name);
    const std::string address = portraitOf(monsters, sprite.svg.substr(name, end - name)).dataAddress();
    sprite.svg.replace(at + 1, end - at - 1, address);
  }
  return sprite;
}

// Adds pictures that the game loads one by one, from the server or from a bundle.
void addLoosePictures(Workshop& workshop, const std::filesystem::path& file,
                      const std::filesystem::path& folder) {
  Workshop::Product product{.name = "pictures/" + folder.lexically_relative(workshop.out).generic_string(),
                            .sources = filesBelow(workshop.source / "style", ".xml"),
                            .results = {},
                            .make = {}};
  product.sources.push_back(file);
  // Reads the sheet already while the product is set up, because the results need the names of its
  // sprites.
  std::vector<SpriteSource> sprites = Style(workshop.source / "style").readSheet(file);
  for (const SpriteSource& sprite : sprites) product.results.push_back(folder / (sprite.name + ".png"));
  const std::filesystem::path monsters = workshop.source / "monsters";
  // A sheet that shows a monster depends on the files of all monsters, not just on the one it
  // names.
  if (readFile(file).find(monsterMark) != std::string::npos)
    for (const std::filesystem::path& source : filesBelow(monsters, ".xml"))
      product.sources.push_back(source);
  // Owns copies of what it needs, because it can run after this function has returned. The move
  // has to stay below the loop that takes the results from `sprites`.
  product.make = [sprites = std::move(sprites), folder, monsters] {
    inParallel(sprites.size(), [&](std::size_t i) {
      draw(withMonsters(sprites[i], monsters)).picture.writePng(folder / (sprites[i].name + ".png"));
    });
  };
  workshop.add(std::move(product));
}

}  // namespace

void addPictures(Workshop& workshop) {
  requireTypeface("MotoyaLMaru");
  const std::filesystem::path pictures = workshop.source / "pictures", resources = workshop.out / "game";
  std::map<std::string, std::vector<std::filesystem::path>> folders;
  for (const std::filesystem::path& file : filesBelow(pictures, ".xml")) {
    const std::filesystem::path path = file.lexically_relative(pictures);
    const std::string folder = *path.begin();
    // For bundles/a/b.xml, `folder` is "bundles" and `rest` is a/b, so the sprites of that file
    // become PNG files in bundles/a/b below the output folder.
    const std::filesystem::path rest = path.lexically_relative(folder).replace_extension();
    if (folder == "server")
      addLoosePictures(workshop, file, workshop.out / "server/pictures" / rest);
    else if (folder == "bundles")
      addLoosePictures(workshop, file, workshop.out / "bundles" / rest);
    else
      folders[folder].push_back(file);
  }

  for (const auto& [folder, files] : folders) {
    Workshop::Product product{.name = "pictures/" + folder,
                              .sources = filesBelow(workshop.source / "style", ".xml"),
                              .results = {},
                              .make = {}};
    product.sources.insert(product.sources.end(), files.begin(), files.end());
    for (const std::filesystem::path& file : files)
      product.results.push_back(resources / (sheetPath(workshop.source, file) + ".sheet"));
    // makeFolder writes this sheet and the pages besides those of the files. Only the first page
    // is listed, since the number of pages depends on the packing.
    product.results.push_back(resources / "Textures" / folder / "white.sheet");
    product.results.push_back(resources / "Textures" / folder / "page1.png");
    product.make = [source = workshop.source, folder = folder, files = files, resources] {
      makeFolder(source, folder, files, resources);
    };
    workshop.add(std::move(product));
  }
}
