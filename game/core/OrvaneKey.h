#pragma once
#include <filesystem>
#include <string>

namespace Orvane {

// Keys and names that the game uses with outside services. They are read from a file beside the installed
// game, one "TWITTER_CONSUMER_KEY=…" per line, and never stand in the sources. A missing key is an empty
// string, and turns its feature off.
struct OrvaneKey {
  static void load(const std::filesystem::path& file);

  // From the master tables. When there is none, returns an empty string and opens a dialog that leads to the
  // title.
  static std::string getGoogleStreetViewKey();
  static void errorDialogToJumpTitle();
  static std::string getAppID();
  // Starts the plugin that tracks where installations come from, when the device has one.
  static void startInstallTracking();
  static std::string SUPPORT_MAIL();  // where players write to; has a default
  static std::string TWITTER_CONSUMER_KEY();
  static std::string TWITTER_CONSUMER_SECRET();
  static std::string TWITTER_API_URL();  // without a trailing slash
  static std::string FACEBOOK_APP_ID();
  static std::string FACEBOOK_LOGIN_URL();
  static std::string FACEBOOK_GRAPH_URL();  // with a trailing slash
  static std::string FACEBOOK_APP_TOKEN();  // the game's own, not a player's
  static std::string OFFERWALL_APPKEY();
  static std::string OFFERWALL_SECRETKEY();
  static std::string OFFERWALL_OFFERID();
  static std::string getOfferWallCommitKey(int) { return {}; }  // no achievement has one
};

}  // namespace Orvane
