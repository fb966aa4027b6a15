#pragma once
#include "game/base/Engine.h"
#include "game/net/api/PortalData2.h"

namespace Orvane {

// Asks every few seconds what has changed at the portals on the map: cool-downs, bosses, events. It gives way
// to the refresh of the list, which hands over what its own reply says of these.
class PortalStatManager : public Component {
 public:
  using PortalStats = Net::Api::PortalData2::PortalStats;
  static inline Ref<PortalStatManager> instance;
  static constexpr int portalStatPullCount = 200, portalStatPullRange = 1000;
  static constexpr double portalStatUpdateInterval = 3;

  void StopUpdateStat() { statRoutine.stop(); }
  void remember(PortalStats stats) { Cache_PortalStats = std::move(stats); }
  void ApplyPortalStats();  // those remembered last
  // News of one portal that came with another reply. A request on its way is older, and is dropped.
  void update(const Net::Api::PortalData2::PortalDetail2& detail);

 protected:
  void created() override { instance = *this; }
  void frame() override;

 private:
  Step<> PortalStatUpdate();
  void announceBosses();

  Routine statRoutine;
  PortalStats Cache_PortalStats;
  double portalStatUpdateAt = 0;
};

}  // namespace Orvane
