#pragma once
#include "game/base/Engine.h"
#include "game/net/api/PortalData2.h"

namespace Orvane {

// Requests, every few seconds, the changing state of the portals on the map: cool-downs, bosses, events.
// Pauses while PortalInfoManager loads the list, whose reply contains the same state.
class PortalStatManager : public Component {
 public:
  using PortalStats = Net::Api::PortalData2::PortalStats;
  static inline Ref<PortalStatManager> instance;
  static constexpr int portalStatPullCount = 200, portalStatPullRange = 1000;
  static constexpr double portalStatUpdateInterval = 3;

  void StopUpdateStat() { statRoutine_.stop(); }
  void remember(PortalStats stats) { cachedStats_ = std::move(stats); }
  bool ApplyPortalStats();  // applies the state passed to remember(); true when a boss has gone
  // Takes over the state of one portal from another reply. Cancels a running request, whose data would be
  // older.
  void update(const Net::Api::PortalData2::PortalDetail2& detail);

 protected:
  void created() override { instance = *this; }
  void frame() override;

 private:
  Step<> PortalStatUpdate();
  void announceBosses();

  Routine statRoutine_;
  PortalStats cachedStats_;
  double updatedAt_ = 0;
};

}  // namespace Orvane
