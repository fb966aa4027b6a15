/*
 * Reads the project's own sources under SOURCE_DIR and checks which folders include which.
 * forEachInclude() finds the includes that lead from one folder to another and hands them to both
 * tests. The first test compares them with the order of folders in game/layers.txt, the second
 * looks for pairs of folders that include each other.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <set>
#include <sstream>

namespace {

namespace fs = std::filesystem;

using Include = std::function<void(const std::string& from, const std::string& to, const std::string& where)>;

// Calls `tell` for every include that leads from one folder of `part` (engine, game, server) to another.
void forEachInclude(const std::string& part, const Include& tell) {
  const fs::path root = fs::path(SOURCE_DIR) / part;
  const std::string include = "#include \"" + part + "/";
  for (const auto& file : fs::recursive_directory_iterator(root)) {
    // Files that lie directly in the part belong to no folder and are left out.
    if (!file.is_regular_file() || file.path().parent_path() == root) continue;
    // The first piece of the relative path is the folder: a file in game/ui/widgets counts as
    // "ui".
    const std::string own = *file.path().lexically_relative(root).begin();
    std::ifstream source(file.path());
    for (std::string line; std::getline(source, line);) {
      // Looks for the slash behind the folder's name, so "game/ui/widgets/UINumber.h" gives "ui".
      // An include of a file directly in the part has no such slash. A line shorter than the
      // prefix gives npos as well.
      const std::size_t end = line.find('/', include.size());
      if (!line.starts_with(include) || end == std::string::npos) continue;
      const std::string other = line.substr(include.size(), end - include.size());
      if (other != own) tell(own, other, file.path().string() + ": " + line);
    }
  }
}

TEST(Layers, NoFileIncludesALineBelowItsOwn) {
  std::map<std::string, int> layerOf;
  std::ifstream list(SOURCE_DIR "/game/layers.txt");
  int layer = 0;
  for (std::string line; std::getline(list, line); ++layer) {
    // Drops a remark that begins with #. Without one, find() gives npos and the whole line is
    // kept. Folders on one line share a layer and may include each other.
    std::istringstream folders(line.substr(0, line.find('#')));
    for (std::string folder; folders >> folder;) layerOf[folder] = layer;
  }
  ASSERT_FALSE(layerOf.empty());
  forEachInclude("game", [&](const std::string& from, const std::string& to, const std::string& where) {
    // Leaves only this call of the lambda; the walk through the files goes on.
    ASSERT_TRUE(layerOf.contains(from)) << "layers.txt does not name " << from;
    EXPECT_LE(layerOf.at(to), layerOf.at(from)) << where;
  });
}

// Two folders that include each other can only be understood together. These pairs do; there must be no new
// ones. When a pair is resolved, remove it from the list.
TEST(Layers, OnlyTheseFoldersIncludeEachOther) {
  using Pairs = std::set<std::pair<std::string, std::string>>;
  const std::map<std::string, Pairs> known = {
      {"engine", {{"draw", "object"}, {"draw", "platform"}, {"object", "tween"}}},
      {"game",
       {{"actor", "audio_fx"},
        {"actor", "core"},
        {"audio_fx", "core"},
        {"battle_view", "gacha"},
        {"core", "device"},
        {"core", "ui"},
        {"device", "ui"},
        {"gacha", "rewards"},
        {"map", "shop"},
        {"portal", "shop"},
        {"rewards", "shop"}}},
      {"server", {}},
  };
  for (const auto& [part, pairs] : known) {
    std::map<std::pair<std::string, std::string>, std::string> includes;
    forEachInclude(part, [&](const std::string& from, const std::string& to, const std::string& where) {
      // Keeps the first place found for each direction, which is enough to show in a message.
      includes.try_emplace({from, to}, where);
    });
    Pairs found;
    for (const auto& [folders, where] : includes) {
      const auto& [a, b] = folders;
      const auto back = includes.find({b, a});
      // A mutual pair is met twice, as (core, ui) and (ui, core). Only the alphabetical one is
      // taken, so the list above must name its pairs in that order.
      if (a > b || back == includes.end()) continue;
      found.insert(folders);
      EXPECT_TRUE(pairs.contains(folders)) << where << "\n" << back->second;
    }
    // Also fails when a listed pair no longer exists, which keeps the list up to date.
    EXPECT_EQ(found, pairs) << part;
  }
}

}  // namespace
