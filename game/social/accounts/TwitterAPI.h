#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/platform/Http.h"

// The calls that the game makes to Twitter, signed with OAuth 1.0a (RFC 5849). Host, key and secret are
// settings (OrvaneKey).
namespace Twitter {

struct AccessTokenResponse {
  std::string Token, TokenSecret, UserId, ScreenName;
};

struct TwitterUser {
  std::string id, profile_image_url_https;
};

struct TwitterApiResult {
  bool IsSucceeded = false;
  std::string data;  // the reply, or what went wrong
  std::vector<std::string> ids;
  std::vector<TwitterUser> users;
};

struct API {
  using Parameters = std::map<std::string, std::string>;

  static engine::HttpRequest GetRequestToken();
  static std::string AuthorizationURL(const std::string& requestToken);
  static engine::HttpRequest GetAccessToken(const std::string& requestToken, const std::string& pin);

  using PostTweetCallback = std::function<void(bool)>;
  using ResultCallback = std::function<void(const TwitterApiResult&)>;
  // This fails when the service does not answer. The player must have signed in before.
  static void UserLookup(const std::vector<std::string>& userIds, const AccessTokenResponse& access,
                         const ResultCallback& callback);
  // A text may have 1 to 140 UTF-16 units.
  static void PostTweet(const std::string& text, const AccessTokenResponse& access,
                        const PostTweetCallback& callback);
  static constexpr const char *FriendsURL = "/1.1/friends/ids.json",
                              *FollowersURL = "/1.1/followers/ids.json";
  static void GetFriendList(const AccessTokenResponse& access, const ResultCallback& callback,
                            const char* url);
  static bool OpenAuthorizationPage(const std::string& requestToken);  // in the system's browser

  // The value of a name in a reply like "a=1&b=2". Empty when the name is missing.
  static std::string valueOf(const std::string& reply, const std::string& name);

  // `map` holds all parameters that are signed, and the secrets, which are used for signing but never sent.
  static std::string GenerateSignature(const std::string& method, const std::string& url,
                                       const Parameters& map);
  static std::string GetFinalOAuthHeader(const std::string& method, const std::string& url,
                                         const Parameters& map);
  static std::string NormalizeUrl(const std::string& url);
  static std::string GenerateNonce();
};

}  // namespace Twitter
