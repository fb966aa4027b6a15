/*
 * Turns a text such as "sheet:name" into a Sprite. sprite() chooses between a picture of its own
 * and a sheet, which sheet() reads once through load() and readSheet() and then keeps. A page of a
 * sheet gets only its size and a decode function here; its pixels are decoded on a worker once
 * findSprite() calls want(). Sprites hold their texture, so the cached sheets keep their pages
 * alive until unloadUnusedSheets() drops them.
 */
#include "engine/draw/Sheets.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>

#include "engine/fields/WholeNumber.h"
#include "engine/platform/Resources.h"

namespace engine {
namespace {

ReadCache<std::vector<Sprite>>& sheets() {
  static ReadCache<std::vector<Sprite>> all;
  return all;
}

// Weak, so that sheets naming the same page share one texture, while only its users decide how
// long it lives.
ReadCache<std::weak_ptr<Texture>>& pages() {
  static ReadCache<std::weak_ptr<Texture>> all;
  return all;
}

// May be called from any thread. Logs each text once, because a picture may be decoded repeatedly.
void logOnce(const std::string& text) {
  static std::mutex mutex;
  static std::set<std::string> said;
  const std::lock_guard lock(mutex);
  if (said.insert(text).second) spdlog::error("{}", text);
}

// Keeps empty parts and returns at least one: "a,,b" cut at commas gives three, so cells keep
// their positions and cells[0] exists. The parts point into `text`.
std::vector<std::string_view> split(std::string_view text, char at) {
  std::vector<std::string_view> parts;
  for (std::size_t end; (end = text.find(at)) != text.npos; text.remove_prefix(end + 1))
    parts.push_back(text.substr(0, end));
  parts.push_back(text);
  return parts;
}

int number(std::string_view text) {
  const auto value = wholeNumber<int>(text);
  if (!value) throw std::runtime_error("\"" + std::string(text) + "\" is no whole number");
  return *value;
}

// Returns null for missing and for damaged pictures. `mayHaveGone` silences only the first case.
std::shared_ptr<Texture> decodePicture(const std::string& path, bool premultiplied,
                                       bool mayHaveGone = false) {
  const auto bytes = resources().read(path, ".png");
  if (!bytes && mayHaveGone) return nullptr;
  auto texture = bytes
                     ? Texture::decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()},
                                       premultiplied)
                     : nullptr;
  if (!texture) logOnce((bytes ? "damaged picture " : "missing picture ") + path);
  return texture;
}

// Calls `onPage` and `onSprite` for the lines of a sheet file. Throws with the line number when a line is
// wrong.
template <class OnPage, class OnSprite>
void readSheet(std::string_view path, std::string_view text, OnPage onPage, OnSprite onSprite) {
  int line = 0;
  for (const std::string_view row : split(text, '\n')) {
    ++line;
    // Skipped after counting, so that errors name the file's real line.
    if (row.empty()) continue;
    try {
      const auto cells = split(row, '\t');
      if (cells[0] == "page" && cells.size() == 4) {
        onPage(std::string(cells[1]), number(cells[2]), number(cells[3]));
      } else if (cells[0] == "sprite" && cells.size() == 11) {
        // Cells after the name: 2 to 5 are x, y, w and h, 6 is the density, 7 to 10 are the
        // borders.
        Sprite::Data data;
        data.name = cells[1];
        int* const members[] = {&data.x, &data.y, &data.w, &data.h};
        for (std::size_t i = 0; i < 4; ++i) *members[i] = number(cells[2 + i]);
        // Sprite::size() divides by the density, so 0 or less becomes 1.
        data.density = static_cast<float>(std::max(number(cells[6]), 1));
        int* const borders[] = {&data.left, &data.bottom, &data.right, &data.top};
        for (std::size_t i = 0; i < 4; ++i) *borders[i] = number(cells[7 + i]);
        onSprite(std::move(data));
      } else {
        throw std::runtime_error("neither a page nor a sprite");
      }
    } catch (const std::exception& error) {
      // Also adds the line to what the callbacks throw, such as "a sprite before its page".
      throw std::runtime_error(std::string(path) + ".sheet:" + std::to_string(line) + ": " + error.what());
    }
  }
}

// Reads the position of the texture's white pixel from the sheet "white" beside it.
void findWhite(const std::string& pagePath, Texture& page) {
  const std::string list = pagePath.substr(0, pagePath.rfind('/') + 1) + "white";
  const auto text = resources().read(list, ".sheet");
  if (!text) return;
  bool here = false;
  // A page row holds for the sprite rows below it and must give the whole path to match. A white
  // sprite at x 10 with w 4 gives the centre 12.
  readSheet(
      list, *text, [&](const std::string& path, int, int) { here = path == pagePath; },
      [&](const Sprite::Data& white) {
        if (here)
          page.setWhite({static_cast<float>(white.x) + static_cast<float>(white.w) / 2,
                         static_cast<float>(white.y) + static_cast<float>(white.h) / 2});
      });
}

// `width` and `height` count only when the texture is made; one that is still alive is returned as
// it is.
std::shared_ptr<Texture> page(const std::string& path, int width, int height) {
  std::weak_ptr<Texture>& known = pages()[path];
  std::shared_ptr<Texture> texture = known.lock();
  if (!texture) {
    // A worker decodes the texture later. If its bundle has been unmounted by then, that is no error.
    const bool inBundle = path.starts_with("bundle:") && resources().exists(path, ".png");
    // Captures copies, because the decode function may run on a worker after page() has returned.
    const auto decoder = [inBundle](const std::string& file) -> Texture::Decode {
      return [file, inBundle] { return decodePicture(file, true, inBundle); };
    };
    const std::string half = path + "-half";
    texture = std::make_shared<Texture>(width, height, decoder(path),
                                        resources().exists(half, ".png") ? decoder(half) : nullptr);
    known = texture;
    findWhite(path, *texture);
  }
  return texture;
}

std::vector<Sprite> load(std::string_view path) {
  const auto text = resources().read(path, ".sheet");
  if (!text) throw std::runtime_error("missing sheet " + std::string(path));
  // A bundle holds the textures of its sheets in the same folder.
  const std::string folder(path.starts_with("bundle:") ? path.substr(0, path.rfind('/') + 1) : "");
  std::vector<Sprite> sprites;
  std::shared_ptr<Texture> texture;
  readSheet(
      path, *text,
      [&](const std::string& name, int width, int height) { texture = page(folder + name, width, height); },
      [&](Sprite::Data data) {
        if (!texture) throw std::runtime_error("a sprite before its page");
        // Needs only the texture's stated size, no pixels. On a page 512 wide, x 500 with w 12
        // fits and w 13 throws, which rejects the whole sheet.
        if (data.x < 0 || data.y < 0 || data.w < 1 || data.h < 1 || data.x + data.w > texture->width() ||
            data.y + data.h > texture->height())
          throw std::runtime_error(data.name + " lies outside its page");
        data.texture = texture;
        sprites.emplace_back(std::make_shared<const Sprite::Data>(std::move(data)));
      });
  return sprites;
}

// Decodes at once on the calling thread, unlike a sheet's page. After a failure the entry stays
// empty and the next call tries again.
Sprite lonePicture(std::string_view path) {
  static ReadCache<std::weak_ptr<Texture>> known;
  std::weak_ptr<Texture>& entry = known[std::string(path)];
  std::shared_ptr<Texture> texture = entry.lock();
  if (!texture) entry = texture = loadPicture(path);
  return texture ? Sprite::whole(texture, std::string(path.substr(path.rfind('/') + 1)), 2) : Sprite();
}

Sprite standIn(std::string_view name) {
  static const std::shared_ptr<Texture> texture = Texture::standIn(64, 64);
  return Sprite::whole(texture, std::string(name));
}

}  // namespace

const std::vector<Sprite>& sheet(std::string_view path) {
  const auto known = sheets().find(path);
  if (known != sheets().end()) return known->second;
  try {
    // load() runs before anything is inserted, so a throw leaves no entry and the next call reads
    // the sheet again.
    return sheets().emplace(path, load(path)).first->second;
  } catch (const std::exception& error) {
    logOnce(error.what());
  }
  static const std::vector<Sprite> none;  // not cached, because the sheet's bundle may still be mounted later
  return none;
}

// The first of several sprites with the same name wins.
Sprite findSprite(std::string_view sheetPath, std::string_view name) {
  for (const Sprite& sprite : sheet(sheetPath))
    if (sprite->name == name) {
      sprite->texture->want(sprite->density);
      return sprite;
    }
  return {};
}

Sprite sprite(std::string_view sheetAndName) {
  const std::size_t colon = sheetAndName.rfind(':');
  // In "Textures/UI/uicommon:btn_l_001" the last colon (20) follows the last slash (11): sheet and
  // name. In "bundle:ui/part/item_ema" the colon (6) precedes the slash (14): a lone picture.
  const std::size_t folder = sheetAndName.rfind('/');
  // A path without ":name" at its end is a picture of its own, not a sprite of a sheet.
  const bool alone = colon == sheetAndName.npos || (folder != sheetAndName.npos && colon < folder);
  const Sprite found = alone ? lonePicture(sheetAndName)
                             : findSprite(sheetAndName.substr(0, colon), sheetAndName.substr(colon + 1));
  if (found) return found;
  // A missing or damaged sheet has been logged already.
  if (!alone && !sheet(sheetAndName.substr(0, colon)).empty())
    logOnce("missing sprite " + std::string(sheetAndName));
  // Without a colon, npos + 1 is 0 and the whole text becomes the name.
  return standIn(sheetAndName.substr(colon + 1));
}

std::shared_ptr<Texture> loadPicture(std::string_view path) { return decodePicture(std::string(path), true); }

// A sheet goes only as a whole: one sprite copied elsewhere keeps it. References from sheet() to a
// dropped sheet end here.
void unloadUnusedSheets() {
  std::erase_if(sheets(), [](const auto& entry) {
    return std::all_of(entry.second.begin(), entry.second.end(),
                       [](const Sprite& sprite) { return sprite.unique(); });
  });
}

bool TextForm<Sprite>::parse(Sprite& value, std::string_view text) {
  value = text.empty() ? Sprite() : sprite(text);
  return true;
}

std::string TextForm<Sprite>::print(const Sprite& value) { return value.name(); }

}  // namespace engine
