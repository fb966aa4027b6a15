#pragma once
#include <memory>

#include "engine/draw/Geometry.h"
#include "engine/object/Ref.h"
#include "game/data/PortalInfo.h"
#include "game/net/api/PortalData2.h"

namespace Orvane {

class ActorDetector;

// The boss that is at a portal.
struct PortalBossInfo {
  std::int64_t bossId = 0;
  bool bExist() const { return bossId != 0; }
  void ResetData() { *this = {}; }
};

// A portal on the map: its record, which is kept up to date from the server, and the figure that shows it.
class MapPortal : public PortalInfo, public std::enable_shared_from_this<MapPortal> {
 public:
  using PortalData2 = Net::Api::PortalData2;

  MapPortal() = default;
  explicit MapPortal(const PortalInfo& record) : PortalInfo(record) {}
  MapPortal(const MapPortal&) = delete;
  ~MapPortal() override { DestroyPortalObject(); }
  static std::shared_ptr<MapPortal> CreatePortalInfo(const PortalData2::PortalInfo2& portal,
                                                     const PortalData2::PortalStat2* stat);

  PortalBossInfo m_portalBossInfo;

  void UpdatePortalData(const PortalData2::PortalInfo2& portal);
  void UpdatePortalStat(const PortalData2::PortalStat2& stat);
  void reset() { UpdatePortalStat({}); }  // when the server no longer reports a state
  bool isCoolingDown() const;

  // The figure appears some frames later and is hidden at first; until then, the functions below do nothing.
  void CreatePortalObject(engine::Vec2 position);
  void DestroyPortalObject();
  void SetPortalObjectMotion(bool bSelect);
  void UpdatePortalObjectPosition(engine::Vec2 position);
  void setRenderEnable(bool on);
  ActorDetector* view() const;  // null while the figure is loading

 private:
  // What the figure shows now. The figure is only rebuilt when this changes.
  struct Look {
    int motion = 0, object = 0, level = 0;
    bool occupied = false, event = false, selected = false;
    friend bool operator==(const Look&, const Look&) = default;
  };

  engine::Ref<ActorDetector> actorDetector_;
  Look shown_;
};

}  // namespace Orvane
