/*
 * Checks that the cache hands out a stored download only when it is whole, and that failed writes
 * leave neither damage nor remains. A download is stored by keep() under its address with a CRC,
 * and find() answers with its path, or with an empty one if nothing fits. Where the checksum does
 * not matter, the tests pass 0, which keep() accepts for any bytes.
 */
#include "engine/platform/BundleCache.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <zlib.h>

#include <csignal>
#include <fstream>

using engine::BundleCache;

namespace {

std::uint32_t crcOf(const std::string& bytes) {
  return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

std::string contentOf(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

// Limits the size of all files that this process writes: the nearest thing to a full disk.
class FullDisk {
 public:
  explicit FullDisk(rlim_t bytes) {
    // A write beyond the limit raises this signal, which would end the process. Ignored, it lets
    // the write fail with an error that the cache can report.
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before_);
    // Lowers the soft limit alone. The hard limit stays, so the destructor may raise the soft one
    // again.
    const rlimit now{bytes, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &now);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before_); }

 private:
  rlimit before_{};
};

class BundleCacheTest : public testing::Test {
 protected:
  ~BundleCacheTest() override { std::filesystem::remove_all(folder); }
  // The process id keeps test runs at the same time out of each other's folder.
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("bundle-cache-" + std::to_string(getpid()));
  const BundleCache cache{folder};
  // 300003 bytes, well above the limit of 100000 that the full disk test sets.
  const std::string address = "https://assets/Android/ui/part_42", bytes = std::string(300000, 'x') + "end";
};

TEST_F(BundleCacheTest, GivesOutOnlyWhatIsWhole) {
  const std::uint32_t crc = crcOf(bytes);
  EXPECT_TRUE(cache.find(address, crc).empty());
  EXPECT_THROW(cache.keep(address, "other", crc), std::runtime_error);
  EXPECT_TRUE(cache.find(address, 0).empty()) << "a damaged download is not kept";

  const std::filesystem::path file = cache.keep(address, bytes, crc);
  EXPECT_EQ(contentOf(file), bytes);
  EXPECT_EQ(cache.find(address, crc), file);
  // Neither another checksum nor an address that is longer by one character may find the file.
  EXPECT_TRUE(cache.find(address, crc + 1).empty());
  EXPECT_TRUE(cache.find(address + "0", 0).empty());

  std::filesystem::resize_file(file, bytes.size() - 1);
  EXPECT_TRUE(cache.find(address, crc).empty()) << "a file that was cut off later";
}

TEST_F(BundleCacheTest, AFullDiskLosesNothing) {
  const std::string old = "short";
  cache.keep(address, old, 0);
  {
    // The block lifts the limit again before the results are looked at.
    const FullDisk full(100000);
    EXPECT_THROW(cache.keep(address, bytes, 0), std::runtime_error);
    EXPECT_THROW(cache.keep(address + "2", bytes, 0), std::runtime_error);
  }
  EXPECT_EQ(contentOf(cache.find(address, 0)), old);
  EXPECT_TRUE(cache.find(address + "2", 0).empty());
  // Two writes failed, yet only the file of the first address is there, still with its old
  // content.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1)
      << "nothing half written stays";
}

TEST_F(BundleCacheTest, RemovesWhatIsNotListed) {
  cache.keep("a", "1", 0);
  cache.keep("b", "2", 0);
  std::ofstream(folder / "0123.half") << "from a killed run";
  // "c" was never stored, and naming it does no harm. The unlisted "a" and the half file both go.
  cache.keepOnly({"b", "c"});
  EXPECT_TRUE(cache.find("a", 0).empty());
  EXPECT_FALSE(cache.find("b", 0).empty());
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
}

}  // namespace
