/*
 * Lays out sprites from several sheets in rows, each with its name below. The cells are read from
 * the sheet files and given their places first, because the height of the picture follows from
 * them. Background and names are then drawn as one SVG, and the sprites are blended over it from
 * their pages.
 */
#include "tools/pictures/ContactSheet.h"

#include <algorithm>
#include <map>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "tools/Workshop.h"
#include "tools/pictures/Picture.h"

namespace {

constexpr int sheetWidth = 1600, gap = 14, labelHeight = 16, columnWidth = 120;

struct Cell {
  std::string name, page;
  int x = 0, y = 0, width = 0, height = 0;  // in the texture
  int left = 0, top = 0;                    // in the contact sheet
};

void readCells(const std::filesystem::path& resources, const std::string& sheet, std::vector<Cell>& cells) {
  // Without a colon this is the length of the text: the whole of it is the path, and the empty
  // filter matches every name.
  const std::size_t colon = std::min(sheet.find(':'), sheet.size());
  const std::string only = colon < sheet.size() ? sheet.substr(colon + 1) : "";
  std::istringstream lines(readFile(resources / (sheet.substr(0, colon) + ".sheet")));
  std::string page;
  for (std::string line; std::getline(lines, line);) {
    std::istringstream fields(line);
    std::string kind, name;
    std::getline(fields, kind, '\t');
    std::getline(fields, name, '\t');
    if (kind == "page") {
      // Applies to all the sprites that follow, up to the next page line.
      page = name;
    } else if (name.find(only) != std::string::npos) {
      Cell cell{.name = name, .page = page};
      // The name was read up to its tab and may contain blanks; the numbers after it are separated
      // by any white space.
      fields >> cell.x >> cell.y >> cell.width >> cell.height;
      cells.push_back(cell);
    }
  }
}

// Places the cells in rows from left to right. Returns the total height.
int arrange(std::vector<Cell>& cells) {
  int x = gap, y = gap, rowHeight = 0;
  for (Cell& cell : cells) {
    // Narrow sprites still get 120 pixels, to leave room for the name.
    const int width = std::max(cell.width, columnWidth);
    // The test for x > gap keeps a sprite wider than the sheet from starting a new row when it is
    // already first in one. Sprites up to 120 wide advance by 134, so eleven fit in a row.
    if (x > gap && x + width + gap > sheetWidth) x = gap, y += rowHeight + labelHeight + gap, rowHeight = 0;
    cell.left = x, cell.top = y;
    x += width + gap;
    rowHeight = std::max(rowHeight, cell.height);
  }
  return y + rowHeight + labelHeight + gap;
}

// Expects colours already multiplied by their alpha, as they are added without scaling. With
// colour 64 and alpha 128 over 200 the result is 64 + 200 * 127 / 255 = 163.
void blend(const Picture& page, const Cell& cell, Picture& target) {
  // Cuts off what would pass the right edge. The height needs no such limit, because arrange()
  // made the sheet tall enough for every row.
  const int width = std::min(cell.width, target.width - cell.left);
  for (int y = 0; y < cell.height; ++y) {
    const std::uint8_t* from = &page.pixels[(std::size_t(cell.y + y) * page.width + cell.x) * 4];
    std::uint8_t* to = &target.pixels[(std::size_t(cell.top + y) * target.width + cell.left) * 4];
    for (int x = 0; x < width; ++x, from += 4, to += 4)
      for (int i = 0; i < 4; ++i) to[i] = std::uint8_t(from[i] + to[i] * (255 - from[3]) / 255);
  }
}

}  // namespace

void drawContactSheet(const std::filesystem::path& resources, const std::vector<std::string>& sheets,
                      const std::filesystem::path& png) {
  std::vector<Cell> cells;
  for (const std::string& sheet : sheets) readCells(resources, sheet, cells);
  if (cells.empty()) throw std::runtime_error("there are no such sprites");
  const int height = arrange(cells);
  std::string svg = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 " + std::to_string(sheetWidth) +
                    ' ' + std::to_string(height) + "'><rect width='100%' height='100%' fill='#8fa3c4'/>";
  for (const Cell& cell : cells)
    svg += "<text x='" + std::to_string(cell.left) + "' y='" + std::to_string(cell.top + cell.height + 13) +
           "' font-size='12' font-family='sans-serif' fill='#101a4a'>" + cell.name + "</text>";
  Picture picture = drawSvg(svg + "</svg>", sheetWidth, height);
  std::map<std::string, Picture> pages;
  for (const Cell& cell : cells) {
    auto [page, isNew] = pages.try_emplace(cell.page);
    // Each page is read once, however many sprites come from it.
    if (isNew) page->second = Picture::readPng(resources / (cell.page + ".png"));
    blend(page->second, cell, picture);
  }
  picture.writePng(png);
}
