/*
 * Compares a hash of each product's inputs with the hash stored in the out folder and makes the
 * products for which they differ. Stages add products first; run() then hashes them on the calling
 * thread, makes the stale ones on several threads and writes the new hashes back. The declarations
 * of the whole run are kept beside the records of earlier runs, and the difference between the two
 * tells which old results can be deleted. The helpers at the end read, write and list files and
 * spread work over threads.
 */
#include "tools/Workshop.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <fstream>
#include <iterator>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace fs = std::filesystem;

namespace {

constexpr const char* recordFile = ".workshop";

// The length goes in after the bytes, so that the borders between texts count: "ab" then "c" is a
// different input from "a" then "bc".
std::uint64_t mix(std::uint64_t hash, const std::string& bytes) {
  for (unsigned char byte : bytes) hash = (hash ^ byte) * 0x100000001b3ull;
  return (hash ^ bytes.size()) * 0x100000001b3ull;
}

std::string hex(std::uint64_t hash) {
  char text[17];
  std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(hash));
  return text;
}

}  // namespace

Workshop::Workshop(const fs::path& sourceFolder, const fs::path& outFolder)
    : source(fs::weakly_canonical(sourceFolder)), out(fs::weakly_canonical(outFolder)) {
  // Without a record file no line is read, so every product counts as stale. Each line holds a
  // name, a hash and the results, parted by tabs as save() writes them.
  std::ifstream file(out / recordFile);
  for (std::string line; std::getline(file, line);) {
    std::istringstream fields(line);
    std::string name, result;
    Record record;
    std::getline(fields, name, '\t');
    std::getline(fields, record.hash, '\t');
    while (std::getline(fields, result, '\t')) record.results.push_back(result);
    records_[name] = record;
  }
}

void Workshop::add(Product product) {
  Record record;
  for (const fs::path& result : product.results) record.results.push_back(result.lexically_relative(out));
  // current_ is kept over all rounds, so a name must also differ from those of earlier rounds.
  if (!current_.emplace(product.name, record).second)
    throw std::logic_error("two products are named " + product.name);
  waiting_.push_back(std::move(product));
}

const std::string& Workshop::hashOfFile(const fs::path& file) {
  // Each file is read once per round, even if many products share it. Only the calling thread gets
  // here, before the workers start, so the cache needs no lock.
  auto [found, isNew] = fileHashes_.try_emplace(file);
  // A file that does not exist still gets a value, so the hash changes as soon as the file
  // appears.
  if (isNew) found->second = fs::exists(file) ? hex(mix(0xcbf29ce484222325ull, readFile(file))) : "missing";
  return found->second;
}

std::string Workshop::hashOf(const Product& product) {
  std::uint64_t hash = 0xcbf29ce484222325ull;
  std::vector<fs::path> files = product.sources;
  // "pictures/UI" belongs to the stage "pictures", whose code lies in tools/pictures beside the
  // source folder.
  const std::string stage = product.name.substr(0, product.name.find('/'));
  std::vector<std::string> stages{stage};
  // These two also run each other's code: skeletons are packed like pictures, and posters show monsters.
  if (stage == "skeletons") stages.push_back("pictures");
  if (stage == "pictures") stages.push_back("skeletons");
  for (const std::string& folder : stages)
    for (const fs::path& code : filesBelow(source.parent_path() / "tools" / folder)) files.push_back(code);
  for (const fs::path& file : files) {
    hash = mix(hash, file.lexically_relative(source));
    hash = mix(hash, hashOfFile(file));
  }
  // The names of the results count too, so a product that declares other results is made again
  // although its sources are the same.
  for (const fs::path& result : product.results) hash = mix(hash, result.lexically_relative(out));
  return hex(hash);
}

bool Workshop::run() {
  fileHashes_.clear();  // a later round reads files that an earlier one made
  std::vector<std::pair<Product, std::string>> stale;
  for (Product& product : waiting_) {
    const std::string hash = hashOf(product);
    const auto record = records_.find(product.name);
    const bool fresh = record != records_.end() && record->second.hash == hash &&
                       std::all_of(product.results.begin(), product.results.end(),
                                   [](const fs::path& result) { return fs::exists(result); });
    if (fresh) continue;
    // Marked as unfinished, so that an interrupted run is not taken for a finished one.
    if (record != records_.end()) record->second.hash = "unfinished";
    stale.emplace_back(std::move(product), hash);
  }
  waiting_.clear();
  if (stale.empty()) return true;
  // The marks must be on disk before the first product is made, or an interrupted run would leave
  // the old hashes in the file.
  save();

  // Guards records_, current_ and the count of faults. make() runs outside it, so that products
  // don't wait for each other.
  std::mutex lock;
  std::size_t faults = 0;
  inParallel(stale.size(), [&](std::size_t index) {
    const auto& [product, hash] = stale[index];
    try {
      for (const fs::path& result : product.results) fs::create_directories(result.parent_path());
      product.make();
      for (const fs::path& result : product.results)
        if (!fs::exists(result)) throw std::runtime_error("did not make " + result.string());
      std::lock_guard guard(lock);
      Record& record = records_[product.name];
      // Results that the product no longer has stay in the record until removeLeftovers() deletes them.
      std::vector<std::string> results = current_[product.name].results;
      for (const std::string& old : record.results)
        if (std::find(results.begin(), results.end(), old) == results.end()) results.push_back(old);
      record = {hash, results};
    } catch (const std::exception& fault) {
      // A failed product gets no new hash, so the next run tries it again. The other products go
      // on.
      std::lock_guard guard(lock);
      ++faults;
      std::fprintf(stderr, "%s: %s\n", product.name.c_str(), fault.what());
    }
  });
  save();
  // The total counts the products of all rounds so far: with 10 declared, 3 stale and 1 fault it
  // prints "made 2 of 10".
  std::printf("workshop: made %zu of %zu products\n", stale.size() - faults, current_.size());
  return faults == 0;
}

std::vector<fs::path> Workshop::resultsBelow(const fs::path& folder) const {
  std::vector<fs::path> results;
  // The slash at the end keeps neighbours out: "bundles/" does not match "bundles2/a".
  const std::string inside = (folder.lexically_relative(out) / "").generic_string();
  for (const auto& [name, record] : current_)
    for (const std::string& result : record.results)
      if (result.starts_with(inside)) results.push_back(out / result);
  std::sort(results.begin(), results.end());
  return results;
}

void Workshop::removeLeftovers() {
  // Collected over all products first, because a result may have moved from one product to another
  // and must then stay. Products of a round that is not yet declared would lose their files and
  // records here.
  std::vector<std::string> claimed;
  for (const auto& [name, record] : current_)
    claimed.insert(claimed.end(), record.results.begin(), record.results.end());
  std::sort(claimed.begin(), claimed.end());
  for (auto record = records_.begin(); record != records_.end();) {
    for (const std::string& result : record->second.results)
      if (!std::binary_search(claimed.begin(), claimed.end(), result)) fs::remove(out / result);
    const auto declared = current_.find(record->first);
    if (declared == current_.end()) {
      record = records_.erase(record);
    } else {
      record->second.results = declared->second.results;
      ++record;
    }
  }
  save();
}

void Workshop::save() const {
  std::string text;
  for (const auto& [name, record] : records_) {
    // Tabs and line breaks separate the fields, so names and paths must not contain them.
    text += name + '\t' + record.hash;
    for (const std::string& result : record.results) text += '\t' + result;
    text += '\n';
  }
  writeFile(out / recordFile, text);
}

std::vector<fs::path> filesBelow(const fs::path& folder, const std::string& extension) {
  std::vector<fs::path> files;
  if (!fs::exists(folder)) return files;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
    if (entry.is_regular_file() && (extension.empty() || entry.path().extension() == extension))
      files.push_back(entry.path());
  // Directories are listed in no particular order, but hashOf() depends on the order of the files.
  std::sort(files.begin(), files.end());
  return files;
}

std::string readFile(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::runtime_error(file.string() + ": cannot be read");
  return {std::istreambuf_iterator<char>(stream), {}};
}

void writeFile(const fs::path& file, const std::string& bytes) {
  fs::create_directories(file.parent_path());
  std::ofstream stream(file, std::ios::binary);
  stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  // Closing writes out what is still buffered, so an error such as a full disk may show only after
  // it.
  stream.close();
  if (!stream) throw std::runtime_error(file.string() + ": cannot be written");
}

void inParallel(std::size_t count, const std::function<void(std::size_t)>& work) {
  std::atomic<std::size_t> next{0};
  std::exception_ptr failure;
  std::mutex lock;
  const auto loop = [&] {
    // The shared counter hands out each index once, and a thread that finishes early simply takes
    // the next one.
    for (std::size_t index; (index = next++) < count;) {
      try {
        work(index);
      } catch (...) {
        std::lock_guard guard(lock);
        if (!failure) failure = std::current_exception();
      }
    }
  };
  std::vector<std::thread> threads;
  const std::size_t cores = std::max(1u, std::thread::hardware_concurrency());
  // The calling thread works too, so 8 cores and 3 calls start 2 threads. For a count of 0 none
  // starts.
  for (std::size_t i = 1; i < std::min(cores, count); ++i) threads.emplace_back(loop);
  loop();
  for (std::thread& thread : threads) thread.join();
  // Thrown only after all threads are joined, since destroying a running std::thread ends the
  // program.
  if (failure) std::rethrow_exception(failure);
}
