#pragma once
#include <string>

namespace Orvane::Net {

// Reports a new installation to the server, once. The server may answer with a page, which then opens in the
// browser. What was interrupted is taken up at the next start.
class OrvTrackingManager {
 public:
  // The mark: TRACKING_PP_ID while a report is under way, then the identifier that was reported.
  static constexpr const char* TRACKED_PP_FLAG = "__API_CheckTracking_Tracked";
  static constexpr const char* TRACKING_PP_ID = "Tracking";
  // A page that came too late, for the next start.
  static constexpr const char* TRACKING_PP_URL = "__API_CheckTracking_PoolingURL";

  static inline bool do_tracking = true;  // the logo waits for it
  static void track();
  static void stopTracking() { do_tracking = false; }
  static bool isTerminated();  // begun and never finished
  static bool isTracked() { return !isTerminated(); }
  static void deleteTrackingPP();  // removes the mark; the game does not use it at present

 private:
  // Ends a report. An empty address opens nothing.
  static void openUrlIfRedirect(const std::string& trid, std::string redirect_url);
};

}  // namespace Orvane::Net
