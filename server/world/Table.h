#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// A table of the content: text with tabs between the cells. The first line names the columns.
class Table {
 public:
  // One row. The table must outlive it and stay at the same address.
  class Row {
   public:
    Row(const Table& table, std::size_t index) : table_(&table), index_(index) {}

    const std::string& text(const char* column) const;
    // An empty cell is 0.
    std::int64_t number(const char* column) const;
    double real(const char* column) const;

    // Makes a range-based for loop over a table possible.
    const Row& operator*() const { return *this; }
    Row& operator++() { return ++index_, *this; }
    bool operator!=(const Row& other) const { return index_ != other.index_; }

   private:
    template <class Number>
    Number read(const char* column) const;

    const Table* table_;
    std::size_t index_;
  };

  Table(std::string name, const std::string& text);

  std::size_t size() const { return rows_.size(); }
  Row begin() const { return {*this, 0}; }
  Row end() const { return {*this, rows_.size()}; }

  // The first row with this value in this column. row() throws when there is none.
  std::optional<Row> findRow(const char* column, const std::string& value) const;
  Row row(const char* column, const std::string& value) const;

 private:
  std::size_t columnOf(const char* column) const;

  std::string name_;
  std::vector<std::string> columns_;
  std::vector<std::vector<std::string>> rows_;
};
