#include "game/social/accounts/TwitterAPI.h"

#include <fmt/format.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <random>

#include "engine/platform/Base64.h"
#include "engine/platform/Clock.h"
#include "game/base/Util.h"
#include "game/core/OrvaneKey.h"

using engine::HttpRequest;
using Orvane::OrvaneKey;
using Orvane::Util;

namespace Twitter {
namespace {

constexpr const char* callbackAddress = "gorlen://";

bool isSecret(const std::string& name) {
  return name == "oauth_consumer_secret" || name == "oauth_token_secret";
}
bool isForHeader(const std::string& name) {
  return name.starts_with("oauth_") && !isSecret(name) && name != "oauth_callback";
}

HttpRequest signedRequest(const std::string& method, const std::string& path, API::Parameters map) {
  map.insert({{"oauth_version", "1.0"},
              {"oauth_nonce", API::GenerateNonce()},
              {"oauth_timestamp", std::to_string((engine::Clock::now() + 500) / 1000)},
              {"oauth_signature_method", "HMAC-SHA1"},
              {"oauth_consumer_key", OrvaneKey::TWITTER_CONSUMER_KEY()},
              {"oauth_consumer_secret", OrvaneKey::TWITTER_CONSUMER_SECRET()}});
  const std::string url = OrvaneKey::TWITTER_API_URL() + path;
  return {.method = method,
          .url = url,
          .headers = {{"Authorization", API::GetFinalOAuthHeader(method, url, map)}},
          .timeout = 10000};
}

}  // namespace

HttpRequest API::GetRequestToken() {
  HttpRequest request = signedRequest("POST", "/oauth/request_token", {{"oauth_callback", callbackAddress}});
  request.headers.emplace_back("Content-Type", "application/x-www-form-urlencoded");
  request.body = "oauth_callback=" + Util::EscapeURI(callbackAddress);
  return request;
}

std::string API::AuthorizationURL(const std::string& requestToken) {
  return OrvaneKey::TWITTER_API_URL() + "/oauth/authenticate?oauth_token=" + Util::EscapeURI(requestToken);
}

HttpRequest API::GetAccessToken(const std::string& requestToken, const std::string& pin) {
  HttpRequest request =
      signedRequest("POST", "/oauth/access_token", {{"oauth_token", requestToken}, {"oauth_verifier", pin}});
  request.headers.emplace_back("Content-Type", "application/octet-stream");
  request.body = std::string(1, '\0');
  return request;
}

HttpRequest API::UserLookup(const std::string& userId, const AccessTokenResponse& access) {
  HttpRequest request = signedRequest(
      "GET", "/1.1/users/lookup.json",
      {{"user_id", userId}, {"oauth_token", access.Token}, {"oauth_token_secret", access.TokenSecret}});
  request.url += "?user_id=" + Util::EscapeURI(userId);
  return request;
}

std::string API::valueOf(const std::string& reply, const std::string& name) {
  const std::size_t at = ("&" + reply).find("&" + name + "=");
  if (at == std::string::npos) return "";
  const std::size_t from = at + name.size() + 1;
  return reply.substr(from, reply.find('&', from) - from);
}

std::string API::GenerateSignature(const std::string& method, const std::string& url, const Parameters& map) {
  std::string pairs;
  for (const auto& [name, value] : map)
    if (!isSecret(name))
      pairs += (pairs.empty() ? "" : "&") + Util::EscapeURI(name) + "=" + Util::EscapeURI(value);
  const std::string base = method + "&" + Util::EscapeURI(NormalizeUrl(url)) + "&" + Util::EscapeURI(pairs);
  const auto secret = [&map](const char* name) {
    return map.contains(name) ? Util::EscapeURI(map.at(name)) : "";
  };
  const std::string key = secret("oauth_consumer_secret") + "&" + secret("oauth_token_secret");
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  HMAC(EVP_sha1(), key.data(), static_cast<int>(key.size()),
       reinterpret_cast<const unsigned char*>(base.data()), base.size(), digest, &length);
  return engine::toBase64({reinterpret_cast<const char*>(digest), length});
}

std::string API::GetFinalOAuthHeader(const std::string& method, const std::string& url,
                                     const Parameters& map) {
  std::string header = "OAuth realm=\"Twitter API\"";
  for (const auto& [name, value] : map)
    if (isForHeader(name)) header += fmt::format(",{}=\"{}\"", name, Util::EscapeURI(value));
  return header +
         fmt::format(",oauth_signature=\"{}\"", Util::EscapeURI(GenerateSignature(method, url, map)));
}

std::string API::NormalizeUrl(const std::string& url) {
  std::string base = url.substr(0, url.find_first_of("?#"));
  const std::string port = base.starts_with("https:") ? ":443" : ":80";
  const std::size_t path = std::min(base.find('/', base.find("//") + 2), base.size());
  if (base.substr(0, path).ends_with(port)) base.erase(path - port.size(), port.size());
  return base;
}

std::string API::GenerateNonce() {
  std::random_device source;
  return fmt::format("{:X}", std::uniform_int_distribution<int>(123400, 2147483646)(source));
}

}  // namespace Twitter
