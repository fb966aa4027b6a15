#include "game/social/accounts/TwitterManager.h"

#include "engine/platform/Preferences.h"
#include "game/core/OrvaneKey.h"
#include "game/social/accounts/Exchange.h"
#include "game/social/accounts/TwitterOAuthWebView.h"
#include "game/ui/dialogs/Awaited.h"

using Orvane::OrvaneKey;
using Twitter::API;

bool TwitterManager::isOffered() {
  return !OrvaneKey::TWITTER_API_URL().empty() && !OrvaneKey::TWITTER_CONSUMER_KEY().empty() &&
         !OrvaneKey::TWITTER_CONSUMER_SECRET().empty();
}

Step<bool> TwitterManager::Connect() {
  const Exchange asked(API::GetRequestToken());
  co_await Exchange::wait(asked);
  if (!asked.succeeded()) co_await failureShown(nullptr);
  const std::string requestToken = API::valueOf(asked.reply().body, "oauth_token");
  if (!asked.succeeded() || requestToken.empty()) co_return false;

  const std::string page = API::AuthorizationURL(requestToken), proof = "oauth_token";
  const TwitterOAuthWebView::Arguments answer = co_await TwitterOAuthWebView::Show(page, proof, requestToken);
  if (!answer.contains("oauth_verifier")) co_return false;

  const Exchange granted(API::GetAccessToken(requestToken, answer.at("oauth_verifier")));
  co_await Exchange::wait(granted);
  if (!granted.succeeded()) co_return false;
  static constexpr std::pair<const char*, const char*> kept[] = {
      {TWITTER_ACCESS_TOKEN_KEY, "oauth_token"},
      {TWITTER_ACCESS_SECRET_KEY, "oauth_token_secret"},
      {TWITTER_USER_ID_KEY, "user_id"},
      {TWITTER_SCREEN_NAME_KEY, "screen_name"}};
  for (const auto& [key, name] : kept)
    if (API::valueOf(granted.reply().body, name).empty()) co_return false;
  bool stored = true;
  for (const auto& [key, name] : kept)
    stored &= Preferences::current().set(key, API::valueOf(granted.reply().body, name));
  co_return stored;
}

Twitter::AccessTokenResponse TwitterManager::AccessTokenInfo() {
  const Preferences& kept = Preferences::current();
  return {kept.text(TWITTER_ACCESS_TOKEN_KEY), kept.text(TWITTER_ACCESS_SECRET_KEY),
          kept.text(TWITTER_USER_ID_KEY), kept.text(TWITTER_SCREEN_NAME_KEY)};
}

void TwitterManager::FriedsidsRequest(const API::ResultCallback& callback) {
  API::GetFriendList(AccessTokenInfo(), callback, API::FriendsURL);
}
void TwitterManager::FollowersidsRequest(const API::ResultCallback& callback) {
  API::GetFriendList(AccessTokenInfo(), callback, API::FollowersURL);
}

std::string TwitterManager::UserID() { return Preferences::current().text(TWITTER_USER_ID_KEY); }

void TwitterManager::Logout() {
  Preferences::current().erase(TWITTER_AUTHED_KEY);
  for (const char* key : signIn) Preferences::current().erase(key);
  Preferences::current().flush();
}

void TwitterManager::ProfileImageRequest(const std::string& twitterID,
                                         std::function<void(std::shared_ptr<Texture>)> answer) {
  if (!isOffered()) return answer(nullptr);
  const Twitter::AccessTokenResponse access = AccessTokenInfo();
  if (access.Token.empty()) return answer(nullptr);
  API::UserLookup({twitterID}, access, [twitterID, answer](const Twitter::TwitterApiResult& result) {
    for (const Twitter::TwitterUser& user : result.users)
      if (user.id == twitterID) return Exchange::loadPicture(user.profile_image_url_https, answer);
    answer(nullptr);
  });
}
