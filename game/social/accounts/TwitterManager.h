#pragma once
#include <array>
#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "game/base/Engine.h"
#include "game/social/accounts/TwitterAPI.h"

// The Twitter account that this device has signed in to. It is stored in the preferences, with the two tokens
// among the secrets.
struct TwitterManager {
  static constexpr const char* TWITTER_AUTHED_KEY = "TWITTER_AUTHED_KEY";  // 1 once the server knows the link
  static constexpr const char* TWITTER_USER_ID_KEY = "TWITTER_USER_ID_KEY";
  static constexpr const char* TWITTER_SCREEN_NAME_KEY = "TWITTER_SCREEN_NAME_KEY";
  static constexpr const char* TWITTER_ACCESS_TOKEN_KEY = "TWITTER_ACCESS_TOKEN_KEY";
  static constexpr const char* TWITTER_ACCESS_SECRET_KEY = "TWITTER_ACCESS_SECRET_KEY";
  // The preferences that a sign-in stores.
  static constexpr std::array signIn = {TWITTER_ACCESS_TOKEN_KEY, TWITTER_ACCESS_SECRET_KEY,
                                        TWITTER_USER_ID_KEY, TWITTER_SCREEN_NAME_KEY};

  static bool isOffered();      // the settings name the service
  static Step<bool> Connect();  // lets the player sign in; true when he has
  static std::string UserID();  // empty without a sign-in
  static Twitter::AccessTokenResponse AccessTokenInfo();
  static void Logout();

  // The accounts that the player follows, and those that follow him.
  static void FriedsidsRequest(const Twitter::API::ResultCallback& callback);
  static void FollowersidsRequest(const Twitter::API::ResultCallback& callback);

  // Loads the profile picture of any account. Null on failure, and when the player has not signed in, which
  // Twitter requires.
  static void ProfileImageRequest(const std::string& twitterID,
                                  std::function<void(std::shared_ptr<Texture>)> answer);
};
