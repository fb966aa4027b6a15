#include "game/social/accounts/FBTitleLogin.h"

#include "engine/platform/Preferences.h"
#include "game/base/Util.h"
#include "game/core/OrvaneKey.h"
#include "game/social/accounts/Exchange.h"
#include "game/social/accounts/OAuthWebView.h"
#include "game/social/accounts/TwitterAPI.h"

using namespace Orvane;

namespace {

HttpRequest graph(const std::string& query, const std::string& token) {
  return {.url = OrvaneKey::FACEBOOK_GRAPH_URL() + query,
          .headers = {{"Authorization", "Bearer " + token}},
          .timeout = 10000};
}

// The access token; empty without one, or without both permissions.
Step<std::string> logIn() {
  const std::string state = Twitter::API::GenerateNonce() + Twitter::API::GenerateNonce(), proof = "state";
  const std::string page =
      OrvaneKey::FACEBOOK_LOGIN_URL() + "?client_id=" + Util::EscapeURI(OrvaneKey::FACEBOOK_APP_ID()) +
      "&redirect_uri=" + Util::EscapeURI("gorlen://facebook") +
      "&response_type=token%2Cgranted_scopes&scope=public_profile%2Cuser_friends&state=" + state;
  OAuthWebView::Arguments answer = co_await OAuthWebView::Show(page, proof, state);
  const std::string granted = "," + answer["granted_scopes"] + ",";
  std::string token = answer["access_token"];
  // It goes into a header.
  const bool usable = token.find_first_of("\r\n") == std::string::npos;
  if (!usable || granted.find(",public_profile,") == std::string::npos ||
      granted.find(",user_friends,") == std::string::npos)
    token.clear();
  co_return token;
}

std::shared_ptr<FBUserData> read(const std::string& me, const std::string& friends) {
  try {
    auto user = std::make_shared<FBUserData>();
    user->id = Json::parse(me)["id"].text();
    const Json page = Json::parse(friends);
    for (const Json& one : page["data"].list()) user->friendIds.push_back(one["id"].text());
    return user;
  } catch (const JsonError&) {
    return nullptr;
  }
}

}  // namespace

bool FBTitleLogin::isOffered() {
  return !OrvaneKey::FACEBOOK_APP_ID().empty() && !OrvaneKey::FACEBOOK_LOGIN_URL().empty() &&
         !OrvaneKey::FACEBOOK_GRAPH_URL().empty();
}

// A token that the service calls stale gets one more sign-in, not more.
Step<std::shared_ptr<FBUserData>> FBTitleLogin::CallFBLogin() {
  for (int attempt = 0; attempt < 2; ++attempt) {
    const std::string token = co_await logIn();
    if (token.empty()) break;
    const Exchange me(graph("me?fields=id,name", token));
    co_await Exchange::wait(me);
    if (me.reply().status == 400 &&
        me.reply().body.find("has not authorized application") == std::string::npos)
      continue;
    if (!me.succeeded()) break;
    const Exchange friends(graph("me/friends", token));
    co_await Exchange::wait(friends);
    co_return read(me.reply().body, friends.reply().body);
  }
  co_return nullptr;
}

void FBTitleLogin::RelationRelease() {
  Preferences& preferences = Preferences::current();
  if (preferences.number(PrefsKey_Relation) != 1) return;
  preferences.set(PrefsKey_Relation, 0);
  preferences.flush();
}

void FBTitleLogin::loadPicture(const std::string& facebookID,
                               std::function<void(std::shared_ptr<Texture>)> answer) {
  // Dots alone would be no part of the path but a way up.
  if (!isOffered() || facebookID.find_first_not_of('.') == std::string::npos) return answer(nullptr);
  Exchange::loadPicture(
      OrvaneKey::FACEBOOK_GRAPH_URL() + Util::EscapeURI(facebookID) + "/picture?width=76&height=76",
      std::move(answer));
}
