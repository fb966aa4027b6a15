/*
 * Keeps downloads as files in one folder. `place` alone maps an address to a file name, so
 * storing, finding, forgetting and cleaning up agree on it. No list of contents is held in memory:
 * the folder itself is the state, and `find` computes the checksum anew from the file when it gets
 * one to compare.
 */
#include "engine/platform/BundleCache.h"

#include <openssl/sha.h>
#include <zlib.h>

#include <array>
#include <fstream>
#include <set>
#include <stdexcept>
#include <system_error>

namespace engine {
namespace {

std::uint32_t addToCrc(std::uint32_t crc, std::string_view bytes) {
  return static_cast<std::uint32_t>(crc32_z(crc, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

std::uint32_t crcOf(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  std::string part(1 << 16, '\0');
  std::uint32_t crc = 0;
  // The last read comes up short and fails, but its bytes still count: 100000 bytes arrive as
  // 65536 and 34464.
  while (in.read(part.data(), static_cast<std::streamsize>(part.size())) || in.gcount() > 0)
    crc = addToCrc(crc, std::string_view(part).substr(0, static_cast<std::size_t>(in.gcount())));
  return crc;
}

}  // namespace

std::filesystem::path BundleCache::place(const std::string& address) const {
  const std::size_t host = address.find("://");
  // Cuts off everything before the first slash after the host, so the same path on another server
  // leads to the same file. An address without "://" is used whole.
  const std::string path =
      address.substr(host == address.npos ? 0 : std::min(address.find('/', host + 3), address.size()));
  std::array<unsigned char, SHA256_DIGEST_LENGTH> hash{};
  SHA256(reinterpret_cast<const unsigned char*>(path.data()), path.size(), hash.data());
  std::string name;
  for (std::size_t i = 0; i < 16; ++i)
    for (const int digit : {hash[i] >> 4, hash[i] & 15}) name += "0123456789abcdef"[digit];
  return folder_ / name;
}

std::filesystem::path BundleCache::find(const std::string& address, std::uint32_t crc) const {
  const std::filesystem::path file = place(address);
  std::error_code error;
  if (!std::filesystem::is_regular_file(file, error) || (crc != 0 && crcOf(file) != crc)) return {};
  return file;
}

std::filesystem::path BundleCache::keep(const std::string& address, std::string_view bytes,
                                        std::uint32_t crc) const {
  if (crc != 0 && addToCrc(0, bytes) != crc) throw std::runtime_error("wrong checksum");
  const std::filesystem::path file = place(address);
  const std::filesystem::path half = file.string() + ".half";
  std::error_code error;
  std::filesystem::create_directories(folder_, error);
  std::ofstream out(half, std::ios::binary);
  out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  // Closing flushes, so a full device shows in the state of `out` before the rename. A folder that
  // could not be created shows there too, as the file then can't be opened.
  out.close();
  if (out) std::filesystem::rename(half, file, error);
  if (out && !error) return file;
  std::filesystem::remove(half, error);
  throw std::runtime_error(noRoom);
}

void BundleCache::forget(const std::string& address) const {
  std::error_code error;
  std::filesystem::remove(place(address), error);
}

void BundleCache::keepOnly(const std::vector<std::string>& addresses) const {
  std::set<std::filesystem::path> kept;
  for (const std::string& address : addresses) kept.insert(place(address));
  std::error_code error;
  // Collected first, because it is unspecified whether an iterator notices files that are removed
  // while it runs.
  std::vector<std::filesystem::path> others;
  for (const auto& entry : std::filesystem::directory_iterator(folder_, error))
    if (!kept.contains(entry.path())) others.push_back(entry.path());
  for (const std::filesystem::path& other : others) std::filesystem::remove(other, error);
}

}  // namespace engine
