#pragma once
#include <memory>

#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"
#include "game/map/GeoPos.h"

namespace Orvane {

namespace Net::Api {
struct GetPortalList2Response;
}

// Keeps the portals around the middle of the screen up to date: one request at a time, and none while the
// last reply still covers the area. PortalManager exists as long as this component.
class PortalInfoManager : public Component {
 public:
  static inline Ref<PortalInfoManager> instance;

  static constexpr double ObjectUpdateLag = 0.5;  // seconds without further changes after a list was applied
  static constexpr int portalInfoPullCount = 200, portalInfoPullRange = 500, portalInfoUpdateDist = 10;
  static constexpr std::size_t MaxPortalObjects = 50;
  // The guide's own portal, which stays beside a player who has none of the first level in reach.
  static constexpr std::int64_t VUVAVADA_TRAINING_CENTER_PORTAL_ID = OrvaneCommon::VUVAVADA_TRAINING_CENTER;

  // Loads the portals around a place, which is about to become the map's centre. Without a place, loads only
  // when the screen has moved far enough.
  void StartUpdateInfo(double lat = 0, double lng = 0);
  // Loads the list once more as soon as the map runs, after something that may have changed its portals.
  void renew() { requestedPos_ = GeoPos::GetMapCenterPos(); }
  void StopUpdateInfo() { fetchRoutine_.stop(); }  // cancels a running request
  bool IsInitDone() const { return isInitialized_; }
  bool isProcessing() const { return fetchRoutine_.running() || isObjectProcessing(); }
  bool isObjectProcessing() const;

  bool isVuvavadaPortalAppearable() const;
  void UpdateVuvavadaPortal();

  static bool mayRefresh();  // the map is running and nothing covers it
  static bool mayApply();    // the map's figures may also be changed

 protected:
  void created() override;
  void frame() override;
  void lateFrame() override;
  void destroyed() override;

 private:
  using Reply = Net::Api::GetPortalList2Response;
  Step<> PortalInfoUpdate(GeoPos base);
  bool ApplyCachedPortalInfoList();

  Routine fetchRoutine_;
  std::shared_ptr<const Reply> cache_;
  GeoPos lastLoadedPos_, lastUpdatePos_, requestedPos_;
  double objectUpdatedAt_ = -ObjectUpdateLag;
  int updateSkipDistance_ = 0;  // metres within which the last reply is used again
  bool isInitialized_ = false, forceUpdate_ = false;
};

}  // namespace Orvane
