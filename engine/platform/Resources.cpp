/*
 * Maps lower-case resource paths to places, which are either whole files or byte ranges inside a
 * bundle file. Adding folders and mounting bundles only fills this index; contents are read from
 * disk on each read(). A mutex guards the index, and file contents are read outside it.
 */
#include "engine/platform/Resources.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace engine {
namespace {

// Changes ASCII letters only, independent of the locale, and keeps the length, which below()
// relies on.
std::string lower(std::string_view text) {
  std::string out(text);
  for (char& letter : out)
    if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter + 32);
  return out;
}

}  // namespace

// Created on first use, so a ReadCache that is a global variable can register itself before main()
// starts.
Resources& resources() {
  static Resources all;
  return all;
}

void Resources::addFolder(const std::filesystem::path& folder) {
  if (!std::filesystem::is_directory(folder))
    throw std::runtime_error("no such data folder: " + folder.string());
  const std::lock_guard lock(mutex_);
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    const std::string path = entry.path().lexically_relative(folder).generic_string();
    places_[lower(path)] = {path, entry.path()};
  }
}

// A bundle is a heading line, one "name<tab>size" line per entry, an empty line, then the contents
// in the same order. With "a.png" of 5 bytes and "b.txt" of 3, the contents start at 12 + 8 + 8 +
// 1 = 29, so b.txt is at 34 and the file must have 37 bytes. All checks come before the index is
// touched, so a rejected bundle adds nothing.
void Resources::mountBundle(const std::string& bundle, const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  std::string line;
  if (!std::getline(in, line) || line != "ORVBUNDLE 1")
    throw std::runtime_error("no asset bundle: " + bundle);
  std::vector<std::pair<std::string, std::size_t>> entries;
  while (std::getline(in, line) && !line.empty()) {
    const std::size_t tab = line.find('\t');
    std::size_t size = 0;
    if (tab == std::string::npos ||
        std::from_chars(line.data() + tab + 1, line.data() + line.size(), size).ptr !=
            line.data() + line.size())
      throw std::runtime_error("damaged list in asset bundle " + bundle);
    entries.emplace_back(line.substr(0, tab), size);
  }
  std::size_t offset = in ? static_cast<std::size_t>(in.tellg()) : 0;
  std::size_t all = offset;
  for (const auto& entry : entries) all += entry.second;
  if (!in || all != std::filesystem::file_size(file))
    throw std::runtime_error("asset bundle cut off: " + bundle);
  const std::lock_guard lock(mutex_);
  for (const auto& [name, size] : entries) {
    const std::string path = "bundle:" + bundle + "/" + name;
    places_[lower(path)] = {path, file, offset, size, true};
    offset += size;
  }
  if (std::find(bundles_.begin(), bundles_.end(), bundle) == bundles_.end()) bundles_.push_back(bundle);
}

void Resources::unmountBundles() {
  {
    const std::lock_guard lock(mutex_);
    std::erase_if(places_, [](const auto& entry) { return entry.second.inBundle; });
    bundles_.clear();
  }
  // Called without the lock, because a cache may come back to this object and the mutex is not
  // recursive. The places are gone by then, so a cache can't refill itself from the old bundles.
  for (const auto& forget : caches_) forget();
}

void Resources::forget(std::string_view path, std::string_view extension) {
  const std::lock_guard lock(mutex_);
  if (places_.erase(lower(std::string(path) + std::string(extension))) == 0)
    throw std::runtime_error("there is no resource " + std::string(path));
}

// The caller must hold the mutex, and may use the pointer only as long as it does.
const Resources::Place* Resources::find(std::string_view path, std::string_view extension) const {
  const auto at = places_.find(lower(std::string(path) + std::string(extension)));
  return at == places_.end() ? nullptr : &at->second;
}

std::optional<std::string> Resources::read(std::string_view path, std::string_view extension) const {
  Place place;
  {
    const std::lock_guard lock(mutex_);
    const Place* found = find(path, extension);
    if (!found) return {};
    // Copied, so that the slow reading below needs no lock even if the entry is replaced or
    // removed meanwhile.
    place = *found;
  }
  std::ifstream in(place.file, std::ios::binary);
  if (place.inBundle) {
    std::string bytes(place.size, '\0');
    in.seekg(static_cast<std::streamoff>(place.offset));
    if (!in.read(bytes.data(), static_cast<std::streamsize>(place.size))) return {};
    return bytes;
  }
  if (!in) return {};
  std::ostringstream out;
  // An empty file gives an empty text, not "nothing".
  out << in.rdbuf();
  return std::move(out).str();
}

bool Resources::exists(std::string_view path, std::string_view extension) const {
  const std::lock_guard lock(mutex_);
  return find(path, extension) != nullptr;
}

std::filesystem::path Resources::file(std::string_view path, std::string_view extension) const {
  const std::lock_guard lock(mutex_);
  const Place* place = find(path, extension);
  return place && !place->inBundle ? place->file : std::filesystem::path();
}

std::vector<std::string> Resources::below(std::string_view folder, std::string_view extension) const {
  const std::lock_guard lock(mutex_);
  const std::string start = lower(folder);
  std::vector<std::string> found;
  // Keys with the same beginning are neighbours in the sorted map, so the loop can stop at the
  // first other one. The extension is compared with lower-case keys and must be lower-case itself.
  // "Textures/UI/Icon.png" is returned as "Textures/UI/Icon".
  for (auto at = places_.lower_bound(start); at != places_.end() && at->first.starts_with(start); ++at)
    if (at->first.ends_with(extension))
      found.push_back(at->second.path.substr(0, at->second.path.size() - extension.size()));
  return found;
}

}  // namespace engine
