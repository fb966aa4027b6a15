#pragma once
#include <memory>

#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"
#include "game/map/GeoPos.h"

namespace Orvane {

namespace Net::Api {
struct GetPortalList2Response;
}

// Keeps the portals around the middle of the screen in step with the server: one request at a time, and none
// for a way that the last reply still covers. The portal world lives as long as it does.
class PortalInfoManager : public Component {
 public:
  static inline Ref<PortalInfoManager> instance;

  static constexpr double ObjectUpdateLag = 0.5;  // seconds of rest after a list was applied
  static constexpr int portalInfoPullCount = 200, portalInfoPullRange = 500, portalInfoUpdateDist = 10;
  static constexpr std::size_t MaxPortalObjects = 50;
  // The guide's own portal, which stays beside a player who has none of the first level in reach.
  static constexpr std::int64_t VUVAVADA_TRAINING_CENTER_PORTAL_ID = OrvaneCommon::VUVAVADA_TRAINING_CENTER;

  // Around the place where the map's centre is about to be; without one, only when the screen has moved.
  void StartUpdateInfo(double lat = 0, double lng = 0);
  void StopUpdateInfo() { fetchRoutine.stop(); }  // gives up the fetch that runs
  bool IsInitDone() const { return bInitDone; }
  bool isProcessing() const { return fetchRoutine.running() || isObjectProcessing(); }
  bool isObjectProcessing() const;

  bool isVuvavadaPortalAppearable() const;
  void UpdateVuvavadaPortal();

  static bool mayRefresh();  // the map runs, and nothing lies over it
  static bool mayApply();    // and it is ready for changes of its figures

 protected:
  void created() override;
  void frame() override;
  void lateFrame() override;
  void destroyed() override;

 private:
  using Reply = Net::Api::GetPortalList2Response;
  Step<> PortalInfoUpdate(GeoPos base);
  bool ApplyCachedPortalInfoList();

  Routine fetchRoutine;
  std::shared_ptr<const Reply> cache_;
  GeoPos lastLoadedPos, lastUpdatePos, requestedPos;
  double ObjectUpdatedAt = -ObjectUpdateLag;
  int portalInfoUpdateSkipDist = 0;  // metres within which the last reply will do
  bool bInitDone = false, force_update = false;
};

}  // namespace Orvane
