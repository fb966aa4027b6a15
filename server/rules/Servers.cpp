#include "server/rules/Records.h"
#include "server/rules/Rules.h"

Json listServers(Call& call) {
  return {{"api_url_base", call.origin + "/api/"},
          {"critical_url_base", call.origin + "/critical/"},
          {"asset_url_base", call.origin + "/assets/"},
          {"web_url_base", call.origin + "/web/"},
          {"map_url_base", call.origin + "/map/"}};
}

// The title is mainly interested in the notices that come with every reply.
Json checkServer(Call& call) { return {{"asset_bundle_version", call.world.assetVersion}}; }

Json checkTracking(Call&) { return {{"redirect", false}, {"redirect_url", ""}}; }
