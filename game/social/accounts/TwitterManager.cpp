#include "game/social/accounts/TwitterManager.h"

#include "engine/platform/Preferences.h"
#include "game/core/OrvaneKey.h"
#include "game/device/WebRequest.h"
#include "game/social/accounts/Exchange.h"
#include "game/social/accounts/OAuthWebView.h"
#include "game/social/accounts/TwitterAPI.h"
#include "game/ui/Awaited.h"

using Orvane::OrvaneKey;
using Twitter::API;

namespace {

// Empty when the reply does not have that user.
std::string pictureAddress(const HttpReply& reply, const std::string& id) {
  try {
    const Json users = Json::parse(reply.body);
    for (const Json& user : users.list())
      if (user["id_str"] == Json(id) || user["id"] == Json(id) || user["id"].dump() == id)
        return user["profile_image_url_https"].text();
  } catch (const JsonError&) {
    // an error message, or no reply at all
  }
  return "";
}

}  // namespace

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
  const OAuthWebView::Arguments answer = co_await OAuthWebView::Show(page, proof, requestToken);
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

std::string TwitterManager::UserID() { return Preferences::current().text(TWITTER_USER_ID_KEY); }

void TwitterManager::Logout() {
  for (const char* key : {TWITTER_AUTHED_KEY, TWITTER_USER_ID_KEY, TWITTER_SCREEN_NAME_KEY,
                          TWITTER_ACCESS_TOKEN_KEY, TWITTER_ACCESS_SECRET_KEY})
    Preferences::current().erase(key);
  Preferences::current().flush();
}

void TwitterManager::ProfileImageRequest(const std::string& twitterID,
                                         std::function<void(std::shared_ptr<Texture>)> answer) {
  if (!isOffered()) return answer(nullptr);
  Twitter::AccessTokenResponse access;
  access.Token = Preferences::current().text(TWITTER_ACCESS_TOKEN_KEY);
  access.TokenSecret = Preferences::current().text(TWITTER_ACCESS_SECRET_KEY);
  if (access.Token.empty()) return answer(nullptr);
  WebRequest::send(API::UserLookup(twitterID, access), [twitterID, answer](const HttpReply& reply) {
    Exchange::loadPicture(pictureAddress(reply, twitterID), answer);
  });
}
