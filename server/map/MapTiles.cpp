/*
 * Looks a tile up among the kept ones and otherwise paints, packs and keeps it, holding lock_ only
 * for the bookkeeping, so that a slow painting does not hold up finished tiles.
 */
#include "server/map/MapTiles.h"

#include "server/map/Png.h"
#include "server/map/TilePainter.h"

namespace {

constexpr std::size_t mostKept = 100;

}  // namespace

std::shared_ptr<const std::string> MapTiles::tile(int column, int row) {
  const Place place(column, row);
  {
    const std::lock_guard guard(lock_);
    if (const auto found = kept_.find(place); found != kept_.end()) {
      // Splicing leaves the iterator stored in kept_ valid.
      used_.splice(used_.begin(), used_, found->second.second);
      return found->second.first;
    }
  }
  // A painter takes some megabytes, so only a few may work at once. Neighbouring tiles get different locks.
  const std::lock_guard turn(painters_[static_cast<std::size_t>(column * 3 + row) % painters_.size()]);
  TilePainter painter(column, row);
  painter.paint();
  const auto png =
      std::make_shared<const std::string>(pngOf(painter.pixels(), TilePainter::side, TilePainter::side));

  const std::lock_guard guard(lock_);
  // Another thread may have stored the same tile meanwhile.
  if (!kept_.contains(place)) {
    used_.push_front(place);
    kept_[place] = {png, used_.begin()};
    if (kept_.size() > mostKept) {
      // The key is read from the list, so the list entry goes last.
      kept_.erase(used_.back());
      used_.pop_back();
    }
  }
  return png;
}
