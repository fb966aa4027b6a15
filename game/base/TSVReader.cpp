/*
 * Cuts text into lines and cells that are views into the caller's text; readTSV copies them into
 * the grid, which may therefore outlive the text.
 */
#include "game/base/TSVReader.h"

#include <algorithm>

namespace Orvane {

bool TSVReader::takeLine(std::string_view& text, std::string_view& line) {
  if (text.empty()) return false;
  const std::size_t end = std::min(text.find_first_of("\r\n"), text.size());
  line = text.substr(0, end);
  text.remove_prefix(end);
  // "\r\n" goes as one ending, or it would add an empty row.
  text.remove_prefix(text.starts_with("\r\n") ? 2 : text.empty() ? 0 : 1);
  return true;
}

void TSVReader::split(std::string_view line, std::vector<std::string_view>& cells) {
  cells.clear();
  while (true) {
    const std::size_t tab = line.find('\t');
    // Without a tab this takes the rest, so an empty line gives one empty cell.
    cells.push_back(line.substr(0, tab));
    if (tab == line.npos) return;
    line.remove_prefix(tab + 1);
  }
}

const TSVReader::Grid& TSVReader::readTSV(std::string_view text) {
  std::string_view line;
  std::vector<std::string_view> cells;
  while (takeLine(text, line)) {
    split(line, cells);
    grid_.emplace_back(cells.begin(), cells.end());
  }
  return grid_;
}

}  // namespace Orvane
