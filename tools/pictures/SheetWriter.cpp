#include "tools/pictures/SheetWriter.h"

#include <algorithm>
#include <climits>
#include <stdexcept>

#include "tools/Workshop.h"

namespace {

constexpr int kPageSize = 2048;
constexpr int kWhiteSize = 8;

// Places rectangles from the top down on the lowest spot of a skyline.
class Page {
 public:
  bool place(int width, int height, int& x, int& y) {
    int best = INT_MAX;
    std::size_t at = 0;
    for (std::size_t i = 0; i < line.size(); ++i) {
      const int bottom = restAt(i, width);
      if (bottom + height <= kPageSize && bottom < best) best = bottom, at = i;
    }
    if (best == INT_MAX) return false;
    x = line[at].x, y = best;
    const int end = x + width;
    std::size_t next = at;
    int heightAtEnd = 0;
    while (next < line.size() && line[next].x < end) heightAtEnd = line[next++].y;
    const bool covered = next < line.size() ? line[next].x == end : end == kPageSize;
    line.erase(line.begin() + long(at), line.begin() + long(next));
    line.insert(line.begin() + long(at), {x, y + height});
    if (!covered) line.insert(line.begin() + long(at) + 1, {end, heightAtEnd});
    usedWidth = std::max(usedWidth, end);
    usedHeight = std::max(usedHeight, y + height);
    return true;
  }

  int usedWidth = 0, usedHeight = 0;
  int density = 0;  // of its sprites: coarse ones are needed whole where of fine ones the half will do

 private:
  struct Step {
    int x, y;
  };

  int restAt(std::size_t first, int width) const {
    if (line[first].x + width > kPageSize) return INT_MAX - kPageSize;
    int bottom = 0;
    for (std::size_t i = first; i < line.size() && line[i].x < line[first].x + width; ++i)
      bottom = std::max(bottom, line[i].y);
    return bottom;
  }

  std::vector<Step> line{{0, 0}};
};

struct Place {
  std::size_t page = 0;
  int x = 0, y = 0;
};

std::string spriteLine(const Sprite& sprite, const Place& place) {
  std::string line = "sprite\t" + sprite.name;
  for (int number : {place.x, place.y, sprite.picture.width, sprite.picture.height, sprite.density,
                     sprite.left, sprite.bottom, sprite.right, sprite.top})
    line += '\t' + std::to_string(number);
  return line + '\n';
}

}  // namespace

void writeSheets(const std::filesystem::path& resources, const std::string& pages,
                 const std::vector<Sheet>& sheets, const std::string& white) {
  std::vector<const Sprite*> sprites;
  for (const Sheet& sheet : sheets)
    for (const Sprite& sprite : sheet.sprites) sprites.push_back(&sprite);

  std::vector<std::size_t> order(sprites.size());
  for (std::size_t i = 0; i < order.size(); ++i) order[i] = i;
  std::stable_sort(order.begin(), order.end(), [&](std::size_t a, std::size_t b) {
    return sprites[a]->picture.height > sprites[b]->picture.height;
  });

  // Around every sprite its own edge is repeated, two pixels wide: stretched sprites would fade at their ends
  // else. All stand on even places, so that a page of half the size is as sharp.
  Sprite whiteSprite{.name = "white", .picture = Picture(kWhiteSize, kWhiteSize), .density = 1};
  std::fill(whiteSprite.picture.pixels.begin(), whiteSprite.picture.pixels.end(), std::uint8_t(255));
  std::vector<Page> skylines;
  std::vector<Place> whites;
  const auto place = [&](const Sprite& sprite) {
    const int width = (sprite.picture.width + 5) / 2 * 2, height = (sprite.picture.height + 5) / 2 * 2;
    Place result;
    for (result.page = 0; result.page < skylines.size(); ++result.page)
      if (skylines[result.page].density == sprite.density &&
          skylines[result.page].place(width, height, result.x, result.y))
        break;
    if (result.page == skylines.size()) {
      skylines.emplace_back().density = sprite.density;
      if (!white.empty()) {
        Place corner{.page = result.page};
        skylines.back().place(kWhiteSize + 4, kWhiteSize + 4, corner.x, corner.y);
        whites.push_back({corner.page, corner.x + 2, corner.y + 2});
      }
      if (!skylines.back().place(width, height, result.x, result.y))
        throw std::runtime_error(sprite.name + ": larger than a page");
    }
    result.x += 2, result.y += 2;
    return result;
  };
  std::vector<Place> places(sprites.size());
  for (std::size_t index : order) places[index] = place(*sprites[index]);

  const auto pagePath = [&](std::size_t page) { return pages + std::to_string(page + 1); };
  const auto pageLine = [&](std::size_t page) {
    return "page\t" + pagePath(page) + '\t' + std::to_string(skylines[page].usedWidth) + '\t' +
           std::to_string(skylines[page].usedHeight) + '\n';
  };
  inParallel(skylines.size(), [&](std::size_t page) {
    Picture picture(skylines[page].usedWidth, skylines[page].usedHeight);
    for (std::size_t i = 0; i < sprites.size(); ++i)
      if (places[i].page == page) sprites[i]->picture.copyTo(picture, places[i].x, places[i].y);
    if (!white.empty()) whiteSprite.picture.copyTo(picture, whites[page].x, whites[page].y);
    picture.writePng(resources / (pagePath(page) + ".png"));
  });

  // Pages of an earlier, larger set.
  for (std::size_t page = skylines.size(); std::filesystem::remove(resources / (pagePath(page) + ".png"));)
    ++page;

  std::size_t next = 0;
  for (const Sheet& sheet : sheets) {
    std::string text;
    std::size_t page = SIZE_MAX;
    for (const Sprite& sprite : sheet.sprites) {
      const Place& at = places[next++];
      if (at.page != page) text += pageLine(page = at.page);
      text += spriteLine(sprite, at);
    }
    writeFile(resources / (sheet.path + ".sheet"), text);
  }
  if (!white.empty()) {
    std::string text;
    for (const Place& at : whites) text += pageLine(at.page) + spriteLine(whiteSprite, at);
    writeFile(resources / (white + ".sheet"), text);
  }
}
