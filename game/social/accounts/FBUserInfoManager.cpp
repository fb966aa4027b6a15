/*
 * Signs the player in to Facebook and keeps his account, friends and token in static members.
 * CallFBLogin gets a token from the web page if needed, reads the account and then the friends,
 * and succeeds only if all of these steps do. Whether the account is linked is stored separately
 * in the preferences, and that flag is cleared only after the server has accepted the end of the
 * link.
 */
#include "game/social/accounts/FBUserInfoManager.h"

#include "engine/platform/Preferences.h"
#include "game/base/Util.h"
#include "game/core/OrvaneKey.h"
#include "game/net/api/SetRelationID.h"
#include "game/social/accounts/Exchange.h"
#include "game/social/accounts/FBTitleLogin.h"
#include "game/social/accounts/TwitterAPI.h"
#include "game/social/accounts/TwitterOAuthWebView.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

// Signs in and returns the access token. Empty when there is none, or when a permission is missing.
Step<std::string> logIn() {
  // The page must return this random value unchanged under the name "state". Otherwise Show drops
  // the whole answer, so a reply that belongs to another request yields no token.
  const std::string state = Twitter::API::GenerateNonce() + Twitter::API::GenerateNonce(), proof = "state";
  const std::string page =
      OrvaneKey::FACEBOOK_LOGIN_URL() + "?client_id=" + Util::EscapeURI(OrvaneKey::FACEBOOK_APP_ID()) +
      "&redirect_uri=" + Util::EscapeURI("gorlen://facebook") +
      "&response_type=token%2Cgranted_scopes&scope=public_profile%2Cuser_friends&state=" + state;
  TwitterOAuthWebView::Arguments answer = co_await TwitterOAuthWebView::Show(page, proof, state);
  // Commas at both ends let each permission be searched as a whole word: "user_friends" becomes
  // ",user_friends," and a longer name that merely contains it doesn't match.
  const std::string granted = "," + answer["granted_scopes"] + ",";
  std::string token = answer["access_token"];
  // The token will be part of a header, so it must not contain line breaks.
  const bool usable = token.find_first_of("\r\n") == std::string::npos;
  if (!usable || granted.find(",public_profile,") == std::string::npos ||
      granted.find(",user_friends,") == std::string::npos)
    token.clear();
  co_return token;
}

// UserData is assigned only after parsing and conversion, so malformed JSON leaves the previous
// account in place. An account without an id counts as a failure.
bool readUser(const std::string& me) {
  try {
    FBUserInfoManager::UserData = fromJson<FBUserData>(Json::parse(me));
    return !FBUserInfoManager::UserData.id.empty();
  } catch (const JsonError&) {
    return false;
  }
}

bool readFriends(const std::string& page) {
  try {
    // Parsing comes before clearing, so a page that isn't JSON leaves the earlier friends
    // untouched.
    const Json friends = Json::parse(page);
    FBUserInfoManager::FriendsData.clear();
    for (const Json& one : friends["data"].list())
      FBUserInfoManager::AddFriendsData(one["id"].text(), one["name"].text());
    return true;
  } catch (const JsonError&) {
    return false;
  }
}

// Tells the server that the link is over by sending an empty id and no friends. If that fails, the
// local flag stays set, so a later sign-in that finds the permission removed tries again.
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

void FBUserInfoManager::AddFriendsData(const std::string& in_key, const std::string& in_name) {
  FriendsData[in_key] = in_name;
}

Step<bool> FBUserInfoManager::FBInit() {
  if (!FBTitleLogin::isOffered()) co_return false;
  co_return co_await CallFBLogin();
}

// When the service rejects the token, the player is asked to sign in once more, but not again.
Step<bool> FBUserInfoManager::CallFBLogin() {
  for (int attempt = 0; attempt < 2; ++attempt) {
    // The first round reuses a token from an earlier sign-in. The second always asks for a new
    // one, because the stored token has just been rejected although it isn't empty.
    if (token_.empty() || attempt > 0) {
      const std::string token = co_await logIn();
      token_ = token;
    }
    const HttpReply me = co_await CallFBAPI("me?fields=id,name");
    // This text must be looked for before the status is judged: a removed permission handled as an
    // ordinary 400 would show the sign-in page again instead of ending the link.
    if (me.body.find("has not authorized application") != std::string::npos) {
      token_.clear();
      co_await endRelation();
      break;
    }
    if (me.status == 400) continue;
    // Other failures say nothing against the token, so they end the attempt without a new sign-in.
    // This includes the empty reply that CallFBAPI gives when the player has closed the page.
    if (me.status != 200 || !readUser(me.body)) break;
    co_return co_await UpdateFriendData();
  }
  co_return false;
}

// The query is appended directly to the base address, so it must already be escaped.
Step<HttpReply> FBUserInfoManager::CallFBAPI(const char* query) {
  if (token_.empty()) co_return HttpReply();
  HttpRequest request;
  request.url = OrvaneKey::FACEBOOK_GRAPH_URL() + query;
  request.headers.emplace_back("Authorization", "Bearer " + token_);
  request.timeout = 10000;
  const Exchange call(std::move(request));
  co_await Exchange::wait(call);
  co_return call.reply();
}

Step<bool> FBUserInfoManager::UpdateFriendData() {
  const HttpReply friends = co_await CallFBAPI("me/friends");
  co_return friends.status == 200 && readFriends(friends.body);
}

bool FBUserInfoManager::GetRelationFlag() { return Preferences::current().number(PrefsKey_Relation) == 1; }

void FBUserInfoManager::RelationRelease() {
  // Without a link nothing changes, and even the token in memory stays.
  if (!GetRelationFlag()) return;
  token_.clear();
  Preferences::current().set(PrefsKey_Relation, 0);
  // Written out at once, so that the ended link doesn't return if the game is closed right after.
  Preferences::current().flush();
}
