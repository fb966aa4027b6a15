#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

// Turns the sources in content/ into the files that the game and the server load.
// A stage declares products. A product is made again only when a source or the code of its stage has changed,
// or when a result is missing. Products are made in parallel.
class Workshop {
 public:
  struct Product {
    // Unique. Begins with the name of the stage's folder in tools/, such as "pictures/UI". When code in that
    // folder changes, the product is made again.
    std::string name;
    std::vector<std::filesystem::path> sources;
    std::vector<std::filesystem::path> results;
    // Runs on a worker thread. Throws std::runtime_error("file:line: what") when a source is wrong.
    std::function<void()> make;
  };

  Workshop(const std::filesystem::path& sourceFolder, const std::filesystem::path& outFolder);

  const std::filesystem::path source, out;

  void add(Product product);

  // Makes the products that were added since the last call and are out of date, and prints one line for each
  // error. Returns false when there was one. The folders of the results exist before `make` runs.
  bool run();

  // The results below a folder of all products added so far, in a fixed order. Files of earlier runs are left
  // out.
  std::vector<std::filesystem::path> resultsBelow(const std::filesystem::path& folder) const;

  // Deletes results of earlier runs that no longer belong to any product. Call this after the last round.
  void removeLeftovers();

 private:
  struct Record {
    std::string hash;
    std::vector<std::string> results;
  };

  std::string hashOf(const Product& product);
  const std::string& hashOfFile(const std::filesystem::path& file);
  void save() const;

  std::vector<Product> waiting_;
  std::map<std::string, Record> records_;  // products of earlier runs, by name
  std::map<std::string, Record> current_;  // products declared in this run
  std::map<std::filesystem::path, std::string> fileHashes_;
};

// All files below a folder whose names end in `extension` (all files when it is empty), in a fixed order.
std::vector<std::filesystem::path> filesBelow(const std::filesystem::path& folder,
                                              const std::string& extension = "");

std::string readFile(const std::filesystem::path& file);
// Writes a file and creates missing folders.
void writeFile(const std::filesystem::path& file, const std::string& bytes);

// Calls work(0) … work(count - 1) on all cores. All calls run, even if one fails; the first error is thrown
// at the end.
void inParallel(std::size_t count, const std::function<void(std::size_t)>& work);
