#pragma once
#include <map>
#include <string>

#include "engine/platform/Http.h"

// The calls that the game makes to Twitter, signed with OAuth 1.0a (RFC 5849). Host, key and secret are
// settings (OrvaneKey).
namespace Twitter {

struct AccessTokenResponse {
  std::string Token, TokenSecret;
};

struct API {
  using Parameters = std::map<std::string, std::string>;

  static engine::HttpRequest GetRequestToken();
  static std::string AuthorizationURL(const std::string& requestToken);
  static engine::HttpRequest GetAccessToken(const std::string& requestToken, const std::string& pin);
  static engine::HttpRequest UserLookup(const std::string& userId, const AccessTokenResponse& access);

  // Of a reply "a=1&b=2"; empty when it is missing.
  static std::string valueOf(const std::string& reply, const std::string& name);

  // The parameters are all that is signed, and the secrets, which are never sent.
  static std::string GenerateSignature(const std::string& method, const std::string& url,
                                       const Parameters& map);
  static std::string GetFinalOAuthHeader(const std::string& method, const std::string& url,
                                         const Parameters& map);
  static std::string NormalizeUrl(const std::string& url);
  static std::string GenerateNonce();
};

}  // namespace Twitter
