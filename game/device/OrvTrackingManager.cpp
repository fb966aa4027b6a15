/*
 * Keeps the progress of a report in the preferences, so that a restart can pick it up. track()
 * marks the report as started and sends it, and openUrlIfRedirect() ends it by writing the
 * identifier over the mark. If do_tracking has turned false before the reply comes, the mark stays
 * and the page is stored, and the next track() opens that page without asking the server again.
 */
#include "game/device/OrvTrackingManager.h"

#include "engine/platform/Browser.h"
#include "engine/platform/Preferences.h"
#include "game/core/AppManager.h"
#include "game/data/player/UserInfo.h"
#include "game/net/api/CheckTracking.h"

namespace Orvane::Net {

bool OrvTrackingManager::isTerminated() {
  return Preferences::current().text(TRACKED_PP_FLAG) == TRACKING_PP_ID;
}

void OrvTrackingManager::track() {
  do_tracking = UserInfo::GetUUID().empty() || isTerminated();
  if (!do_tracking) return;
  Preferences& preferences = Preferences::current();
  const std::string trid = AppManager::getInstance().getTRID();
  preferences.set(TRACKED_PP_FLAG, TRACKING_PP_ID);
  if (const std::string late = preferences.text(TRACKING_PP_URL); !late.empty()) {
    preferences.erase(TRACKING_PP_URL);
    return openUrlIfRedirect(trid, late);
  }
  // The mark has to be stored before the request goes out, so that an app that ends without a
  // reply finds it at the next start.
  preferences.flush();
  const auto answered = [trid](const Api::CheckTracking::Response& reply) {
    const std::string page = reply.redirect ? reply.redirect_url : "";
    if (do_tracking) return openUrlIfRedirect(trid, page);
    if (!page.empty()) Preferences::current().set(TRACKING_PP_URL, page);
  };
  const auto call = std::make_shared<Api::CheckTracking>(answered, trid);
  call->SetFatalErrorProcess(false);
  call->Request();
}

void OrvTrackingManager::openUrlIfRedirect(const std::string& trid, std::string redirect_url) {
  do_tracking = false;
  Preferences::current().set(TRACKED_PP_FLAG, trid);
  Preferences::current().flush();
  constexpr std::string_view place = "%TRID%";
  // Moving on by the identifier's length skips the inserted text, so an identifier that itself
  // contains %TRID% is not expanded again.
  for (std::size_t at = 0; (at = redirect_url.find(place, at)) != std::string::npos; at += trid.size())
    redirect_url.replace(at, place.size(), trid);
  if (!redirect_url.empty()) Browser::instance().open(redirect_url);
}

void OrvTrackingManager::deleteTrackingPP() { Preferences::current().erase(TRACKED_PP_FLAG); }

}  // namespace Orvane::Net
