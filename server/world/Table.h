#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

// A table of the content, as text with tabs between the cells and the names of the columns in the first line.
class Table {
 public:
  Table() = default;
  Table(std::string name, const std::string& text);

  std::size_t size() const { return rows.size(); }
  const std::string& text(std::size_t row, const std::string& column) const;
  // An empty cell is 0.
  std::int64_t number(std::size_t row, const std::string& column) const;

 private:
  std::string name;
  std::vector<std::string> columns;
  std::vector<std::vector<std::string>> rows;
};

std::string readFile(const std::filesystem::path& file);
