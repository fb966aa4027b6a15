#include <zlib.h>

#include <map>

#include "tools/Stages.h"
#include "tools/Workshop.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* platform = "Android";

// The format of a bundle: a first line, the entries with their sizes, an empty line, then the bytes of all
// entries.
std::string pack(const std::vector<std::pair<std::string, std::string>>& entries) {
  std::string head = "ORVBUNDLE 1\n", bytes;
  for (const auto& [name, content] : entries) {
    head += name + '\t' + std::to_string(content.size()) + '\n';
    bytes += content;
  }
  return head + '\n' + bytes;
}

std::string checksum(const std::string& bytes) {
  return std::to_string(crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), uInt(bytes.size())));
}

}  // namespace

// Packs every folder below bundles/ that holds files into a bundle with the folder's path as its name. The
// name of the bundle's file contains its checksum, so players download only bundles that have changed. Runs
// after the stages that fill the folders.
void addBundles(Workshop& workshop) {
  const fs::path parts = workshop.out / "bundles", assets = workshop.out / "assets" / platform;
  const std::vector<fs::path> all = workshop.resultsBelow(parts);
  std::map<std::string, std::vector<fs::path>> folders;
  for (const fs::path& file : all)
    folders[file.parent_path().lexically_relative(parts).generic_string()].push_back(file);

  // The game loads in the order of the manifest, five bundles at a time, and its bar counts them. Large ones come
  // first, because the bar would stand still near its end while they load alone.
  constexpr std::size_t large = 1 << 20;
  std::string manifest, list;
  const auto add = [&](const std::string& name, const std::string& bytes,
                       const std::vector<fs::path>& sources) {
    const fs::path result = assets / (name + "_" + checksum(bytes));
    list += name + '\t' + checksum(bytes) + '\n';
    workshop.add({"bundles/" + name, sources, {result}, [bytes, result] { writeFile(result, bytes); }});
  };
  for (const auto& [name, files] : folders) {
    std::vector<std::pair<std::string, std::string>> entries;
    for (const fs::path& file : files) entries.emplace_back(file.filename(), readFile(file));
    const std::string bytes = pack(entries);
    add(name, bytes, files);
    manifest = bytes.size() > large ? name + '\n' + manifest : manifest + name + '\n';
  }
  add(platform, pack({{"manifest.txt", manifest}}), {});
  list += "AssetBundleVersion\t" + checksum(list) + '\n';
  workshop.add({"bundles/assets.crc", all, {assets / "assets.crc"}, [list, assets] {
                  writeFile(assets / "assets.crc", list);
                }});
}
