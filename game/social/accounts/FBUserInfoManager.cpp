#include "game/social/accounts/FBUserInfoManager.h"

#include "engine/platform/Preferences.h"
#include "game/base/Util.h"
#include "game/core/OrvaneKey.h"
#include "game/net/api/SetRelationID.h"
#include "game/social/accounts/Exchange.h"
#include "game/social/accounts/TwitterAPI.h"
#include "game/social/accounts/TwitterOAuthWebView.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

HttpRequest graph(const std::string& query, const std::string& token) {
  return {.url = OrvaneKey::FACEBOOK_GRAPH_URL() + query,
          .headers = {{"Authorization", "Bearer " + token}},
          .timeout = 10000};
}

// Signs in and returns the access token. Empty when there is none, or when a permission is missing.
Step<std::string> logIn() {
  const std::string state = Twitter::API::GenerateNonce() + Twitter::API::GenerateNonce(), proof = "state";
  const std::string page =
      OrvaneKey::FACEBOOK_LOGIN_URL() + "?client_id=" + Util::EscapeURI(OrvaneKey::FACEBOOK_APP_ID()) +
      "&redirect_uri=" + Util::EscapeURI("gorlen://facebook") +
      "&response_type=token%2Cgranted_scopes&scope=public_profile%2Cuser_friends&state=" + state;
  TwitterOAuthWebView::Arguments answer = co_await TwitterOAuthWebView::Show(page, proof, state);
  const std::string granted = "," + answer["granted_scopes"] + ",";
  std::string token = answer["access_token"];
  // The token will be part of a header, so it must not contain line breaks.
  const bool usable = token.find_first_of("\r\n") == std::string::npos;
  if (!usable || granted.find(",public_profile,") == std::string::npos ||
      granted.find(",user_friends,") == std::string::npos)
    token.clear();
  co_return token;
}

bool read(const std::string& me, const std::string& friends) {
  try {
    FBUserInfoManager::UserData = fromJson<FBUserData>(Json::parse(me));
    FBUserInfoManager::FriendsData.clear();
    const Json page = Json::parse(friends);
    for (const Json& one : page["data"].list())
      FBUserInfoManager::FriendsData[one["id"].text()] = one["name"].text();
    return !FBUserInfoManager::UserData.id.empty();
  } catch (const JsonError&) {
    return false;
  }
}

Step<> endRelation() {
  if (!FBUserInfoManager::GetRelationFlag()) co_return;
  const std::string nobody;
  const std::vector<std::string> noFriends;
  const auto call =
      send<SetRelationID>(nullptr, OrvApiConst::IDRelationType_Facebook, nobody, noFriends, true);
  co_await *call;
  if (call->GetResponse().success) FBUserInfoManager::RelationRelease();
}

}  // namespace

std::vector<std::string> FBUserInfoManager::GetFriendsIds() {
  std::vector<std::string> ids;
  for (const auto& [id, name] : FriendsData) ids.push_back(id);
  return ids;
}

// When the service rejects the token, the player is asked to sign in once more, but not again.
Step<bool> FBUserInfoManager::CallFBLogin() {
  for (int attempt = 0; attempt < 2; ++attempt) {
    const std::string token = co_await logIn();
    if (token.empty()) break;
    const Exchange me(graph("me?fields=id,name", token));
    co_await Exchange::wait(me);
    if (me.reply().body.find("has not authorized application") != std::string::npos) {
      co_await endRelation();
      break;
    }
    if (me.reply().status == 400) continue;
    if (!me.succeeded()) break;
    const Exchange friends(graph("me/friends", token));
    co_await Exchange::wait(friends);
    co_return read(me.reply().body, friends.reply().body);
  }
  co_return false;
}

bool FBUserInfoManager::GetRelationFlag() { return Preferences::current().number(PrefsKey_Relation) == 1; }

void FBUserInfoManager::RelationRelease() {
  if (!GetRelationFlag()) return;
  Preferences::current().set(PrefsKey_Relation, 0);
  Preferences::current().flush();
}
