#include "tools/pictures/SheetWriter.h"

#include <algorithm>
#include <climits>
#include <stdexcept>

#include "tools/Workshop.h"

namespace {

// The game decodes a whole page and sends it to the GPU when one of its sprites is first shown. At this size
// that takes less than a frame.
constexpr int pageSize = 1024;
constexpr int largestPage = 2048;
constexpr int whiteSize = 8;

// Places rectangles on a page from the top down, always at the highest free position.
class Page {
 public:
  Page(int width, int height) : pageWidth_(width), pageHeight_(height) {}

  bool place(int width, int height, int& x, int& y) {
    int best = INT_MAX;
    std::size_t at = 0;
    for (std::size_t i = 0; i < line_.size(); ++i) {
      const int bottom = restAt(i, width);
      if (bottom + height <= pageHeight_ && bottom < best) best = bottom, at = i;
    }
    if (best == INT_MAX) return false;
    x = line_[at].x, y = best;
    const int end = x + width;
    std::size_t next = at;
    int heightAtEnd = 0;
    while (next < line_.size() && line_[next].x < end) heightAtEnd = line_[next++].y;
    const bool covered = next < line_.size() ? line_[next].x == end : end == pageWidth_;
    line_.erase(line_.begin() + long(at), line_.begin() + long(next));
    line_.insert(line_.begin() + long(at), {x, y + height});
    if (!covered) line_.insert(line_.begin() + long(at) + 1, {end, heightAtEnd});
    usedWidth = std::max(usedWidth, end);
    usedHeight = std::max(usedHeight, y + height);
    return true;
  }

  int usedWidth = 0, usedHeight = 0;
  // Of the sprites on the page; one density only, because just the pages of density 2 get a half-sized copy.
  int density = 0;

 private:
  struct Step {
    int x, y;
  };

  int restAt(std::size_t first, int width) const {
    if (line_[first].x + width > pageWidth_) return INT_MAX - largestPage;
    int bottom = 0;
    for (std::size_t i = first; i < line_.size() && line_[i].x < line_[first].x + width; ++i)
      bottom = std::max(bottom, line_[i].y);
    return bottom;
  }

  int pageWidth_, pageHeight_;
  std::vector<Step> line_{{0, 0}};
};

struct Place {
  std::size_t page = 0;
  int x = 0, y = 0;
};

// The page in half its size. Pages have even width and height.
Picture halved(const Picture& page) {
  Picture half(page.width / 2, page.height / 2);
  const std::size_t row = std::size_t(page.width) * 4;
  auto to = half.pixels.begin();
  for (std::size_t upper = 0; upper < page.pixels.size(); upper += 2 * row)
    for (std::size_t left = upper; left < upper + row; left += 8)
      for (std::size_t at = left; at < left + 4; ++at)
        *to++ = std::uint8_t(
            (page.pixels[at] + page.pixels[at + 4] + page.pixels[at + row] + page.pixels[at + row + 4] + 2) /
            4);
  return half;
}

std::string spriteLine(const Sprite& sprite, const Place& place) {
  std::string line = "sprite\t" + sprite.name;
  for (int number : {place.x, place.y, sprite.picture.width, sprite.picture.height, sprite.density,
                     sprite.left, sprite.bottom, sprite.right, sprite.top})
    line += '\t' + std::to_string(number);
  return line + '\n';
}

}  // namespace

void writeSheets(const std::filesystem::path& resources, const std::string& pages,
                 const std::vector<Sheet>& sheets, const std::string& white, bool inBundle) {
  // Sheet by sheet, so that sprites that are shown together lie on few pages.
  std::vector<const Sprite*> sprites;
  std::vector<std::size_t> order;
  for (const Sheet& sheet : sheets) {
    for (const Sprite& sprite : sheet.sprites) order.push_back(sprites.size()), sprites.push_back(&sprite);
    std::stable_sort(order.end() - std::ssize(sheet.sprites), order.end(), [&](std::size_t a, std::size_t b) {
      return sprites[a]->picture.height > sprites[b]->picture.height;
    });
  }

  // The edge of every sprite is repeated around it, two pixels wide, because stretched sprites would
  // otherwise fade at their ends. All sprites begin at even pixels, so that the half-sized copy is as sharp.
  Sprite whiteSprite{.name = "white", .picture = Picture(whiteSize, whiteSize), .density = 1};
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
      const int beside = white.empty() ? 0 : whiteSize + 4;
      if (width + beside > largestPage || height > largestPage)
        throw std::runtime_error(sprite.name + ": larger than a page");
      if (inBundle && result.page > 0) throw std::runtime_error(sprite.name + ": needs a second page");
      // A sprite that is too large for the usual page gets a page of exactly its size.
      if (inBundle)
        skylines.emplace_back(std::max(width + beside, pageSize), largestPage);
      else if (width + beside > pageSize || height > pageSize)
        skylines.emplace_back(width + beside, height);
      else
        skylines.emplace_back(pageSize, pageSize);
      skylines.back().density = sprite.density;
      if (!white.empty()) {
        Place corner{.page = result.page};
        skylines.back().place(whiteSize + 4, whiteSize + 4, corner.x, corner.y);
        whites.push_back({corner.page, corner.x + 2, corner.y + 2});
      }
      skylines.back().place(width, height, result.x, result.y);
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
    const std::filesystem::path half = resources / (pagePath(page) + "-half.png");
    if (skylines[page].density == 2 && !inBundle)
      halved(picture).writePng(half);
    else
      std::filesystem::remove(half);
  });

  // Deletes pages of an earlier run that had more of them.
  for (std::size_t page = skylines.size(); std::filesystem::remove(resources / (pagePath(page) + ".png"));
       ++page)
    std::filesystem::remove(resources / (pagePath(page) + "-half.png"));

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
