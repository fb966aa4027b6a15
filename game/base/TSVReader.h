#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Orvane {

// Tab-separated text as rows of cells. Nothing is quoted or trimmed, and empty cells count.
class TSVReader {
 public:
  using Row = std::vector<std::string>;
  using Grid = std::vector<Row>;

  const Grid& readTSV(std::string_view text);  // appends to what was read before
  const Grid& grid() const { return grid_; }

  // For readers of large tables: takes the next line off the text (ended by "\n", "\r" or "\r\n"; false at
  // the end), and splits a line into cells that point into it.
  static bool takeLine(std::string_view& text, std::string_view& line);
  static void split(std::string_view line, std::vector<std::string_view>& cells);

 private:
  Grid grid_;
};

}  // namespace Orvane
