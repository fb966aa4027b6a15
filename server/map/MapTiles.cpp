#include "server/map/MapTiles.h"

#include "server/map/Png.h"
#include "server/map/TilePainter.h"

namespace {

constexpr std::size_t mostKept = 100;

}  // namespace

std::shared_ptr<const std::string> MapTiles::tile(int column, int row) {
  const Place place(column, row);
  {
    const std::lock_guard guard(lock);
    if (const auto found = kept.find(place); found != kept.end()) {
      used.splice(used.begin(), used, found->second.second);
      return found->second.first;
    }
  }
  // A painter takes some megabytes, so only a few may work at once. Neighbouring tiles get different locks.
  const std::lock_guard turn(painters[static_cast<std::size_t>(column * 3 + row) % painters.size()]);
  TilePainter painter(column, row);
  painter.paint();
  const auto png =
      std::make_shared<const std::string>(pngOf(painter.pixels(), TilePainter::side, TilePainter::side));

  const std::lock_guard guard(lock);
  if (!kept.contains(place)) {
    used.push_front(place);
    kept[place] = {png, used.begin()};
    if (kept.size() > mostKept) {
      kept.erase(used.back());
      used.pop_back();
    }
  }
  return png;
}
