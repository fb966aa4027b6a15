#pragma once

#include <filesystem>
#include <string>
#include <vector>

// A table in a TSV file. The first line names the columns.
class Table {
 public:
  struct Row {
    int line = 0;
    std::vector<std::string> cells;
  };

  // Throws std::runtime_error("file:line: what") when a row has too many or too few cells.
  explicit Table(const std::filesystem::path& file);

  const std::filesystem::path file;
  std::vector<std::string> columns;
  std::vector<Row> rows;

  int findColumn(const std::string& name) const;                             // -1 when there is none
  const std::string& cell(const Row& row, const std::string& column) const;  // throws
  std::string place(const Row& row) const;                                   // "file:line", for messages
};
