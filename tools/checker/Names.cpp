/*
 * Collects the names that the built content offers, so that a name used elsewhere can be looked up
 * by its kind. The constructor walks the output folders and some source tables, and opens sheets
 * and skeletons to find the names inside them. Storing and looking up both go through keyOf(), so
 * the two sides agree on letter case. The expansion of patterns at the end stands apart from this
 * and serves lists of names written in a short form.
 */
#include "tools/checker/Names.h"

#include <algorithm>
#include <cctype>
#include <sstream>

#include "tools/Workshop.h"
#include "tools/tables/Table.h"

namespace fs = std::filesystem;

namespace {

std::string lower(std::string text) {
  // std::tolower needs a value in the range of unsigned char; a negative char would be undefined
  // behaviour.
  std::transform(text.begin(), text.end(), text.begin(),
                 [](unsigned char c) { return char(std::tolower(c)); });
  return text;
}

std::string pad(int number, std::size_t width) {
  std::string text = std::to_string(number);
  return std::string(width > text.size() ? width - text.size() : 0, '0') + text;
}

}  // namespace

std::string keyOf(const std::string& kind, const std::string& name) {
  static const std::set<std::string> paths = {"template", "asset",   "scene",   "sheet",
                                              "text",     "picture", "skeleton"};
  if (paths.contains(kind)) return lower(name);
  if (kind != "sprite") return name;
  // The last colon counts, because a sheet in a bundle has one of its own: "bundle:UI/Part:Icon"
  // becomes "bundle:ui/part:Icon". Without a colon the whole name is lowered and nothing is
  // appended.
  const std::size_t colon = name.rfind(':');  // the sprite's name after the colon is compared exactly
  return lower(name.substr(0, colon)) + name.substr(std::min(colon, name.size()));
}

Stock::Stock(const fs::path& data, const fs::path& content) {
  addFiles(data / "game", false);
  // The folder of a bundled file is the name of its bundle, so these files are named differently
  // from the game's own.
  addFiles(data / "bundles", true);
  for (const fs::path& file : filesBelow(data / "server" / "pictures"))
    add("picture",
        file.lexically_relative(data / "server" / "pictures").replace_extension().generic_string());

  const auto addColumn = [&](const std::string& kind, const fs::path& file, const std::string& column) {
    const Table table(content / file);
    for (const Table::Row& row : table.rows) add(kind, table.cell(row, column));
  };
  addColumn("scenario", "tables/scenario.tsv", "scenario_id");
  addColumn("initscenario", "text/scenario_init.tsv", "scenario_id");
  addColumn("string", "tables/game_string.tsv", "id");
  addColumn("effect", "tables/sound_se.tsv", "soundID");
  addColumn("music", "tables/sound_bgm.tsv", "soundID");
}

bool Stock::has(const std::string& kind, const std::string& name) const {
  // A kind that was never added has no names, so the answer is false.
  const auto known = names_.find(kind);
  return known != names_.end() && known->second.contains(keyOf(kind, name));
}

void Stock::add(const std::string& kind, const std::string& name) { names_[kind].insert(keyOf(kind, name)); }

void Stock::addFiles(const fs::path& folder, bool bundled) {
  for (const fs::path& file : filesBelow(folder)) {
    const fs::path inside = file.lexically_relative(folder).replace_extension();
    const std::string path = inside.generic_string(), extension = file.extension();
    if (bundled) {
      // "ui/part/item_5.png" becomes the asset "ui/part:item_5".
      add("asset", inside.parent_path().generic_string() + ":" + inside.filename().string());
    } else if (extension == ".xml" && !path.starts_with("Text/")) {
      // The 7 characters cut off are "scenes/": "Scenes/Title.xml" is the scene "Title", while
      // other files keep their whole path as templates.
      add(lower(path).starts_with("scenes/") ? "scene" : "template",
          lower(path).starts_with("scenes/") ? path.substr(7) : path);
    } else if (extension == ".txt" || extension == ".tsv" || extension == ".html" || extension == ".xml") {
      add("text", path);
      add("text", inside.parent_path().generic_string());  // code may ask for all texts of a folder
    } else if (extension == ".ogg") {
      add("sound", path);
    }
    const std::string full = bundled ? "bundle:" + path : path;
    if (extension == ".sheet") addSheet(file, full);
    // A picture can be asked for as a sheet even without a .sheet file beside it. If both exist,
    // the set keeps one name.
    if (extension == ".png") add("sheet", full);
    if (extension == ".skel") {
      add("skeleton", full);
      addSkeleton(file);
    }
  }
}

void Stock::addSheet(const fs::path& file, const std::string& path) {
  add("sheet", path);
  std::istringstream lines(readFile(file));
  for (std::string line; std::getline(lines, line);)
    if (line.starts_with("sprite\t")) add("sprite", path + ":" + line.substr(7, line.find('\t', 7) - 7));
}

void Stock::addSkeleton(const fs::path& file) {
  std::istringstream lines(readFile(file));
  std::vector<std::string> animations, bones, slots;
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string word, name, third;
    words >> word >> name >> third;
    if (word == "animation") animations.push_back(name), add("animation", name);
    if (word == "bone") bones.push_back(name);
    if (word == "slot") slots.push_back(name);
    // An event belongs to the last animation above it, so the order of the lines matters here.
    if (word == "event" && !animations.empty()) add("event", animations.back() + ":" + third);
  }
  const std::string figure = file.stem().string() + ":";
  for (const std::string& bone : bones) add("monsterbone", figure + bone);
  for (const std::string& animation : animations) {
    add("monster", figure + animation);
    // Pairs are formed only after the whole file is read, so bones may come after the animations.
    // These names leave out the figure: a bone counts for an animation if any skeleton has both.
    for (const std::string& bone : bones) add("bone", animation + ":" + bone);
    for (const std::string& slot : slots) add("slot", animation + ":" + slot);
  }
}

std::vector<std::string> spread(const std::string& pattern) {
  // Only the first pair of braces is expanded here; the call below does the rest. "a{1..3}_{x,y}"
  // gives 3 choices times 2 endings, so 6 names.
  const std::size_t open = pattern.find('{'), close = pattern.find('}', open);
  if (open == std::string::npos || close == std::string::npos) return {pattern};
  const std::string inside = pattern.substr(open + 1, close - open - 1);
  std::vector<std::string> choices;
  if (const std::size_t dots = inside.find(".."); dots != std::string::npos) {
    // The first number sets the width, as `dots` is its length: "{08..10}" gives 08, 09, 10 and
    // "{8..10}" gives 8, 9, 10. A range that runs downwards gives no names at all.
    for (int i = std::stoi(inside); i <= std::stoi(inside.substr(dots + 2)); ++i)
      choices.push_back(pad(i, dots));
  } else {
    // One choice is open from the start, so "{,_big}" yields an empty choice and "_big".
    choices.emplace_back();
    for (const char c : inside)
      if (c == ',')
        choices.emplace_back();
      else
        choices.back() += c;
  }
  std::vector<std::string> all;
  for (const std::string& choice : choices)
    for (const std::string& rest : spread(pattern.substr(close + 1)))
      all.push_back(pattern.substr(0, open) + choice + rest);
  return all;
}
