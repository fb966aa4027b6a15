#pragma once
#include <string>

namespace Orvane::Net {

// Reports a new installation to the server, once. The server may answer with the address of a page, which
// then opens in the browser. An interrupted report is resumed at the next start.
class OrvTrackingManager {
 public:
  // The preference that stores the progress: TRACKING_PP_ID during a report, then the reported identifier.
  static constexpr const char* TRACKED_PP_FLAG = "__API_CheckTracking_Tracked";
  static constexpr const char* TRACKING_PP_ID = "Tracking";
  // The address of a page that arrived too late; it opens at the next start.
  static constexpr const char* TRACKING_PP_URL = "__API_CheckTracking_PoolingURL";

  static inline bool do_tracking = true;  // the logo scene waits while this is true
  static void track();
  static void stopTracking() { do_tracking = false; }
  static bool isTerminated();  // a report was started but never finished
  static bool isTracked() { return !isTerminated(); }
  static void deleteTrackingPP();  // erases the progress

 private:
  // Ends a report. An empty address opens nothing.
  static void openUrlIfRedirect(const std::string& trid, std::string redirect_url);
};

}  // namespace Orvane::Net
