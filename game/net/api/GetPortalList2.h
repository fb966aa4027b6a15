#pragma once
#include <optional>

#include "game/net/api/OrvApiBase.h"
#include "game/net/api/PortalData2.h"

namespace Orvane::Net::Api {

struct GetPortalStats2Response : OrvApiBase::APIResponseBase {
  PortalData2::PortalStats portal_stats;
};
struct GetPortalList2Response : GetPortalStats2Response {
  std::vector<PortalData2::PortalInfo2> portal_infos;  // the nearest first
  std::optional<PortalData2::PortalInfo2> nearest_portal;
};

// The portals within `range` metres of a place.
class GetPortalList2 : public ApiCall<GetPortalList2Response> {
 public:
  GetPortalList2(ApiCallback done, double latitude, double longitude, int count, int range, bool via_share);

 private:
  void read(const BaseResponse& reply) override;
};

// Only the changing state of the portals around a place.
class GetPortalStats2 : public ApiCall<GetPortalStats2Response> {
 public:
  GetPortalStats2(ApiCallback done, double latitude, double longitude, int count, int range);

 private:
  void read(const BaseResponse& reply) override;
};

}  // namespace Orvane::Net::Api
