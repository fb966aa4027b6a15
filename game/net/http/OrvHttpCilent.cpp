/*
 * Builds the HTTP request for one attempt from the component, and turns the HTTP reply into either
 * an unpacked, read response with statusCode 0 or a client error code. The flag retryok set here
 * tells OrvHttpManager whether another attempt makes sense. Building a request leaves the
 * component unchanged, so it can be done again for each attempt.
 */
#include "game/net/http/OrvHttpCilent.h"

#include <spdlog/spdlog.h>

#include "engine/platform/Clock.h"
#include "engine/platform/Unpack.h"
#include "game/base/SystemInfo.h"
#include "game/base/Util.h"
#include "game/net/api/OrvApiConst.h"

namespace Orvane::Net {
namespace {

using ErrorCode = Api::OrvApiConst::ErrorCode;

// The list of servers has its own address, because api_url_base may still be empty until that list
// has arrived. ApiInfo entries are compared by address, so a copy would not match.
const std::string& baseUrlOf(const Api::ApiInfo& api) {
  if (&api == &Api::OrvApiInfo::getServers) return OrvHttpSettings::server_url_base;
  return api.critical ? OrvHttpSettings::critical_url_base : OrvHttpSettings::api_url_base;
}

void fail(OrvHttpComponent& component, ErrorCode code, bool retryok) {
  component.statusCode = static_cast<int>(code);
  component.retryok = retryok;
}

}  // namespace

engine::HttpRequest OrvHttpCilent::request(const OrvHttpComponent& component) {
  const Api::ApiInfo& api = component.api;
  engine::HttpRequest request;
  request.method = OrvHttpConsts::GetMethodByString(api.method);
  request.timeout = component.timeout;
  request.isLarge = api.large;
  request.url = baseUrlOf(api) + api.path;
  for (const std::string& part : component.requestURIParam) request.url += "/" + part;
  request.url += "?seq=" + std::to_string(component.seq());

  request.headers = {{"Accept", "application/json"},
                     {"User-Agent", OrvHttpSettings::userAgent()},
                     {"Accept-Encoding", "deflate, gzip"},
                     {"X-Orvane-MasterChecked", std::to_string(SystemInfo::MasterVersion())},
                     {"X-Orvane-PlayTime", std::to_string(component.playTime)}};
  request.headers.insert(request.headers.end(), component.requestHeader.begin(),
                         component.requestHeader.end());
  // GET and DELETE carry the JSON in the query, escaped so that characters such as & do not end
  // the parameter; POST and PUT carry it as the body.
  if (api.method == OrvHttpConsts::GET || api.method == OrvHttpConsts::DELETE) {
    request.url += "&apiparam=" + Util::EscapeURI(component.requestParam);
  } else {
    request.headers.emplace_back("Content-Type", "application/json; charset=utf-8");
    request.body = component.requestParam;
  }
  return request;
}

void OrvHttpCilent::receive(OrvHttpComponent& component, engine::HttpReply reply) {
  component.endDT = engine::Clock::now();
  if (reply.failure == engine::HttpReply::Failure::connection)
    return fail(component, ErrorCode::HTTP_ERROR_CONNECTION, true);
  if (reply.failure == engine::HttpReply::Failure::refused)
    return fail(component, ErrorCode::HTTP_ERROR_SERVER, false);
  // The checks for 408 and 404 must come before the general one for 400 and above, which would
  // make a timeout a final failure.
  if (reply.status == 408) return fail(component, ErrorCode::HTTP_ERROR_TIMEOUT, true);
  if (reply.status == 404) return fail(component, ErrorCode::HTTP_ERROR_NOTFOUND, false);
  if (reply.status >= 400) return fail(component, ErrorCode::HTTP_ERROR_SERVER, false);
  // What is left is below 400 but not 200, for example 204, and may be tried again.
  if (reply.status != 200) return fail(component, ErrorCode::HTTP_ERROR_CONNECTION, true);
  try {
    if (reply.hasHeader("Content-Encoding", "gzip"))
      component.response = engine::unpack(reply.body, engine::Packing::gzip);
    else if (reply.hasHeader("Content-Encoding", "deflate"))
      component.response = engine::unpack(reply.body, engine::Packing::deflate);
    else
      component.response = std::move(reply.body);
    component.responseHeader = std::move(reply.headers);
    // Cleared before onRead, because an earlier attempt may have left its error code. If onRead
    // throws, the catch below sets an error again.
    component.statusCode = 0;
    component.onRead();
  } catch (const std::exception& error) {
    spdlog::warn("reply to {}: {}", component.api.path, error.what());
    fail(component, ErrorCode::HTTP_ERROR_UNKOWN, false);
  }
}

}  // namespace Orvane::Net
