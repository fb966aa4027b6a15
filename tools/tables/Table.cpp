/*
 * Loads tab-separated text into rows and finds cells by column name. The constructor checks every
 * row against the header, which lets cell() index a row directly; rows must therefore come from
 * the same table and keep their size.
 */
#include "tools/tables/Table.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "tools/Workshop.h"

namespace {

std::vector<std::string> split(const std::string& line) {
  // Starting with one cell keeps empty ones: "a", a tab and nothing more gives two cells, and an
  // empty line gives one.
  std::vector<std::string> cells(1);
  for (const char c : line)
    if (c == '\t')
      cells.emplace_back();
    else
      cells.back() += c;
  return cells;
}

}  // namespace

Table::Table(const std::filesystem::path& path) : file(path) {
  std::istringstream lines(readFile(path));
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    number++;
    if (number == 1) {
      columns = split(line);
      continue;
    }
    rows.push_back({number, split(line)});
    if (rows.back().cells.size() != columns.size()) {
      std::ostringstream message;
      message << place(rows.back()) << ": " << rows.back().cells.size() << " cells under " << columns.size()
              << " columns";
      throw std::runtime_error(message.str());
    }
  }
}

int Table::findColumn(const std::string& name) const {
  const auto found = std::find(columns.begin(), columns.end(), name);
  return found == columns.end() ? -1 : int(found - columns.begin());
}

const std::string& Table::cell(const Row& row, const std::string& column) const {
  const int index = findColumn(column);
  if (index < 0) throw std::runtime_error(file.string() + ": no column \"" + column + "\"");
  return row.cells[std::size_t(index)];
}

std::string Table::place(const Row& row) const {
  return file.filename().string() + ":" + std::to_string(row.line);
}
