#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/net/api/PortalData2.h"
#include "game/portal/lists/PortalInfoElement.h"

namespace Orvane {

class ActorDetector;
class MapPortal;

// A small map around a portal that the player has entered through a share, with all portals nearby. Tapping a
// portal shows its card.
class UIShareMapLoader : public Component, public PointerListener, public BackListener {
 public:
  static UIShareMapLoader& Create();
  void LoadMap(const Net::Api::PortalData2::PortalInfo2& portal);  // call in the frame of creation

  Ref<RawImage> m_map;  // parent of the portals' markers
  Ref<Object> m_bg;     // a moving pattern behind the map
  Ref<PortalInfoElement> m_portalElement;
  FIELDS(m_map, m_bg, m_portalElement)

  void backEvent();
  void operations(Operations& list) override { OPERATION(backEvent) }
  bool backPressed() override { return backEvent(), true; }
  bool pointerDown(const PointerEvent&) override { return true; }
  void clicked(const PointerEvent& event) override;

 protected:
  void frame() override;

 private:
  struct ShareMapPortalInfo {
    Ref<ActorDetector> m_actor;
    std::shared_ptr<MapPortal> m_portalInfo;
  };
  Step<> waitCreateMap();
  Step<> placeMarkers();
  void onUpdateSelectPortal(const MapPortal& hit);
  void showIcons();

  Net::Api::PortalData2::PortalInfo2 portal_;
  std::vector<ShareMapPortalInfo> portals_;
  std::int64_t selected_ = 0;
};

}  // namespace Orvane
