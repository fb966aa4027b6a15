#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "game/base/Engine.h"
#include "game/social/accounts/FBUserInfoManager.h"

// What the game does with Facebook.
struct FBTitleLogin {
  static bool isOffered();  // the settings name the service

  // Anybody's picture; null on every failure.
  static void loadPicture(const std::string& facebookID,
                          std::function<void(std::shared_ptr<Texture>)> answer);

  // The game does not use these two at present. The first signs a linked player in again, which reads his
  // friends anew, or ends a link that he has ended on Facebook. The second asks for somebody in the name of the
  // game and ignores the answer; without a token of the game's own in the settings it asks nothing.
  static Step<bool> CheckFacebookLogin();
  static void FBAPI_UseAppAccessToken(const FBUserData& data);
};
