/*
 * Reads whole files, and replaces them by writing a neighbour named ".new", forcing it to the disk
 * and only then renaming it over the target, so that a failure before the rename leaves the target
 * as it was.
 */
#include "engine/platform/linux/WholeFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <fstream>
#include <iterator>

namespace engine {
namespace {

bool writeAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    // write() may take only a part of the bytes, so the loop goes on with the rest.
    const ssize_t count = ::write(file, bytes.data(), bytes.size());
    if (count < 0 && errno == EINTR) continue;
    if (count <= 0) return false;
    bytes.remove_prefix(static_cast<std::size_t>(count));
  }
  return ::fsync(file) == 0;
}

}  // namespace

bool writeWhole(const std::filesystem::path& path, std::string_view bytes) {
  std::error_code ignored;
  std::filesystem::create_directories(path.parent_path(), ignored);
  // A leftover from a killed run would make O_EXCL fail, so it is removed first.
  const std::string beside = path.string() + ".new";
  ::unlink(beside.c_str());
  const int file = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (file < 0) return false;
  const bool written = writeAll(file, bytes);
  // close() comes first in the condition, so the file is closed even when writing failed.
  if (::close(file) != 0 || !written || ::rename(beside.c_str(), path.c_str()) != 0) {
    ::unlink(beside.c_str());
    return false;
  }
  // Makes the new file name itself safe on the disk.
  const int folder = ::open(path.parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder >= 0) {
    ::fsync(folder);
    ::close(folder);
  }
  return true;
}

std::optional<std::string> readWhole(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return std::nullopt;
  // Linux lets a folder be opened for reading, so it has to be caught here.
  if (std::filesystem::is_directory(path))
    throw std::runtime_error(path.string() + " is a folder, not a file");
  return std::string(std::istreambuf_iterator<char>(file), {});
}

}  // namespace engine
