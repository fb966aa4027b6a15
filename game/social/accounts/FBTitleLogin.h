#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "game/base/Engine.h"
#include "game/social/accounts/FBUserInfoManager.h"

// The game's functions for Facebook.
struct FBTitleLogin {
  static bool isOffered();  // the settings name the service

  // Loads the profile picture of any account. Null on failure.
  static void loadPicture(const std::string& facebookID,
                          std::function<void(std::shared_ptr<Texture>)> answer);

  // Signs a linked player in again: that loads his friends, or ends the link if he has ended it on Facebook.
  static Step<bool> CheckFacebookLogin();
  // Requests an account's data with the game's own token and ignores the answer; without such a token in the
  // settings it does nothing.
  static void FBAPI_UseAppAccessToken(const FBUserData& data);
};
