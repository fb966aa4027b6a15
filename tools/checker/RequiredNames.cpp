/*
 * Gathers the names that the game needs from three places: hand-written lists, quoted texts in
 * sources and templates, and columns of the master tables. Each name is brought into the form in
 * which Stock stores its kind, such as "bundle:name" for an asset, so that the two can be compared
 * directly. Beside it goes the place where it was found, for the message to the reader. Nothing is
 * looked up here, and a name used in several places is listed once for each.
 */
#include "tools/checker/RequiredNames.h"

#include <regex>
#include <sstream>
#include <stdexcept>

#include "tools/Workshop.h"
#include "tools/tables/Table.h"

namespace fs = std::filesystem;

namespace {

// Reads "kind name name …" or "kind place: name name …".
void readNames(const std::string& line, const std::string& who, std::vector<RequiredName>& names) {
  std::istringstream words(line);
  std::string kind, place;
  words >> kind;
  for (std::string word; words >> word;) {
    // A place holds for the words after it until another one comes, and keeps its colon: "sprite
    // Textures/UI/uifeed: a{1,2}" gives "Textures/UI/uifeed:a1" and "Textures/UI/uifeed:a2".
    if (word.back() == ':') {
      place = word;
      continue;
    }
    for (const std::string& name : spread(word)) names.push_back({kind, place + name, who});
  }
}

// Adds the name that a quoted text in the code or in a template refers to, if it is one. A text that is only
// the beginning of a name is ignored.
void readQuoted(const std::string& text, const std::string& who, std::vector<RequiredName>& names) {
  // The last character must be a letter or digit, which drops beginnings such as
  // "Textures/UI/item_" and "Text/".
  static const std::regex whole("[A-Za-z0-9 _./:+-]*[A-Za-z0-9]");
  static const std::regex start("(prefabs|textures|skeletons|text|scenes)/.*", std::regex::icase);
  static const std::regex effect("(SE|JG)-[0-9].*");
  if (!std::regex_match(text, whole)) return;
  if (std::regex_match(text, effect)) names.push_back({"effect", text, who});
  // The colon of "bundle:" is at index 6, so a later one must part the sheet from the sprite.
  if (text.starts_with("bundle:") && text.rfind(':') > 6) names.push_back({"sprite", text, who});
  std::smatch match;
  if (!std::regex_match(text, match, start)) return;
  // Setting bit 0x20 turns an ASCII capital into its small letter. `start` has matched without
  // regard to case, so the first letter is p, t or s.
  switch (text[0] | 0x20) {
    case 'p':
      names.push_back({"template", text, who});
      break;
    case 't':
      // "text/" and "textures/" agree in their first four letters, so the slash at index 4
      // decides.
      if ((text[3] | 0x20) == 't' && text[4] == '/')
        names.push_back({"text", text, who});
      else
        names.push_back({text.find(':') == std::string::npos ? "sheet" : "sprite", text, who});
      break;
    case 's':
      // Only "skeletons/" passes; a text that begins with "scenes/" adds no name.
      if ((text[1] | 0x20) == 'k') names.push_back({"skeleton", text, who});
      break;
    default:
      break;
  }
}

void readSource(const fs::path& file, const fs::path& root, std::vector<RequiredName>& names) {
  static const std::regex bundled(R"re("((?:ui|skeletons|effects|portals|monster|sound)/\w+)",\s*"(\w+)")re");
  static const std::regex scenario(R"re(setTextAsset\("(\w+)")re");
  static const std::regex quoted(R"re("([^"\\]*)"(\s*\+)?)re");
  std::istringstream lines(readFile(file));
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    number++;
    if (line.find('"') == std::string::npos) continue;
    if (file.extension() != ".xml") line = line.substr(0, line.find("// "));
    const std::string who = file.lexically_relative(root).generic_string() + ":" + std::to_string(number);
    // Finds a bundle and an asset written as two neighbouring arguments: "ui/part", "item_5"
    // becomes "ui/part:item_5".
    for (std::smatch match; std::regex_search(line, match, bundled); line = match.suffix())
      names.push_back({"asset", match[1].str() + ":" + match[2].str(), who});
    for (std::sregex_iterator match(line.begin(), line.end(), scenario), end; match != end; ++match)
      names.push_back({"scenario", (*match)[1], who});
    for (std::sregex_iterator match(line.begin(), line.end(), quoted), end; match != end; ++match)
      if (!(*match)[2].matched) readQuoted((*match)[1], who, names);
  }
}

}  // namespace

std::vector<RequiredName> expectedNames(const fs::path& content) {
  const Table monsters(content / "monsters" / "monsters.tsv");
  std::vector<RequiredName> names;
  for (const char* name : {"templates.txt", "sprites.txt", "skeletons.txt", "texts.txt"}) {
    std::istringstream lines(readFile(content / "expected" / name));
    // Until the first "[section]" line, the name of the list itself is given as the place.
    std::string who = name;
    for (std::string line; std::getline(lines, line);) {
      if (line.empty() || line[0] == '#') continue;
      if (line[0] == '[')
        who = line.substr(1, line.find(']') - 1);
      else
        readNames(line, who, names);
    }
  }
  std::vector<RequiredName> all;
  for (const RequiredName& name : names) {
    if (!name.kind.starts_with("monster")) {
      all.push_back(name);
      continue;
    }
    // A monster line holds for every row of the table: "monster idle" with the assets m01 and m02
    // becomes "m01:idle" and "m02:idle". The kind "monsterbone" has the same beginning and is
    // spread in the same way.
    for (const Table::Row& row : monsters.rows)
      all.push_back({name.kind, monsters.cell(row, "asset") + ":" + name.name, name.who});
  }
  return all;
}

std::vector<RequiredName> writtenNames(const fs::path& root) {
  std::vector<RequiredName> names;
  for (const char* folder : {"engine", "game", "content/templates", "content/scenes"})
    for (const fs::path& file : filesBelow(root / folder))
      if (file.extension() == ".cpp" || file.extension() == ".h" || file.extension() == ".xml")
        readSource(file, root, names);
  return names;
}

std::vector<RequiredName> tableNames(const fs::path& tables) {
  std::vector<RequiredName> names;
  // Runs `ask` on each row of a table and hands it two helpers: one reads a cell by its column,
  // the other records a name together with the place of the row.
  const auto each = [&](const std::string& file, auto&& ask) {
    const Table table(tables / (file + ".tsv"));
    for (const Table::Row& row : table.rows) {
      const auto cell = [&](const char* column) { return table.cell(row, column); };
      ask(cell, [&](const std::string& kind, const std::string& name) {
        // An empty cell asks for nothing, but only if no prefix was put before it.
        // "portals/portalicon:" alone is not empty, so the rules for thumbnails and portal icons
        // test their cell first.
        if (!name.empty()) names.push_back({kind, name, table.place(row)});
      });
    }
  };
  // Tables give a file name with its extension, while Stock knows pictures without: "event/a.png"
  // becomes "event/a". An empty cell stays empty and is skipped.
  const auto picture = [](const std::string& file) {
    return fs::path(file).replace_extension().generic_string();
  };
  each("item", [](auto cell, auto needs) {
    const std::string icon = cell("filePath");
    // The type decides between an asset of the bundle ui/part and a sprite. Among the sprites,
    // names that begin with "item_gift" are looked for in another sheet than the rest.
    if (cell("assetType") == "1")
      needs("asset", "ui/part:item_" + icon);
    else
      needs("sprite",
            (icon.starts_with("item_gift") ? "Textures/UI/uifeed:" : "Textures/UI/uiitemicon:") + icon);
  });
  each("monster_object", [](auto cell, auto needs) {
    needs("asset", cell("assetBundleName") + ":" + cell("assetName"));
    // One cell stands for two assets: "m01" needs both "m01s" and "m01l".
    for (const char* size : {"s", "l"})
      if (!cell("thumAssetName").empty())
        needs("asset", cell("thumAssetBundleName") + ":" + cell("thumAssetName") + size);
  });
  each("effect_object",
       [](auto cell, auto needs) { needs("asset", cell("assetBundleName") + ":" + cell("assetName")); });
  each("portal_object", [](auto cell, auto needs) {
    needs("asset", cell("assetBundleName") + ":" + cell("assetName"));
    if (!cell("iconImageName").empty()) needs("asset", "portals/portalicon:" + cell("iconImageName"));
  });
  each("gacha", [](auto cell, auto needs) {
    // The id is the file's name: preset 12 needs the picture "gacha/12" among the server's
    // pictures.
    needs("picture", "gacha/" + cell("preset_id"));
    needs("picture", "gacha/" + cell("button_id"));
    needs("scenario", cell("scenario_id"));
  });
  each("campaign", [&](auto cell, auto needs) {
    needs("picture", picture(cell("bannerImg")));
    needs("picture", picture(cell("headerImg")));
    needs("scenario", cell("scenarioId"));
  });
  each("banner", [&](auto cell, auto needs) { needs("picture", picture(cell("bannerImageName"))); });
  each("item_coupon", [&](auto cell, auto needs) {
    needs("picture", picture(cell("smallImage")));
    needs("picture", picture(cell("largeImage")));
    needs("sprite", "Textures/UI/uiitemicon:" + cell("filePath"));
  });
  each("background_object", [](auto cell, auto needs) { needs("template", cell("m_name")); });
  for (const auto& [name, kind] : {std::pair("sound_se", "effect"), std::pair("sound_bgm", "music")})
    each(name, [](auto cell, auto needs) {
      // A sound without a bundle must be an .ogg file among the game's own files, named by its
      // path without extension. Otherwise it must be an asset in the bundle. Both are compared
      // with regard to letter case.
      if (cell("bundleName").empty())
        needs("sound", cell("localPassName"));
      else
        needs("asset", cell("bundleName") + ":" + cell("bundlePass"));
    });
  return names;
}
