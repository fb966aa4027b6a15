#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>

// Runs before all other initialisation, because some tests list files while they are registered.
[[gnu::constructor(101)]] static void goToBuildFolder() {
  if (chdir(HERE) != 0) std::abort();
}

// Tests run in parallel, so each process gets its own testing::TempDir().
static const struct OwnTempDir {
  OwnTempDir() {
    if (!mkdtemp(path.data())) std::abort();
    setenv("TEST_TMPDIR", (path + "/").c_str(), 1);
  }
  ~OwnTempDir() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
  }
  std::string path = std::filesystem::temp_directory_path() / "orvane-files-XXXXXX";
} ownTempDir;
