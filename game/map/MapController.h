#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/map/GeoPos.h"
#include "game/map/LocationPoll.h"

namespace Orvane {

class MapTouches;
class OSMStaticMapLoader;

// The map view. It makes the device's location the map's centre, keeps a picture of the surroundings under
// it, and shifts all actors when the centre moves.
//
//   view       turned and zoomed by the fingers
//     plane    panned by the finger; the player stands at its origin
//       ground picture and actors; its origin is the map's centre, and it glides when that has moved
class MapController : public Component {
 public:
  enum class MapStatus { GpsWait, MapWait, StartWait, Run, Wait };
  static inline Ref<MapController> instance;
  static constexpr float pixelDistance = 0.484375f;  // metres per map unit

  Ref<Object> mapPlane, ground;
  Ref<Object> listOfActor;  // its origin lies half a view south-west of the centre
  Ref<RawImage> googleMap;
  FIELDS(mapPlane, ground, listOfActor, googleMap)
  Ref<OSMStaticMapLoader> m_MapLoader;  // m_MapLoader and mapTouches are on this object
  Ref<MapTouches> mapTouches;

  MapStatus mapStatus = MapStatus::GpsWait;
  bool bMapImageReceiveBusy = false;          // a picture is being built; the centre stays meanwhile
  double mapLat = 0, mapLng = 0;              // the centre: the last accepted location
  double mapLatScreen = 0, mapLngScreen = 0;  // the place under the middle of the screen, at the last shift
  Vec2 mapViewScreenSize, mapViewScreenSizeHalf, mapImageSize;

  // Moves picture and actors to match the centre, and updates the place under the middle of the screen.
  void ApplyObjectDeltaPosition();
  Vec2 pace() const { return pace_; }  // the player's visible speed, in map units per second
  bool isLocationLost() const { return poll_.isLost(); }

  // The projection (MapProjection.cpp). Map units grow to the east and to the north.
  static Vec2 CoordToLocal(double lat, double lng, double baseLat, double baseLng);
  static Vec2 CoordToLocal(GeoPos place, GeoPos base) {
    return CoordToLocal(place.Latitude, place.Longitude, base.Latitude, base.Longitude);
  }
  static GeoPos LocalToCoord(Vec2 pos, GeoPos base);
  GeoPos ScreenToCoord(Vec2 world) const;
  GeoPos GetMapCenterCoord() const { return {mapLat, mapLng}; }
  GeoPos GetScreenCenterCoord(GeoPos orig = {}) const;  // as if the player were at `orig`
  Vec2 GetObjectmapViewScreenPos(Vec2 pos) const;       // relative to the middle of the screen
  Vec2 GetPlanePos() const { return mapPlane->localPosition(); }
  // Whether an offset from the centre is within the player's reach, or free of clouds.
  bool IsInnerObjectActiveArea(Vec2 pos, float margine) const;
  bool IsInnerObjectCloudArea(Vec2 pos, float margine) const;

 protected:
  void created() override;
  void started() override;
  void frame() override;
  void paused(bool paused) override;
  void destroyed() override;

 private:
  void advanceStatus();
  void UpdateLocation();
  void gpsUpdateLocation(GeoPos fix);
  Step<> GetMapImage(GeoPos fix);
  void AttachImageTexture(GeoPos centre);
  void moveCentre(GeoPos to);
  void glide();

  LocationPoll poll_;
  std::optional<GeoPos> imageCentre_;
  Vec2 imageRest_;  // offset between the picture's middle and the centre
  double imageUpdatedAt_ = 0, listAwaitedSince_ = 0, rebuildInterval_ = 0;
  Vec2 mapObjectPosDelta_;  // how far the centre has moved since the actors were last shifted
  GeoPos glideTarget_;      // the latest known place, towards which the view glides
  Vec2 pace_;
};

}  // namespace Orvane
