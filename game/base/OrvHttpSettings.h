#pragma once
#include <cstdint>
#include <string>

namespace Orvane::Net {

// How the game talks to its servers, and where they are.
struct OrvHttpSettings {
  static inline int networkConnectionLimits = 4;  // calls at once
  static inline int networkTimeout = 3000;        // milliseconds for a whole call
  static inline int networkRetryWait = 3000;      // milliseconds before another try
  static inline int criticalAPIRetryMax = 2;
  static inline int networkRetryMax = 100000;
  static inline std::int64_t sessionValidTerm = 1800;  // seconds

  // The address of the server list, ending in "/". The settings name only the host,
  // `setServer` adds the rest.
  static inline std::string server_url_base;
  static void setServer(const std::string& address);

  // Addresses from the server list, each ending in "/". Empty until the list has arrived.
  static inline std::string api_url_base;
  static inline std::string critical_url_base;
  static inline std::string asset_url_base;
  static inline std::string web_url_base;
  static inline std::string map_url_base;

  static const std::string& userAgent();
  static void updateUserAgent();  // after the asset bundle version has changed

  static std::string web_announce_url() { return web_url_base + "announce/Android/"; }
  static std::string web_help_url() { return web_url_base + "help/"; }
  static std::string web_terms_url() { return web_url_base + "terms/"; }
  static std::string web_privacy_url() { return web_url_base + "privacy/"; }
  static std::string web_license_url() { return web_url_base + "license/"; }
  static std::string web_SCTlaw_url() { return web_url_base + "sct_law/"; }
  static std::string web_FSMlaw_url() { return web_url_base + "fsm_law/"; }
  static std::string web_menu_url() { return web_url_base + "menu/"; }
  static std::string web_ImageSource_url() { return web_url_base + "_/img_src/"; }
};

}  // namespace Orvane::Net
