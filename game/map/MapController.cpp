#include "game/map/MapController.h"

#include "engine/input/Input.h"
#include "engine/platform/Location.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/map/DataManager.h"
#include "game/map/MapTouches.h"
#include "game/map/OSMStaticMapLoader.h"
#include "game/map/PortalWorld.h"

namespace Orvane {

COMPONENT(MapController)

namespace {

// In map units.
constexpr float locationUpdateSkipMargine = 4;  // a smaller movement is taken for inaccuracy
constexpr float googleMapSkipDistMargine = 50;  // farther from the picture's centre, a new picture is needed
constexpr float longestLead = 90;  // how far the view may glide ahead of the centre while a picture loads

constexpr int framesToSend = 4;  // frames needed to send a new picture to the GPU, see MapPictureSender

// In seconds.
constexpr double googleMapUpdateImageInterval = 2, longestRebuildInterval = 60;
constexpr double longestWaitForPortals = 10;
constexpr float glideSeconds = 0.25f;

}  // namespace

void MapController::created() {
  instance = this;
  m_MapLoader = object().get<OSMStaticMapLoader>();
  mapTouches = object().get<MapTouches>();
  mapViewScreenSize = object().size();
  mapViewScreenSizeHalf = mapViewScreenSize / 2;
  mapImageSize = googleMap->object().size();
}

void MapController::started() { poll_.StartGPS(); }

void MapController::destroyed() { Location::instance().stop(); }

void MapController::paused(bool paused) { paused ? poll_.StopGPS() : poll_.RestartGPS(); }

void MapController::frame() {
  advanceStatus();
  if (game().state.isMapControl()) {
    if (input().down()) poll_.initGPSInterval();
    poll_.countDown(world().frameSeconds());
  }
  glide();
}

void MapController::advanceStatus() {
  const bool control = game().state.isMapControl();
  switch (mapStatus) {
    case MapStatus::GpsWait:
      if (!DataManager::Running()) break;
      if (!imageCentre_) return UpdateLocation();
      mapStatus = MapStatus::MapWait;
      listAwaitedSince_ = world().realTime();
      break;
    case MapStatus::MapWait:
      // Late portals are added to the running map.
      if (PortalWorld::isReady() || world().realTime() > listAwaitedSince_ + longestWaitForPortals)
        mapStatus = MapStatus::StartWait;
      break;
    case MapStatus::StartWait:
      input().multiTouch = true;
      if (control) mapStatus = MapStatus::Run;
      break;
    case MapStatus::Run:
      if (control) return UpdateLocation();
      mapStatus = MapStatus::Wait;
      break;
    case MapStatus::Wait:
      if (!control) break;
      mapStatus = MapStatus::Run;
      // After a battle or a menu, the player may be somewhere else, and beaten monsters must be saved as
      // beaten.
      poll_.RestartGPS();
      GameController::getInstance()->savePending();
      break;
  }
}

void MapController::UpdateLocation() {
  const bool steered = Location::instance().underWay();
  if (bMapImageReceiveBusy && !steered) return;
  const std::optional<GeoPos> fix = poll_.read(world().frameSeconds());
  if (!fix) return;
  const bool moved = CoordToLocal(*fix, GetMapCenterCoord()).length() >= locationUpdateSkipMargine;
  if (moved || steered) glideTarget_ = *fix;
  if (moved || !imageCentre_ || m_MapLoader->isTextureCreateFailure()) {
    gpsUpdateLocation(*fix);
    poll_.initGPSInterval();
  }
}

void MapController::gpsUpdateLocation(GeoPos fix) {
  if (bMapImageReceiveBusy) return;
  const bool near = imageCentre_ && CoordToLocal(fix, *imageCentre_).length() < googleMapSkipDistMargine;
  const double interval = near ? rebuildInterval_ : googleMapUpdateImageInterval;
  const bool mayBuild = !imageCentre_ || world().realTime() >= imageUpdatedAt_ + interval;
  // A picture with missing tiles is rebuilt around the player, more and more rarely if they stay missing.
  if (mayBuild && (!near || m_MapLoader->isTextureCreateFailure())) {
    rebuildInterval_ = near ? std::min(2 * interval, longestRebuildInterval) : googleMapUpdateImageInterval;
    runLasting(GetMapImage(fix));
  } else if (near) {
    moveCentre(fix);
    PortalWorld::refresh();
  }
}

// Loads a new picture; then picture, centre and actors change in the same frame. Does not wait for the
// portals, and continues during a battle.
Step<> MapController::GetMapImage(GeoPos fix) {
  bMapImageReceiveBusy = true;
  PortalWorld::refresh(fix);
  m_MapLoader->createMapImage(fix.Latitude, fix.Longitude);
  co_await until([this] { return m_MapLoader->isDone(); });
  for (int i = 0; i < framesToSend; ++i) co_await nextFrame();
  bMapImageReceiveBusy = false;
  if (!imageCentre_) {
    mapLat = fix.Latitude;
    mapLng = fix.Longitude;
    glideTarget_ = fix;
  }
  AttachImageTexture(fix);
  moveCentre(fix);
}

void MapController::AttachImageTexture(GeoPos centre) {
  googleMap->texture = m_MapLoader->mapTexture();
  imageCentre_ = centre;
  imageRest_ = m_MapLoader->rest() * mapImageSize;
  imageUpdatedAt_ = world().realTime();
}

void MapController::moveCentre(GeoPos to) {
  mapObjectPosDelta_ += CoordToLocal(to, GetMapCenterCoord());
  mapLat = to.Latitude;
  mapLng = to.Longitude;
  ApplyObjectDeltaPosition();
}

void MapController::ApplyObjectDeltaPosition() {
  const GeoPos screen = GetScreenCenterCoord();
  mapLatScreen = screen.Latitude;
  mapLngScreen = screen.Longitude;
  if (imageCentre_)
    googleMap->object().setLocalPosition(CoordToLocal(*imageCentre_, GetMapCenterCoord()) + imageRest_);
  const Vec2 delta = std::exchange(mapObjectPosDelta_, {});
  if (delta == Vec2{}) return;
  for (const auto& actor : listOfActor->children()) actor->setLocalPosition(actor->localPosition() - delta);
  // The ground moves the opposite way, so that nothing appears to jump. A very large movement is shown at
  // once.
  const bool leap = delta.length() > mapImageSize.x / 4;
  ground->setLocalPosition(leap ? Vec2{} : ground->localPosition() + delta);
  if (leap) mapTouches->ResetPosition(true);
}

void MapController::glide() {
  const float seconds = world().frameSeconds();
  if (!imageCentre_ || seconds <= 0) return;
  Vec2 lead = CoordToLocal(glideTarget_, GetMapCenterCoord());
  // Too far to glide: the view stays where it is until the picture of the new place has loaded.
  if (lead.length() > mapImageSize.x / 4) lead = ground->localPosition() * -1;
  if (lead.length() > longestLead) lead = lead * (longestLead / lead.length());
  const Vec2 step = (lead + ground->localPosition()) * (1 - std::exp(-seconds / glideSeconds));
  ground->setLocalPosition(ground->localPosition() - step);
  pace_ = step / seconds;
}

}  // namespace Orvane
