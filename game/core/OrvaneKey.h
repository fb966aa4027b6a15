#pragma once
#include <filesystem>
#include <string>

namespace Orvane {

// The keys and names that the game gives to outside services. They stand in a file of their own beside the
// installed game, never in the sources: a line each, "TWITTER_CONSUMER_KEY=…". What is missing there is
// empty, and its feature is off.
struct OrvaneKey {
  static void load(const std::filesystem::path& file);

  // Comes with the master tables. Without one it is empty, and a dialog leads back to the title.
  static std::string getGoogleStreetViewKey();
  static void errorDialogToJumpTitle();
  static std::string getAppID();
  // The service that counts where installations come from, when the device has one.
  static void startInstallTracking();
  static std::string SUPPORT_MAIL();  // where players write to; the game's own address when none is named
  static std::string TWITTER_CONSUMER_KEY();
  static std::string TWITTER_CONSUMER_SECRET();
  static std::string TWITTER_API_URL();  // without a slash at its end
  static std::string FACEBOOK_APP_ID();
  static std::string FACEBOOK_LOGIN_URL();
  static std::string FACEBOOK_GRAPH_URL();  // with one
  static std::string FACEBOOK_APP_TOKEN();  // of the game itself
  static std::string OFFERWALL_APPKEY();
  static std::string OFFERWALL_SECRETKEY();
  static std::string OFFERWALL_OFFERID();
  static std::string getOfferWallCommitKey(int) { return {}; }  // no achievement has one
};

}  // namespace Orvane
