/*
 * Parses tab-separated text once into rows of strings, and turns a cell into a number only when it
 * is read. The constructor gives every row as many cells as there are columns, so an index from
 * columnOf fits each row. Lookups go through columns and rows from the start, and the first match
 * wins.
 */
#include "server/world/Table.h"

#include <algorithm>
#include <charconv>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace {

std::vector<std::string> cellsOf(const std::string& line) {
  // Starts with one cell, and each tab adds another, so "a", tab, tab, "b" gives three cells with
  // an empty one in the middle.
  std::vector<std::string> cells(1);
  for (const char character : line)
    if (character == '\t')
      cells.emplace_back();
    else if (character != '\r')
      cells.back() += character;
  return cells;
}

}  // namespace

Table::Table(std::string name, const std::string& text) : name_(std::move(name)) {
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    if (line.empty()) continue;
    auto cells = cellsOf(line);
    if (columns_.empty())
      columns_ = std::move(cells);
    else if (cells.size() == columns_.size())
      rows_.push_back(std::move(cells));
    else
      throw std::runtime_error(name_ + ": this line has too many or too few cells: " + line);
  }
}

std::size_t Table::columnOf(const char* column) const {
  const auto found = std::find(columns_.begin(), columns_.end(), column);
  if (found == columns_.end()) throw std::runtime_error(name_ + " has no column " + column);
  return static_cast<std::size_t>(found - columns_.begin());
}

std::optional<Table::Row> Table::findRow(const char* column, const std::string& value) const {
  // Found before the loop, so that a wrong column name throws even when the table has no rows.
  const std::size_t index = columnOf(column);
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (rows_[i][index] == value) return Row(*this, i);
  return std::nullopt;
}

Table::Row Table::row(const char* column, const std::string& value) const {
  if (const auto found = findRow(column, value)) return *found;
  throw std::runtime_error(name_ + " has no row with the " + column + " " + value);
}

const std::string& Table::Row::text(const char* column) const {
  return table_->rows_.at(index_)[table_->columnOf(column)];
}

template <class Number>
Number Table::Row::read(const char* column) const {
  const std::string& cell = text(column);
  Number number = 0;
  const char* const end = cell.data() + cell.size();
  const char* const begin = cell.data() + cell.starts_with('+');  // the game reads "+5" too
  const auto [rest, error] = std::from_chars(begin, end, number);
  // An empty cell skips this check and stays 0. Reading must reach the end of the cell: "12x"
  // throws, and so does "3.5" when read as an integer.
  if (!cell.empty() && (error != std::errc() || rest != end))
    throw std::runtime_error(table_->name_ + " has no number in the column " + column + ": " + cell);
  return number;
}

std::int64_t Table::Row::number(const char* column) const { return read<std::int64_t>(column); }
double Table::Row::real(const char* column) const { return read<double>(column); }
