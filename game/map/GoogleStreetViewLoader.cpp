/*
 * Shows a photo of the place behind a battle. Each of the three Load methods first looks for a
 * kept picture, which appears at once; otherwise GetImageData() starts a load, and its callback
 * shows the result with a fade and keeps it. Portal pictures are kept in a list by portal id,
 * while the map's picture has a single slot in GameController, stored with its coordinates. In
 * GetImageData(), portal id 0 stands for the map's picture.
 */
#include "game/map/GoogleStreetViewLoader.h"

#include <fmt/format.h>

#include "game/base/OrvHttpSettings.h"
#include "game/base/Random.h"
#include "game/base/Util.h"
#include "game/core/GameController.h"
#include "game/core/LoadManager.h"
#include "game/core/OrvaneKey.h"
#include "game/map/MapController.h"
#include "game/map/MapTouches.h"
#include "game/net/api/SendLog.h"

namespace Orvane {

COMPONENT(GoogleStreetViewLoader)

namespace {

constexpr int SV_WIDTH = 540, SV_HEIGHT = 540;
// One factor serves both axes, so far from the equator a distance to the east or west counts as
// longer than it is, and a new picture is requested sooner. 200 metres are about 0.00185 degrees.
constexpr double CACHE_USE_DISTANCE = 200, metresPerDegree = 3600 * 30;
constexpr std::size_t smallestPicture = 20000;  // in bytes; a smaller file is the service's "no picture here"
constexpr std::string_view keyPart = "&key=";

std::string MakeStreetViewURL(GeoPos place, double heading, double pitch) {
  const std::string key = OrvaneKey::getGoogleStreetViewKey();
  // The key must stay last, because the failure log cuts the address at keyPart to leave the key
  // out. Without a key, the whole parameter is omitted.
  return fmt::format(
      "{}maps/api/streetview?size={}x{}&location={:.7f},{:.7f}"
      "&heading={:.1f}&pitch={:.1f}&fov=90&sensor=false{}{}",
      Net::OrvHttpSettings::map_url_base, SV_WIDTH, SV_HEIGHT, place.Latitude, place.Longitude, heading,
      pitch, key.empty() ? "" : keyPart, Util::EscapeURI(key));
}

}  // namespace

void GoogleStreetViewLoader::LoadMapStreetView() {
  if (!MapController::instance) return;
  const MapTouches& touches = *MapController::instance->mapTouches;
  const GeoPos place = touches.selectActor;
  if (place.is_zero()) return;
  const GameController& kept = *GameController::getInstance();
  const double apart =
      std::hypot(place.Latitude - kept.tmpLat, place.Longitude - kept.tmpLng) * metresPerDegree;
  if (kept.tmpStreetTexture && apart < CACHE_USE_DISTANCE)
    return ReplaceTexture(kept.tmpStreetTexture, false);
  GetImageData(MakeStreetViewURL(place, static_cast<double>(touches.selectActorHeading), DEFAULT_PITCH), 0,
               place);
}

void GoogleStreetViewLoader::LoadPortalStreetView(std::int64_t portalId, double latitude, double longitude,
                                                  double heading, double pitch) {
  if (portalId <= 0 || showKept(portalId)) return;
  GetImageData(MakeStreetViewURL({latitude, longitude}, heading, pitch), portalId);
}

void GoogleStreetViewLoader::LoadPortalBattleBG(
    std::int64_t portalId, const std::vector<Net::Api::PortalData2::PortalBGImageInfo>& list) {
  // A kept picture wins over the list, so the random choice is not repeated while the portal's
  // picture is kept.
  if (portalId <= 0 || showKept(portalId) || list.empty()) return;
  const auto& entry = list.at(Random::between(0, static_cast<int>(list.size()) - 1));
  if (entry.url.empty())
    return LoadPortalStreetView(portalId, entry.latitude, entry.longitude, entry.heading, entry.pitch);
  GetImageData(
      entry.url.starts_with("http") ? entry.url : Net::OrvHttpSettings::web_ImageSource_url() + entry.url,
      portalId);
}

bool GoogleStreetViewLoader::showKept(std::int64_t portalId) {
  auto kept = GameController::getInstance()->GetPoralTextureCacheList().GetByPortalId(portalId);
  if (!kept) return false;
  ReplaceTexture(std::move(kept), false);
  return true;
}

void GoogleStreetViewLoader::GetImageData(const std::string& url, std::int64_t portalId, GeoPos place) {
  LoadManager::LoadServerImage(
      url, whileAlive([this, portalId, place](const LoadServerImageState& loaded) {
        // A failed load leaves the current picture in place, and only failures for portals are
        // reported.
        if (!loaded.m_success || loaded.m_size < smallestPicture) {
          if (portalId != 0)
            Net::Api::SystemLog::Send("PortalBG:FAILURE", std::to_string(portalId),
                                      loaded.m_url.substr(0, loaded.m_url.find(keyPart)));
          return;
        }
        ReplaceTexture(loaded.m_texture, true);
        GameController& kept = *GameController::getInstance();
        if (portalId != 0) return kept.GetPoralTextureCacheList().AddCache(portalId, loaded.m_texture);
        // Texture and coordinates change together, as LoadMapStreetView() compares the next place
        // with them before it reuses the texture.
        kept.tmpStreetTexture = loaded.m_texture;
        kept.tmpLat = place.Latitude;
        kept.tmpLng = place.Longitude;
      }));
}

void GoogleStreetViewLoader::ReplaceTexture(std::shared_ptr<Texture> texture, bool fade) {
  picture->texture = std::move(texture);
  if (!fade) return;
  picture->color.a = 0;
  tween(object(), 0, 1, 0.3f, [this](float alpha) { picture->color.a = alpha; });
}

// Crops the picture around its middle to the shape of the object.
void GoogleStreetViewLoader::lateFrame() {
  if (!picture->texture) return;
  meadow->setEnabled(picture->color.a < 1);  // hidden once the picture covers it
  const Vec2 room = object().size();
  const Vec2 scale{room.x / static_cast<float>(picture->texture->width()),
                   room.y / static_cast<float>(picture->texture->height())};
  // The axis with the larger scale keeps its full length and the other is cropped. A 540 x 540
  // picture in a 1080 x 1920 object has scales 2 and 3.56, so the share is 0.56 by 1 and the part
  // starts at 0.22 from the left.
  const Vec2 share = scale / std::max(scale.x, scale.y);
  picture->part = {(1 - share.x) / 2, (1 - share.y) / 2, share.x, share.y};
}

}  // namespace Orvane
