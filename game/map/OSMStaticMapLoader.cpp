#include "game/map/OSMStaticMapLoader.h"

#include <fmt/format.h>

#include <mutex>

#include "engine/draw/Paste.h"
#include "engine/platform/linux/WholeFile.h"
#include "game/base/OrvHttpSettings.h"
#include "game/base/SystemInfo.h"
#include "game/core/GameController.h"
#include "game/core/LoadManager.h"
#include "game/core/Worker.h"
#include "game/map/GeoGraphyUtility.h"

namespace Orvane {

COMPONENT(OSMStaticMapLoader)

namespace {

constexpr int m_sideTileMax = 1 << OSMStaticMapLoader::m_osmZoom;
constexpr int m_wwwRetryCount = 2;
constexpr double longestBuild = 60, spareKept = 60;  // seconds
constexpr int buildsBetweenUnloads = 5;
constexpr std::uint32_t blank = 0xffc9e8d3;  // grass green, shown where a tile is missing

std::filesystem::path cacheFolder() { return SystemInfo::temporaryCachePath / "m"; }

}  // namespace

struct OSMStaticMapLoader::Build {
  // Called by workers. Draws a tile into the picture; false when `bytes` is no complete tile or the build has
  // ended.
  bool fit(const std::string& bytes, Tile at) {
    const std::lock_guard lock(mutex);
    return picture && engine::paste(bytes, m_osmTileSize, *picture, at.x, at.y);
  }
  // Ends the build and returns the picture; workers that are still running find none to draw into.
  std::shared_ptr<Texture> take() {
    const std::lock_guard lock(mutex);
    return std::move(picture);
  }

  std::mutex mutex;
  std::shared_ptr<Texture> picture;
  int running = 0, missing = 0;  // numbers of tiles; used only on the frame thread
};

void OSMStaticMapLoader::createMapImage(double Lat, double Lon) {
  stopRoutines();
  done_ = false;
  runLasting(createMap(Lat, Lon));
}

bool OSMStaticMapLoader::isOverdue() const {
  constexpr double usual = 4;  // seconds
  return startCreateTime_ > 0 && !done_ && world().realTime() > startCreateTime_ + usual;
}

Step<> OSMStaticMapLoader::createMap(double Lat, double Lon) {
  startCreateTime_ = world().realTime();
  const double deadline = startCreateTime_ + longestBuild;
  const auto build = std::make_shared<Build>();
  // Two pictures take turns, which spares making a new one here and on the GPU.
  build->picture =
      spare_.use_count() == 1 ? std::move(spare_) : std::make_shared<Texture>(m_mapImageSize, m_mapImageSize);
  Step<bool> clearing = onWorker<bool>([build] {  // also marks the whole picture as changed
    build->picture->fill(blank);
    return true;
  });
  co_await clearing;

  // The place in tile coordinates, which grow to the east and to the south; then the lower left corner of its
  // tile in the picture.
  const auto [across, down] = GeoGraphyUtility::worldToTilePos(Lat, Lon, m_osmZoom);
  const int column = static_cast<int>(across), row = static_cast<int>(down);
  const double left = m_mapImageSize / 2.0 - (across - column) * m_osmTileSize;
  const double bottom = m_mapImageSize / 2.0 - (row + 1 - down) * m_osmTileSize;

  const auto wrapped = [](int number) { return (number + m_sideTileMax) % m_sideTileMax; };
  const auto shows = [](int at) { return at > -m_osmTileSize && at < m_mapImageSize; };
  for (int south = -1; south <= 1; ++south)
    for (int east = -1; east <= 1; ++east) {
      const Tile tile{wrapped(column + east), wrapped(row + south),
                      static_cast<int>(left) + east * m_osmTileSize,
                      static_cast<int>(bottom) - south * m_osmTileSize};
      if (shows(tile.x) && shows(tile.y)) runLasting(fetch(build, tile));
    }
  co_await until([&build, deadline] { return build->running == 0 || world().realTime() >= deadline; });

  spare_ = std::exchange(mapTexture_, build->take());
  rest_ = Vec2{static_cast<float>(left - std::trunc(left)), static_cast<float>(bottom - std::trunc(bottom))} /
          m_mapImageSize;
  textureCreateFailure_ = build->missing > 0;
  done_ = true;

  // Unloads the figures of monsters that are no longer on the map.
  if (++createCount_ % buildsBetweenUnloads == 0) GameController::getInstance()->requestUnload();
  // The second picture is freed when the player has stayed here for a while.
  co_await realSeconds(spareKept);
  spare_.reset();
  GameController::getInstance()->requestUnload();
}

Step<> OSMStaticMapLoader::fetch(std::shared_ptr<Build> build, Tile tile) {
  ++build->running;
  ++build->missing;
  const std::filesystem::path file =
      cacheFolder() / fmt::format("{}_{}_{}_{}.png", m_osmTileSize, m_osmZoom, tile.column, tile.row);
  Step<bool> reading = onWorker<bool>([=] { return build->fit(readWhole(file).value_or(""), tile); });
  bool fitted = co_await reading;
  for (int attempt = 0; !fitted && attempt < m_wwwRetryCount; ++attempt) {
    Step<std::string> loading = LoadManager::download(
        fmt::format("{}{},{}", Net::OrvHttpSettings::map_url_base, tile.column, tile.row));
    const std::string bytes = co_await loading;
    Step<bool> fitting = onWorker<bool>([=] {
      if (!build->fit(bytes, tile)) return false;
      std::error_code error;  // a tile that can't be stored is downloaded again next time
      std::filesystem::create_directories(file.parent_path(), error);
      writeWhole(file, bytes);
      return true;
    });
    fitted = co_await fitting;
  }
  --build->running;
  if (fitted) --build->missing;
}

void OSMStaticMapLoader::deleteCacheOSM() {
  std::error_code error;  // a file that can't be deleted does no harm
  std::filesystem::remove_all(cacheFolder(), error);
}

}  // namespace Orvane
