/*
 * Asks for portals around a place, or only for their stats, and turns the reply's list of stats
 * into a map by portal id. Both requests build their area with areaPart() and read stats with
 * readStats().
 */
#include "game/net/api/GetPortalList2.h"

#include <fmt/format.h>

namespace Orvane::Net::Api {
namespace {

// Writes the range in kilometres with three decimals, using whole numbers only: 1500 metres become
// "1.500" and 50 become "0.050".
std::string areaPart(double latitude, double longitude, int metres) {
  return fmt::format("@{:.15g},{:.15g},{}.{:03}", latitude, longitude, metres / 1000, metres % 1000);
}

void readStats(const OrvApiBase::BaseResponse& reply, PortalData2::PortalStats& stats) {
  for (auto& stat : reply.getResponseNotNull<std::vector<PortalData2::PortalStat2>>("portal_stats")) {
    // Copied first, because the stat is moved into the map under this id.
    const std::int64_t id = stat.portal_id;
    if (stats.contains(id)) throw engine::JsonError("portal_stats: one portal twice");
    stats.insert_or_assign(id, std::move(stat));
  }
}

}  // namespace

GetPortalList2::GetPortalList2(ApiCallback done, double latitude, double longitude, int count, int range,
                               bool via_share)
    : ApiCall(OrvApiInfo::getPortalList2, SuccessBy::codeAndReading, std::move(done)) {
  addURIParameter(areaPart(latitude, longitude, range));
  SetRequestParameter(Json().set("count", count).set("via_share", via_share));
}

// Replaces the reading by field names, as portal_stats arrives as a list but is kept as a map.
void GetPortalList2::read(const BaseResponse& reply) {
  response.portal_infos = reply.getResponseNotNull<decltype(response.portal_infos)>("portal_infos");
  readStats(reply, response.portal_stats);
  response.nearest_portal = reply.getResponseNotNull<decltype(response.nearest_portal)>("nearest_portal");
}

GetPortalStats2::GetPortalStats2(ApiCallback done, double latitude, double longitude, int count, int range)
    : ApiCall(OrvApiInfo::getPortalStats2, SuccessBy::codeAndReading, std::move(done)) {
  addURIParameter(areaPart(latitude, longitude, range));
  addURIParameter("stats");
  SetRequestParameter(Json().set("count", count));
}

void GetPortalStats2::read(const BaseResponse& reply) { readStats(reply, response.portal_stats); }

}  // namespace Orvane::Net::Api
