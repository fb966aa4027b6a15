// The parts of the map other than its picture and the actors.
#include <numbers>

#include "engine/platform/Location.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/map/MapController.h"
#include "game/map/OSMStaticMapLoader.h"

namespace Orvane {

// A ring around its object whose colour changes from the inner edge to the outer one. Only the ring is
// painted, so a large one costs little where the screen looks through it.
class MapRing : public Drawable {
 public:
  float inner = 0, outer = 0;
  engine::Color innerColor, outerColor;
  FIELDS(inner, outer, innerColor, outerColor)

  MapRing() {
    raycastTarget = false;
    white_.fill(~0u);
  }

  void draw(Painter& painter, const Affine& toWorld, engine::Color tint) override {
    constexpr int pieces = 96;
    std::vector<Painter::Vertex> corners;
    std::vector<int> indices;
    for (int i = 0; i < pieces; ++i) {
      const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / pieces;
      const Vec2 way{std::cos(angle), std::sin(angle)};
      corners.push_back({toWorld(way * inner), {0.5f, 0.5f}, innerColor * tint});
      corners.push_back({toWorld(way * outer), {0.5f, 0.5f}, outerColor * tint});
      for (const int corner : {0, 1, 2, 1, 3, 2}) indices.push_back((2 * i + corner) % (2 * pieces));
    }
    painter.triangles(white_, corners, indices);
  }

 private:
  Texture white_{1, 1};
};

// Fills the area that the map's picture does not cover.
class MapUnderlay : public Component {
 protected:
  void lateFrame() override {
    const MapController& map = *MapController::instance;
    const float offset = (map.ground->localPosition() + map.googleMap->object().localPosition()).length();
    object().get<MapRing>().inner =
        map.googleMap->texture ? std::max(0.f, map.mapImageSize.x / 2 - offset - 4) : 0;
  }
};

// Sends the next picture to the GPU piece by piece, so that no frame waits for all of it.
class MapPictureSender : public Drawable {
 public:
  MapPictureSender() { raycastTarget = false; }
  void draw(Painter&, const Affine&, engine::Color) override {
    const MapController& map = *MapController::instance;
    const std::shared_ptr<Texture>& next = map.m_MapLoader->mapTexture();
    if (next != map.googleMap->texture) GpuTextures::approach(*next);
  }
};

// Keeps its object upright when the map is turned.
class Upright : public Component {
 public:
  bool keepsSize = false;  // also keeps the object's size when the map is zoomed
  FIELDS(keepsSize)

 protected:
  void lateFrame() override {
    const Object& view = MapController::instance->object();
    object().setAngle(-view.angle());
    if (keepsSize) object().setScale(1 / view.scale().x);
  }
};

// The player's figure, with a pointer that shows the last walking direction.
class PlayerMarker : public Component {
 public:
  Ref<Skeleton> figure;
  Ref<Object> pointer;
  FIELDS(figure, pointer)

 protected:
  void lateFrame() override {
    const MapController& map = *MapController::instance;
    const bool walks = map.pace().length() > 2;
    if (walks) bearing_ = std::atan2(map.pace().y, map.pace().x) * 180 / std::numbers::pi_v<float> - 90;
    const float turn = std::remainder(bearing_ + map.object().angle() - pointer->angle(), 360.f);
    pointer->setAngle(pointer->angle() + turn * std::min(1.f, 12 * world().frameSeconds()));

    const std::string_view motion = walks ? OrvaneCommon::MonsterAnim_Walk : OrvaneCommon::MonsterAnim_Idle;
    if (figure->current() != motion) figure->play(motion, true);
    figure->timeScale = walks ? std::clamp(map.pace().length() / 16, 1.f, 1.8f) : 1;
  }

 private:
  float bearing_ = 0;
};

// Marks the goal that the player has set with the mouse.
class GoalMarker : public Component {
 protected:
  void lateFrame() override {
    const std::optional<GeoPoint> goal = Location::instance().goal();
    object().get<CanvasGroup>().alpha = goal ? 1 : 0;
    if (goal)
      object().setLocalPosition(
          MapController::CoordToLocal({goal->latitude, goal->longitude}, GeoPos::GetMapCenterPos()));
  }
};

// Tells the player when the location or the map's picture is missing; on a desktop, also how to walk.
class MapNotice : public Component {
 public:
  Ref<Object> plate;
  Ref<Text> text;
  FIELDS(plate, text)

 protected:
  void frame() override {
    if (game().state.isMap()) seen_ += world().frameSeconds();
    text->text = notice();
    plate->setActive(!text->text.empty());
  }

 private:
  const char* notice() const {
    const MapController& map = *MapController::instance;
    if (map.isLocationLost()) return "現在地をさがしています…";
    if (map.m_MapLoader->isTextureCreateFailure() || map.m_MapLoader->isOverdue())
      return "地図がとどくのを待っています…";
    const Location& device = Location::instance();
    const bool newcomer = device.steerable() && device.metresWalked() == 0 && game().user->level == 1;
    return newcomer && seen_ > 0 && seen_ < 10 ? "矢印キーか右クリックで歩けます" : "";
  }

  float seen_ = 0;  // seconds for which the player has controlled the map
};

COMPONENT(MapRing)
COMPONENT(MapUnderlay)
COMPONENT(MapPictureSender)
COMPONENT(Upright)
COMPONENT(PlayerMarker)
COMPONENT(GoalMarker)
COMPONENT(MapNotice)

}  // namespace Orvane
