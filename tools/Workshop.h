#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

// Turns the sources in content/ into the files that the game and the server load.
// A stage declares products; a product is made again only when one of its sources, or the code of its
// stage, has changed since, or when a result is missing. Products are made in parallel.
class Workshop {
 public:
  struct Product {
    // Unique, and begins with the folder of its stage below tools/: "pictures/UI". A change of the code in
    // that folder makes the product again.
    std::string name;
    std::vector<std::filesystem::path> sources;
    std::vector<std::filesystem::path> results;
    // Runs on a worker thread; throws std::runtime_error("file:line: what") on a fault.
    std::function<void()> make;
  };

  Workshop(const std::filesystem::path& sourceFolder, const std::filesystem::path& outFolder);

  const std::filesystem::path source, out;

  void add(Product product);

  // Makes what changed among the products added since the last call, and prints one line a fault.
  // False when there was one. Folders of results exist before `make` runs.
  bool run();

  // What the products added so far make below a folder, in a fixed order; files of earlier runs are not among
  // it.
  [[nodiscard]] std::vector<std::filesystem::path> resultsBelow(const std::filesystem::path& folder) const;

  // Deletes results of earlier runs that no product claims any more. Call it after the last round.
  void removeLeftovers();

 private:
  struct Record {
    std::string hash;
    std::vector<std::string> results;
  };

  std::string hashOf(const Product& product);
  const std::string& hashOfFile(const std::filesystem::path& file);
  void save() const;

  std::vector<Product> waiting;
  std::map<std::string, Record> records;  // what the last runs made, by product name
  std::map<std::string, Record> current;  // what this run declared
  std::map<std::filesystem::path, std::string> fileHashes;
};

// All files below a folder that end in `extension` (all files when it is empty), in a fixed order.
std::vector<std::filesystem::path> filesBelow(const std::filesystem::path& folder,
                                              const std::string& extension = "");

std::string readFile(const std::filesystem::path& file);
// Creates missing folders.
void writeFile(const std::filesystem::path& file, const std::string& bytes);

// Calls work(0) … work(count - 1) on all cores. Every call runs; the first failure is thrown at the end.
void inParallel(std::size_t count, const std::function<void(std::size_t)>& work);
