/*
 * Checks that preferences survive on disk exactly as last flushed, whatever goes wrong with the
 * file, and that secrets are kept in a file of their own. Changes made by set() stay in memory
 * until flush(), so the tests open a second FilePreferences on the same path to see what is really
 * stored. The last test covers Base64 in both directions.
 */
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>

#include <fstream>

#include "engine/platform/Base64.h"
#include "engine/platform/linux/FilePreferences.h"
#include "engine/platform/linux/WholeFile.h"

namespace {
using namespace engine;
namespace fs = std::filesystem;

struct StoredPreferences : testing::Test {
  fs::path folder = fs::temp_directory_path() / ("preferences-" + std::to_string(getpid()));
  fs::path file = folder / "preferences.json";
  // Also clears what a killed run with the same process id may have left.
  void SetUp() override { fs::remove_all(folder); }
  void TearDown() override { fs::remove_all(folder); }
};

TEST_F(StoredPreferences, OnlyWhatWasFlushedComesBack) {
  {
    // The block ends the first object before the file is read again, which shows that its
    // destructor does not save the value "lost".
    FilePreferences preferences(file);
    preferences.set("name", "ソラネ");
    // Too large for 32 bits, so a narrower number on the way would show.
    preferences.set("steps", 5000000000);
    EXPECT_TRUE(preferences.flush());
    preferences.set("name", "lost");
  }
  FilePreferences preferences(file);
  EXPECT_EQ(preferences.text("name"), "ソラネ");
  EXPECT_EQ(preferences.number("steps"), 5000000000);
  EXPECT_FALSE(preferences.has("other"));
}

TEST_F(StoredPreferences, ARefusedWriteLosesNothing) {
  FilePreferences preferences(file);
  preferences.set("name", "old");
  ASSERT_TRUE(preferences.flush());
  // Makes the write fail: a folder that is not empty stands where the new file would be written.
  fs::create_directories(file.string() + ".new/taken");
  preferences.set("name", "new");
  EXPECT_FALSE(preferences.flush());
  // Reads the disk anew, as preferences itself already holds "new" in memory.
  EXPECT_EQ(FilePreferences(file).text("name"), "old");
  fs::remove_all(file.string() + ".new");
  EXPECT_TRUE(preferences.flush()) << "the change is still waiting";
  EXPECT_EQ(FilePreferences(file).text("name"), "new");
}

TEST_F(StoredPreferences, AFullDiskLosesNothing) {
  FilePreferences preferences(file);
  preferences.set("name", "old");
  ASSERT_TRUE(preferences.flush());
  // Limits the size of all files to a few bytes, which acts like a full disk.
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  const auto handler = signal(SIGXFSZ, SIG_IGN);
  // Four bytes are too few for the JSON with a name in it. The hard limit stays, so that the old
  // soft limit can be set again.
  const rlimit full{4, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  preferences.set("name", "new");
  // Kept in a variable, because the limit must be lifted before a failed check writes its own
  // output.
  const bool flushed = preferences.flush();
  setrlimit(RLIMIT_FSIZE, &before);
  signal(SIGXFSZ, handler);
  EXPECT_FALSE(flushed);
  EXPECT_EQ(FilePreferences(file).text("name"), "old");
}

TEST_F(StoredPreferences, ADamagedFileIsPutAside) {
  fs::create_directories(folder);
  // Cut off in the middle of a value, so it is not valid JSON. The preferences then start empty
  // and the file is kept under another name.
  std::ofstream(file) << "{\"name\":\"ha";
  FilePreferences preferences(file);
  EXPECT_FALSE(preferences.has("name"));
  EXPECT_TRUE(fs::exists(file.string() + ".damaged"));
}

TEST_F(StoredPreferences, AFolderInItsPlaceIsCalledThat) {
  fs::create_directories(file);
  try {
    FilePreferences preferences(file);
    ADD_FAILURE();
  } catch (const std::exception& error) {
    EXPECT_EQ(error.what(), file.string() + " is a folder, not a file");
  }
}

// Otherwise the next write would take its place.
TEST_F(StoredPreferences, AFileThatCannotBeReadIsNotTakenForNone) {
  fs::create_directories(folder);
  // A link to nowhere: asking whether the file exists follows the link and says no, though
  // something does stand at this path.
  fs::create_symlink("on a disk that is away", file);
  EXPECT_THROW(FilePreferences{file}, std::runtime_error);
}

TEST_F(StoredPreferences, SecretsStandApart) {
  const fs::path secrets = folder / "secrets";
  FilePreferences preferences(file);
  // From here on the value under UUID goes to the other file, while other names stay in the JSON.
  preferences.keepSecret({"UUID"}, std::make_unique<FileCredentials>(secrets));
  EXPECT_TRUE(preferences.set("UUID", "my-account"));
  preferences.set("name", "x");
  preferences.flush();
  EXPECT_EQ(readWhole(file)->find("my-account"), std::string::npos);
  EXPECT_EQ(fs::status(secrets).permissions(), fs::perms::owner_read | fs::perms::owner_write);
  EXPECT_EQ(FileCredentials(secrets).find("UUID"), "my-account") << "stored without a flush";
  preferences.clear();
  // clear() covers the secrets too and removes them from their file without a flush.
  EXPECT_FALSE(preferences.has("UUID"));
  EXPECT_FALSE(FileCredentials(secrets).find("UUID"));
}

TEST(Base64, ThereAndBack) {
  // The lengths cover both kinds of padding and none. "f" is 01100110, split into 011001 for Z and
  // 10 filled up to 100000 for g. The last case needs its length given, since a zero byte would
  // end the text early; its result contains both / and +.
  const std::pair<std::string, const char*> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\xff\x00\xfe", 3), "/wD+"}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(toBase64(bytes), text);
    EXPECT_EQ(fromBase64(text), bytes);
  }
  // Missing, surplus or misplaced padding, white space and two joined texts are all refused, not
  // read as far as possible.
  for (const char* wrong : {"=", "Zg=", "Z===", "====", "Zm9v\n", "Zm 9", "=Zg=", "Zg==Zg=="})
    EXPECT_FALSE(fromBase64(wrong)) << wrong;
}

}  // namespace
