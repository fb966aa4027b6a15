/*
 * Builds and sends Twitter requests signed with OAuth 1.0a. Signing in takes a request token, an
 * authorization page and an exchange for an access token; the first and last requests are only
 * built here and sent by the caller. Calls for a signed-in account go through memberRequest, which
 * adds the account's tokens, and signedRequest, which adds the game's keys and the signature.
 * Replies pass through resultOf and readInto, so callbacks receive failures as a result, not as an
 * exception.
 */
#include "game/social/accounts/TwitterAPI.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <numeric>
#include <random>

#include "engine/fields/Json.h"
#include "engine/platform/Base64.h"
#include "engine/platform/Browser.h"
#include "engine/platform/Clock.h"
#include "game/base/Util.h"
#include "game/core/OrvaneKey.h"
#include "game/device/WebRequest.h"

using engine::HttpReply;
using engine::HttpRequest;
using engine::Json;
using engine::JsonError;
using Orvane::OrvaneKey;
using Orvane::Util;

namespace Twitter {
namespace {

// The scheme must be one that the sign-in dialog listens for, or the redirect never reaches the
// game.
constexpr const char* callbackAddress = "gorlen://";

// Secrets travel in the parameter map only to form the signing key. They must stay out of both the
// header and the signed text.
bool isSecret(const std::string& name) {
  return name == "oauth_consumer_secret" || name == "oauth_token_secret";
}
// The callback address is signed but left out of the header, because GetRequestToken sends it in
// the body.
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

// A request for the signed-in account. The parameters go into the address or the body, as the method needs.
HttpRequest memberRequest(const std::string& method, const std::string& path,
                          const API::Parameters& parameters, const AccessTokenResponse& access) {
  API::Parameters map = parameters;
  map.insert({{"oauth_token", access.Token}, {"oauth_token_secret", access.TokenSecret}});
  // The request is signed with all parameters, wherever they are sent, since OAuth also covers
  // query and form fields. The query is added to the address only afterwards.
  HttpRequest request = signedRequest(method, path, std::move(map));
  std::string form;
  // Builds text such as "stringify_ids=true&user_id=7", with the same escaping that the signature
  // uses. If the two differed, the service would compute another signature.
  for (const auto& [name, value] : parameters)
    form += (form.empty() ? "" : "&") + Util::EscapeURI(name) + "=" + Util::EscapeURI(value);
  if (method == "GET") {
    request.url += "?" + form;
  } else {
    request.headers.emplace_back("Content-Type", "application/x-www-form-urlencoded");
    request.body = form;
  }
  return request;
}

// The service reports some failures as a page that contains <error>.
TwitterApiResult resultOf(const HttpReply& reply) {
  const std::size_t open = reply.body.find("<error>"), close = reply.body.find("</error>");
  if (reply.status != 200) return {false, "status " + std::to_string(reply.status)};
  // Both tags must be present and in order. The 7 is the length of "<error>", so only the text
  // between the tags is returned.
  if (open < close && close != std::string::npos)
    return {false, reply.body.substr(open + 7, close - open - 7)};
  return {true, reply.body};
}

// Parses the body of a successful result and lets `read` add to it. If reading fails midway, the
// whole result is replaced, so entries gathered before the error are dropped.
void readInto(TwitterApiResult& result, const std::function<void(const Json&)>& read) {
  if (!result.IsSucceeded) return;
  try {
    read(Json::parse(result.data));
  } catch (const JsonError& error) {
    result = {false, error.what()};
  }
}

std::string idOf(const Json& user) {
  // The text form is preferred because a large id can lose digits when it is handled as a JSON
  // number.
  return user["id_str"].isText() ? user["id_str"].text() : user["id"].dump();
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
  // The body is one zero byte of a type other than a form, so it adds nothing to the signature.
  // The token and the verifier travel in the header.
  request.body = std::string(1, '\0');
  return request;
}

void API::UserLookup(const std::vector<std::string>& userIds, const AccessTokenResponse& access,
                     const ResultCallback& callback) {
  // The ids become one parameter, for example "12,34", whose comma is escaped later.
  const std::string ids = fmt::format("{}", fmt::join(userIds, ","));
  WebRequest::send(memberRequest("GET", "/1.1/users/lookup.json", {{"user_id", ids}}, access),
                   [callback](const HttpReply& reply) {
                     TwitterApiResult result = resultOf(reply);
                     readInto(result, [&result](const Json& users) {
                       for (const Json& user : users.list())
                         result.users.push_back({idOf(user), user["profile_image_url_https"].text()});
                     });
                     callback(result);
                   });
}

void API::PostTweet(const std::string& text, const AccessTokenResponse& access,
                    const PostTweetCallback& callback) {
  // Counts UTF-16 units: a character of four bytes has two, every other one.
  const auto units = std::accumulate(text.begin(), text.end(), 0, [](int sum, char letter) {
    // Made unsigned because plain char may be negative, and the comparison with 0xf0 would then
    // fail.
    const auto byte = static_cast<unsigned char>(letter);
    // Continuation bytes add nothing. "é" (C3 A9) gives 1 + 0, and an emoji such as F0 9F 98 80
    // gives 2 + 0 + 0 + 0.
    return sum + (byte >= 0xf0 ? 2 : (byte & 0xc0) != 0x80 ? 1 : 0);
  });
  // Empty and overlong texts are refused without a request, and the callback runs before this
  // function returns.
  if (units == 0 || units > 140) return callback(false);
  WebRequest::send(memberRequest("POST", "/1.1/statuses/update.json", {{"status", text}}, access),
                   [callback](const HttpReply& reply) { callback(resultOf(reply).IsSucceeded); });
}

// `url` is a path below the API address, not a full address. Only the page of ids in this one
// reply is read.
void API::GetFriendList(const AccessTokenResponse& access, const ResultCallback& callback, const char* url) {
  const Parameters asked = {{"stringify_ids", "true"}, {"user_id", access.UserId}};
  WebRequest::send(memberRequest("GET", url, asked, access), [callback](const HttpReply& reply) {
    TwitterApiResult result = resultOf(reply);
    readInto(result, [&result](const Json& page) {
      for (const Json& id : page["ids"].list()) result.ids.push_back(id.isText() ? id.text() : id.dump());
    });
    callback(result);
  });
}

bool API::OpenAuthorizationPage(const std::string& requestToken) {
  return engine::Browser::instance().open(AuthorizationURL(requestToken));
}

std::string API::valueOf(const std::string& reply, const std::string& name) {
  // The added "&" lets the first field match like the others and keeps a name from matching the
  // end of a longer one. It also shifts positions by one, so `at` is where the name starts in
  // `reply`: for "b" in "a=1&b=2" it is 4, and the value starts at 6.
  const std::size_t at = ("&" + reply).find("&" + name + "=");
  if (at == std::string::npos) return "";
  const std::size_t from = at + name.size() + 1;
  // For the last field no "&" follows; the length is then huge, and substr stops at the end of the
  // text.
  return reply.substr(from, reply.find('&', from) - from);
}

// OAuth wants the pairs sorted by name, so the signature relies on the order in which the map is
// walked.
std::string API::GenerateSignature(const std::string& method, const std::string& url, const Parameters& map) {
  std::string pairs;
  for (const auto& [name, value] : map)
    if (!isSecret(name))
      pairs += (pairs.empty() ? "" : "&") + Util::EscapeURI(name) + "=" + Util::EscapeURI(value);
  // Values end up escaped twice, as OAuth demands: "user_id=1,2" is first "user_id=1%2C2" and then
  // "user_id%3D1%252C2" in the signed text.
  const std::string base = method + "&" + Util::EscapeURI(NormalizeUrl(url)) + "&" + Util::EscapeURI(pairs);
  const auto secret = [&map](const char* name) {
    return map.contains(name) ? Util::EscapeURI(map.at(name)) : "";
  };
  // The "&" stays even when there is no token secret yet, as for the request token, where the key
  // ends with it.
  const std::string key = secret("oauth_consumer_secret") + "&" + secret("oauth_token_secret");
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  HMAC(EVP_sha1(), key.data(), static_cast<int>(key.size()),
       reinterpret_cast<const unsigned char*>(base.data()), base.size(), digest, &length);
  // SHA-1 yields 20 bytes, which may include zeros, so the length is passed along with the
  // pointer.
  return engine::toBase64({reinterpret_cast<const char*>(digest), length});
}

std::string API::GetFinalOAuthHeader(const std::string& method, const std::string& url,
                                     const Parameters& map) {
  std::string header = "OAuth realm=\"Twitter API\"";
  for (const auto& [name, value] : map)
    if (isForHeader(name)) header += fmt::format(",{}=\"{}\"", name, Util::EscapeURI(value));
  // The signature is computed from the full map, including parameters that the loop above has kept
  // out of the header.
  return header +
         fmt::format(",oauth_signature=\"{}\"", Util::EscapeURI(GenerateSignature(method, url, map)));
}

std::string API::NormalizeUrl(const std::string& url) {
  std::string base = url.substr(0, url.find_first_of("?#"));
  const std::string port = base.starts_with("https:") ? ":443" : ":80";
  // The search starts behind "//" so that it finds the slash that begins the path. An address
  // without a path gives npos, which min turns into the end of the text.
  const std::size_t path = std::min(base.find('/', base.find("//") + 2), base.size());
  if (base.substr(0, path).ends_with(port)) base.erase(path - port.size(), port.size());
  return base;
}

std::string API::GenerateNonce() {
  std::random_device source;
  // The result has five to eight hexadecimal digits, from 1E208 to 7FFFFFFE, so it needs no
  // escaping in an address or a header.
  return fmt::format("{:X}", std::uniform_int_distribution<int>(123400, 2147483646)(source));
}

}  // namespace Twitter
