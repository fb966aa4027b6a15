#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/text/Text.h"
#include "game/base/Engine.h"

namespace Orvane {

class MapPortal;

// Crosses the screen once when a boss has come to a portal on the map. It takes no touches.
class PortalBossEmerge : public Component {
 public:
  static void Create();

 protected:
  void started() override;
};

// Calls for help above a portal, once, and then stays until somebody removes it.
class PortalSOSIcon : public Component {
 public:
  // `reused`: the template of an earlier one. The callback runs when it has called.
  static PortalSOSIcon& Create(Object& parent, const Template& reused = {},
                               std::function<void()> callback = {});
  const Template& templateObject() const { return m_template; }
  std::function<void()> m_funcComplete;

 private:
  Template m_template;
};

// A button that hands itself to whoever wants to hear of its taps. The game does not use it at present.
class PortalButton : public Component {
 public:
  std::function<void(Object& button)> funcOnClick;
  void OnClick() {
    if (funcOnClick) funcOnClick(object());
  }
  void operations(Operations& list) override { OPERATION(OnClick) }
};

// At the edge of the map, pointing to a boss out of sight.
class PortalBossNaviMarker : public Component {
 public:
  enum Side { left, right, top, bottom };
  struct Crossing {
    Vec2 point;
    Side side;
  };
  // Where the way leaves a rectangle around the origin, if it does.
  static std::optional<Crossing> CalcIntersectionScreenSide(Vec2 from, Vec2 to, Vec2 rectSize);

  Ref<Text> distText;
  std::vector<Ref<Object>> arrows;  // by side
  FIELDS(distText, arrows)

  void SetParam(const Crossing& crossing, float userDistance);
};

// Holds a marker for each boss that the player can't see. Its rectangle is the part of the map that no menu
// covers.
class PortalBossNaviView : public Component {
 public:
  Template marker;
  FIELDS(marker)

  // Above its portal, for a moment, when somebody is asking the player for help.
  static void showHelpRequest(const MapPortal& portal);

 protected:
  void lateFrame() override;

 private:
  std::vector<Ref<PortalBossNaviMarker>> markers_;
};

}  // namespace Orvane
