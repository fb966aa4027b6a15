/*
 * Reads a whole file into one string, byte for byte, for callers such as Masters that hash and
 * parse the text.
 */
#include "server/world/Files.h"

#include <fstream>
#include <sstream>
#include <stdexcept>
#include <utility>

std::string readFile(const std::filesystem::path& file) {
  // Binary mode leaves line endings as they are, so the same file gives the same hash on each
  // platform.
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::runtime_error("cannot read " + file.string());
  std::ostringstream text;
  // An empty file sets the fail bit of `text` here, because nothing was inserted. That does no
  // harm: the result is then an empty string, not an error.
  text << stream.rdbuf();
  return std::move(text).str();
}
