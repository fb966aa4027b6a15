/*
 * Builds bundles from small content files in a temporary folder and reads the results back from
 * disk. The list in assets.crc maps each bundle's name to a checksum, and the bundle's file name
 * ends in the same number, so a test needs the list to find a bundle. One test compares contents
 * and checksums, the other builds twice in the same folder and compares the two lists.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include <map>
#include <sstream>

#include "tools/Stages.h"
#include "tools/Workshop.h"

namespace fs = std::filesystem;

namespace {

std::map<std::string, std::string> readList(const fs::path& file) {
  // A name that comes twice fails the test but keeps its first value, since emplace does not
  // overwrite.
  std::map<std::string, std::string> list;
  std::istringstream lines(readFile(file));
  for (std::string line; std::getline(lines, line);) {
    const std::size_t tab = line.find('\t');
    EXPECT_TRUE(list.emplace(line.substr(0, tab), line.substr(tab + 1)).second) << line << " comes twice";
  }
  return list;
}

// Reads the entries of a bundle in the same way as the game.
std::map<std::string, std::string> unpack(const std::string& bytes) {
  std::istringstream head(bytes);
  std::string line;
  std::getline(head, line);
  EXPECT_EQ(line, "ORVBUNDLE 1");
  std::vector<std::pair<std::string, std::size_t>> sizes;
  while (std::getline(head, line) && !line.empty())
    sizes.emplace_back(line.substr(0, line.find('\t')), std::stoul(line.substr(line.find('\t') + 1)));
  // The loop has consumed the empty line that ends the head, so this is the offset of the first
  // content byte.
  std::size_t at = std::size_t(head.tellg());
  std::map<std::string, std::string> entries;
  for (const auto& [name, size] : sizes) {
    entries[name] = bytes.substr(at, size);
    at += size;
  }
  // substr shortens an entry that reaches past the end without complaint, so only this sum reveals
  // wrong sizes.
  EXPECT_EQ(at, bytes.size());
  return entries;
}

}  // namespace

class Bundles : public testing::Test {
 protected:
  void SetUp() override { fs::remove_all(root); }
  void TearDown() override { fs::remove_all(root); }

  // Runs a content build that only has files for bundles.
  void build() const {
    Workshop workshop(root / "content", root / "data");
    addFiles(workshop);
    // A failed ASSERT leaves only build(), and the calling test goes on.
    ASSERT_TRUE(workshop.run());
    addBundles(workshop);
    ASSERT_TRUE(workshop.run());
    workshop.removeLeftovers();
  }

  // Each test has its own folder, because tests run in parallel.
  const fs::path root =
      fs::path(testing::TempDir()) / testing::UnitTest::GetInstance()->current_test_info()->name();
  const fs::path assets = root / "data/assets/Android";
};

TEST_F(Bundles, CarryTheirChecksumAndAllEntries) {
  writeFile(root / "content/bundles/ui/ui/Team.xml", "<Object/>");
  writeFile(root / "content/bundles/ui/ui/Empty.txt", "");
  // The explicit length keeps the zero byte at the front, where a plain C string would already
  // end.
  writeFile(root / "content/bundles/sound/se/tap.ogg", std::string("\0\n\tOgg", 6));
  writeFile(root / "content/bundles/ui/whole/Large.txt", std::string(2'000'000, 'x'));
  build();
  auto list = readList(assets / "assets.crc");
  for (const std::string name : {"ui/ui", "sound/se", "Android"}) {
    const std::string bytes = readFile(assets / (name + "_" + list.at(name)));
    EXPECT_EQ(std::to_string(crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), uInt(bytes.size()))),
              list.at(name));
  }
  // Three content bundles, Android and AssetBundleVersion.
  EXPECT_EQ(list.size(), 5u);
  EXPECT_EQ(unpack(readFile(assets / ("ui/ui_" + list["ui/ui"]))),
            (std::map<std::string, std::string>{{"Team.xml", "<Object/>"}, {"Empty.txt", ""}}));
  EXPECT_EQ(unpack(readFile(assets / ("sound/se_" + list["sound/se"]))).at("tap.ogg"),
            std::string("\0\n\tOgg", 6));
  EXPECT_EQ(unpack(readFile(assets / ("Android_" + list["Android"]))).at("manifest.txt"),
            "ui/whole\nsound/se\nui/ui\n")
      << "a large one comes first";
}

TEST_F(Bundles, OnlyWhatChangedHasANewAddress) {
  writeFile(root / "content/bundles/ui/a/One.xml", "<Object/>");
  writeFile(root / "content/bundles/ui/b/Two.xml", "<Object/>");
  writeFile(root / "content/bundles/ui/b/Gone.xml", "<Object/>");
  build();
  const auto before = readList(assets / "assets.crc");
  fs::remove(root / "content/bundles/ui/b/Gone.xml");
  build();
  const auto after = readList(assets / "assets.crc");
  EXPECT_EQ(before.at("ui/a"), after.at("ui/a"));
  EXPECT_NE(before.at("ui/b"), after.at("ui/b"));
  EXPECT_NE(before.at("AssetBundleVersion"), after.at("AssetBundleVersion"));
  // The old checksum is part of the old file's name, so the new bundle does not overwrite it and
  // removeLeftovers() has to delete it.
  EXPECT_FALSE(fs::exists(assets / ("ui/b_" + before.at("ui/b"))));
  EXPECT_EQ(unpack(readFile(assets / ("ui/b_" + after.at("ui/b")))).size(), 1u);
}
