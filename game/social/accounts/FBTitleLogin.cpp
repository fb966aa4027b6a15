/*
 * Guards the game's use of Facebook: nothing is loaded unless the settings are complete, and only
 * linked players are signed in again. Sign-in itself is left to FBUserInfoManager, and pictures go
 * through Exchange.
 */
#include "game/social/accounts/FBTitleLogin.h"

#include "game/base/Util.h"
#include "game/core/OrvaneKey.h"
#include "game/device/WebRequest.h"
#include "game/social/accounts/Exchange.h"

using namespace Orvane;

bool FBTitleLogin::isOffered() {
  return !OrvaneKey::FACEBOOK_APP_ID().empty() && !OrvaneKey::FACEBOOK_LOGIN_URL().empty() &&
         !OrvaneKey::FACEBOOK_GRAPH_URL().empty();
}

void FBTitleLogin::loadPicture(const std::string& facebookID,
                               std::function<void(std::shared_ptr<Texture>)> answer) {
  // An id that consists only of dots would change the path.
  if (!isOffered() || facebookID.find_first_not_of('.') == std::string::npos) return answer(nullptr);
  Exchange::loadPicture(
      OrvaneKey::FACEBOOK_GRAPH_URL() + Util::EscapeURI(facebookID) + "/picture?width=76&height=76",
      std::move(answer));
}

Step<bool> FBTitleLogin::CheckFacebookLogin() {
  // A player without a link gets false at once and never sees a sign-in page here.
  if (!FBUserInfoManager::GetRelationFlag()) co_return false;
  const bool signedIn = co_await FBUserInfoManager::FBInit();
  co_return signedIn;
}

// The token goes into the address as a parameter, unlike the player's own token, which CallFBAPI
// sends in a header.
void FBTitleLogin::FBAPI_UseAppAccessToken(const FBUserData& data) {
  const std::string token = OrvaneKey::FACEBOOK_APP_TOKEN();
  if (token.empty()) return;
  WebRequest::send({.url = OrvaneKey::FACEBOOK_GRAPH_URL() + Util::EscapeURI(data.id) +
                           "?access_token=" + Util::EscapeURI(token)},
                   [](const HttpReply&) {});
}
