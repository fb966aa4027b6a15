#pragma once
#include <array>
#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "game/base/Engine.h"
#include "game/social/accounts/TwitterAPI.h"

// The Twitter account that this device has signed in to. It is kept in the preferences, its two tokens among
// their secrets.
struct TwitterManager {
  static constexpr const char* TWITTER_AUTHED_KEY = "TWITTER_AUTHED_KEY";  // 1 once the server knows the link
  static constexpr const char* TWITTER_USER_ID_KEY = "TWITTER_USER_ID_KEY";
  static constexpr const char* TWITTER_SCREEN_NAME_KEY = "TWITTER_SCREEN_NAME_KEY";
  static constexpr const char* TWITTER_ACCESS_TOKEN_KEY = "TWITTER_ACCESS_TOKEN_KEY";
  static constexpr const char* TWITTER_ACCESS_SECRET_KEY = "TWITTER_ACCESS_SECRET_KEY";
  // What a sign-in leaves.
  static constexpr std::array signIn = {TWITTER_ACCESS_TOKEN_KEY, TWITTER_ACCESS_SECRET_KEY,
                                        TWITTER_USER_ID_KEY, TWITTER_SCREEN_NAME_KEY};

  static bool isOffered();      // the settings name the service
  static Step<bool> Connect();  // lets the player sign in; whether he has
  static std::string UserID();  // empty when he has not
  static Twitter::AccessTokenResponse AccessTokenInfo();
  static void Logout();

  // Whom he follows, and who follows him. The game does not use them at present.
  static void FriedsidsRequest(const Twitter::API::ResultCallback& callback);
  static void FollowersidsRequest(const Twitter::API::ResultCallback& callback);

  // Anybody's picture. Twitter shows them only to who has signed in; null then, and on every failure.
  static void ProfileImageRequest(const std::string& twitterID,
                                  std::function<void(std::shared_ptr<Texture>)> answer);
};
