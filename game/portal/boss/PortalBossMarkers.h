#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/ui/widgets/Buttons.h"

namespace Orvane {

class MapPortal;

// An animation that crosses the screen once when a boss has appeared at a portal on the map. Takes no
// touches.
class PortalBossEmerge : public Component {
 public:
  static void Create();

 protected:
  void started() override;
};

// A call for help above a portal: plays once, then stays until it is removed.
class PortalSOSIcon : public Component {
 public:
  // `reused`: the template of an earlier icon, to avoid loading it again. `callback` runs after the
  // animation.
  static PortalSOSIcon& Create(Object& parent, const Template& reused = {},
                               std::function<void()> callback = {});
  const Template& templateObject() const { return template_; }
  std::function<void()> m_funcComplete;

 private:
  Template template_;
};

// A button that passes itself to its click callback. Unused at present.
class PortalButton : public UIButton {};

// An arrow at the edge of the map that points to a boss outside the screen.
class PortalBossNaviMarker : public Component {
 public:
  enum Side { left, right, top, bottom };
  struct Crossing {
    Vec2 point;
    Side side;
  };
  // The point where the line from `from` to `to` leaves a rectangle around the origin, if it does.
  static std::optional<Crossing> CalcIntersectionScreenSide(Vec2 from, Vec2 to, Vec2 rectSize);

  Ref<Text> distText;
  std::vector<Ref<Object>> arrows;  // by side
  FIELDS(distText, arrows)

  void SetParam(const Crossing& crossing, float userDistance);
};

// Shows a marker for each boss outside the screen. Its rectangle is the part of the map that no menu covers.
class PortalBossNaviView : public Component {
 public:
  Template marker;
  FIELDS(marker)

  // Shows, for a moment, a call for help above the portal when another player has asked this player for help.
  static void showHelpRequest(const MapPortal& portal);

 protected:
  void lateFrame() override;

 private:
  std::vector<Ref<PortalBossNaviMarker>> markers_;
};

}  // namespace Orvane
