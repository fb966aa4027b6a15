#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

TEST(Layers, noFileIncludesALineBelowItsOwn) {
  const std::filesystem::path root = SOURCE_DIR "/game";
  std::map<std::string, int> layerOf;
  std::ifstream list(root / "layers.txt");
  int layer = 0;
  for (std::string line; std::getline(list, line); ++layer) {
    std::istringstream folders(line.substr(0, line.find('#')));
    for (std::string folder; folders >> folder;) layerOf[folder] = layer;
  }
  ASSERT_FALSE(layerOf.empty());

  const std::string include = "#include \"game/";
  for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
    if (!file.is_regular_file() || file.path().parent_path() == root) continue;
    const std::string own = *file.path().lexically_relative(root).begin();
    ASSERT_TRUE(layerOf.contains(own)) << "layers.txt does not name " << own;
    std::ifstream source(file.path());
    for (std::string line; std::getline(source, line);) {
      if (!line.starts_with(include)) continue;
      const std::string other = line.substr(include.size(), line.find('/', include.size()) - include.size());
      EXPECT_LE(layerOf.at(other), layerOf.at(own)) << file.path() << ": " << line;
    }
  }
}
