/*
 * Plays the parts of Twitter and Facebook for the game: sign-in pages, tokens, profiles, friends
 * and pictures. No account or token is stored. An account is a number hashed from the name typed
 * into the form, and a token carries its account together with a proof made from the secret, so a
 * later request can be checked by computing the token again. A Twitter sign-in goes from request
 * token to form, verifier and access token; Facebook's form hands out the access token at once.
 */
#include "server/http/StandIns.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>

#include "server/Json.h"
#include "server/map/Png.h"
#include "server/world/Secrets.h"

namespace {

using Values = std::map<std::string, std::string>;

// The account of this name behaves as if its owner had withdrawn the game's permission on Facebook.
constexpr const char* leaver = "leaver";

// Percent-encodes a text, which also makes it safe in HTML.
std::string escaped(const std::string& text) {
  std::string out;
  for (const char character : text) {
    const auto byte = static_cast<unsigned char>(character);
    const bool plain =
        std::isalnum(byte) || character == '-' || character == '.' || character == '_' || character == '~';
    out += plain ? std::string(1, character) : fmt::format("%{:02X}", byte);
  }
  return out;
}

// Twelve hex digits are 48 bits, so the number always fits. The same text gives the same number,
// which is how a name leads to the same account at each sign-in.
std::uint64_t numberFrom(const std::string& text) {
  return std::stoull(hashOf(text).substr(0, 12), nullptr, 16);
}

// Sends a sign-in form. `carried` is a parameter of the request that the form sends back with the name.
void sendForm(const char* service, const char* carried, const httplib::Request& request,
              httplib::Response& response) {
  // The form names no action, so the browser posts it back to the address that showed it, and the
  // same handler then finds the name or the refusal.
  response.set_content(fmt::format(R"(<html><body style="margin:24px"><h1>{0} のかわりのページ</h1>
<p>ほんものの {0} にはつながりません。すきな名前で、連携をためせます。</p>
<form method="post"><input type="hidden" name="{1}" value="{2}"><b>ユーザー名</b><input name="name">
<input type="submit" name="allow" value="連携する" style="background-color:#3f8fd0;margin-top:28px">
<input type="submit" name="deny" value="やめる" style="background-color:#a39887"></form></body></html>)",
                                   service, carried, escaped(request.get_param_value(carried))),
                       "text/html; charset=utf-8");
}

// An empty name brings the form up again, but the deny button works without a name.
bool wantsForm(const httplib::Request& request) {
  return !request.has_param("deny") && (request.method != "POST" || request.get_param_value("name").empty());
}

// A profile picture: head and shoulders, on a colour that depends on the account.
std::string portraitOf(const std::string& account) {
  constexpr std::uint32_t side = 152,
                          grounds[] = {0x3f8fd0, 0xe9806e, 0x58b368, 0xa678d8, 0xe8a838, 0x3fb6b2};
  const std::uint32_t ground = grounds[numberFrom(account) % std::size(grounds)];
  std::vector<std::uint32_t> pixels;
  for (double y = 0.5; y < side; ++y)
    for (double x = 0.5; x < side; ++x) {
      // Distance to the edge of the nearer circle, positive inside. The head has radius 30 around
      // (76, 60). The shoulders have radius 58 around (76, 154), just below the picture, so only
      // their upper part shows, from row 96 on.
      const double inside = std::max(30 - std::hypot(x - 76, y - 60), 58 - std::hypot(x - 76, y - 154));
      // Share of white in the pixel. The ground fades from a quarter at the top to nothing at the
      // bottom, and the figure has 0.92. Adding 0.5 and clamping spreads its edge over one pixel,
      // which smooths it.
      const double white = std::max(0.25 * (1 - y / side), 0.92 * std::clamp(inside + 0.5, 0.0, 1.0));
      std::uint32_t pixel = 0;
      // Mixes each colour channel by itself: a channel of 208 with 0.92 white becomes 208 + 0.92 *
      // 47, cut to 251.
      for (const int shift : {0, 8, 16})
        pixel |= static_cast<std::uint32_t>(std::lerp(ground >> shift & 255, 255, white)) << shift;
      pixels.push_back(pixel);
    }
  return pngOf(pixels.data(), side, side);
}

// The parameters of the query, of a form, and of the header `OAuth a="1",b="2"`, encoded as they are for the
// signature.
Values signedValuesOf(const httplib::Request& request) {
  Values values;
  for (const auto& [name, value] : request.params) values[escaped(name)] = escaped(value);
  const std::string header = request.get_header_value("Authorization");
  for (std::size_t at = 0; (at = header.find("oauth_", at)) != std::string::npos;) {
    // For oauth_token="abc", `at` is the start of the name, `open` the equals sign and `close` the
    // last quote. A value that is never closed ends the search.
    const std::size_t open = header.find("=\"", at),
                      close = open == std::string::npos ? open : header.find('"', open + 2);
    if (close == std::string::npos) break;
    // The library has decoded the header.
    values[header.substr(at, open - at)] = escaped(header.substr(open + 2, close - open - 2));
    // Going on behind the value keeps an "oauth_" inside it from being read as a name.
    at = close;
  }
  return values;
}

// Checks an OAuth 1.0a signature (RFC 5849, 3.4).
bool isSigned(const std::string& method, const std::string& address, Values values, const std::string& key) {
  const std::string signature = values["oauth_signature"];
  values.erase("oauth_signature");
  std::string pairs;
  for (const auto& [name, value] : values) pairs += (pairs.empty() ? "" : "&") + name + "=" + value;
  // The pairs are encoded a second time here: a=1&b=2 goes into the signed text as a%3D1%26b%3D2.
  const std::string base = method + "&" + escaped(address) + "&" + escaped(pairs);
  unsigned char digest[EVP_MAX_MD_SIZE], text[2 * EVP_MAX_MD_SIZE];
  unsigned length = 0;
  HMAC(EVP_sha1(), key.data(), static_cast<int>(key.size()),
       reinterpret_cast<const unsigned char*>(base.data()), base.size(), digest, &length);
  EVP_EncodeBlock(text, digest, static_cast<int>(length));
  // SHA-1 gives 20 bytes, so the Base64 text has 28 characters and a final zero. It may contain +,
  // / and =, and the signature received was encoded by signedValuesOf(), so this one is encoded
  // before comparing.
  return escaped(reinterpret_cast<const char*>(text)) == signature;
}

}  // namespace

StandIns::StandIns(const std::string& ofWorld) : secret_(signatureOf("stand-ins", ofWorld)) {}

// The consumer secret must stay the same proof that twitter() uses for its signing key, otherwise
// every signed request would fail.
std::string StandIns::keys(const std::string& origin) const {
  return fmt::format(
      "TWITTER_API_URL={0}/outside/twitter\nTWITTER_CONSUMER_KEY=stand-in\nTWITTER_CONSUMER_SECRET={1}\n"
      "FACEBOOK_APP_ID=stand-in\nFACEBOOK_LOGIN_URL={0}/outside/facebook/login\n"
      "FACEBOOK_GRAPH_URL={0}/outside/facebook/\n",
      origin, proofOf("consumer"));
}

std::string StandIns::proofOf(const std::string& text) const {
  return signatureOf(text, secret_).substr(0, 32);
}

// The purpose goes into the proof but not into the token's text, so a token made for "facebook" is
// not accepted for "twitter".
std::string StandIns::tokenOf(const std::string& account, const std::string& purpose) const {
  return account + "-" + proofOf(purpose + " " + account);
}

std::string StandIns::accountOf(const std::string& token, const std::string& purpose) const {
  // Accounts from the sign-in forms are plain digits, so the first dash ends them. A token without
  // a dash never equals a computed one and yields the empty account.
  const std::string account = token.substr(0, token.find('-'));
  return token == tokenOf(account, purpose) ? account : "";
}

void StandIns::answer(const httplib::Request& request, const std::string& origin,
                      httplib::Response& response) const {
  const std::string& path = request.path;
  // Comes first, since pictures of Twitter accounts also lie under /outside/twitter/ but are
  // fetched without a signature. The whole path stands for the account, so an address keeps its
  // picture.
  if (path.ends_with("/picture")) return response.set_content(portraitOf(path), "image/png");
  path.starts_with("/outside/twitter/") ? twitter(request, origin, response) : facebook(request, response);
}

void StandIns::twitter(const httplib::Request& request, const std::string& origin,
                       httplib::Response& response) const {
  const std::string& path = request.path;
  Values values = signedValuesOf(request);
  // Looks before reading, because operator[] would add an empty oauth_token to the values, and the
  // signature would then be computed over a parameter that was never sent.
  const std::string token = values.contains("oauth_token") ? values["oauth_token"] : "";
  if (path.ends_with("/oauth/authenticate")) {
    if (wantsForm(request)) return sendForm("Twitter", "oauth_token", request, response);
    if (request.has_param("deny")) return response.set_redirect("gorlen://?denied=" + token);
    const std::string account = std::to_string(numberFrom(request.get_param_value("name")));
    // The verifier is a token for the account with the request token as its purpose. It thus
    // brings the account to the access_token step and fits only this one sign-in.
    return response.set_redirect("gorlen://?oauth_token=" + token +
                                 "&oauth_verifier=" + tokenOf(account, token));
  }
  const bool isMember = !accountOf(token, "twitter").empty();
  // Set in advance, so that each plain return below refuses the request; only reaching the end
  // turns it into 200.
  response.status = 401;
  // The key is the consumer secret, "&" and the token's secret. A request token was given an empty
  // secret, so only members add one.
  if (!isSigned(request.method, origin + path, values,
                proofOf("consumer") + "&" + (isMember ? proofOf(token) : "")))
    return;
  std::string reply;
  if (path.ends_with("/oauth/request_token")) {
    reply = "oauth_token=" + randomText(12) + "&oauth_token_secret=&oauth_callback_confirmed=true";
  } else if (path.ends_with("/oauth/access_token")) {
    const std::string account = accountOf(values["oauth_verifier"], token),
                      access = tokenOf(account, "twitter");
    if (account.empty()) return;
    // The secret is the proof of the access token itself, which the signature check above computes
    // again for later requests.
    reply = fmt::format("oauth_token={0}&oauth_token_secret={1}&user_id={2}&screen_name=user{2}", access,
                        proofOf(access), account);
  } else if (path.ends_with("/users/lookup.json") && isMember) {
    std::istringstream accounts(request.get_param_value("user_id"));
    Json users = Json::array();
    for (std::string account; std::getline(accounts, account, ',');)
      users.push_back(
          {{"id_str", account},
           {"profile_image_url_https", origin + "/outside/twitter/" + escaped(account) + "/picture"}});
    // The ids come from the request and may hold broken UTF-8, on which dump() would throw by
    // default.
    reply = users.dump(-1, ' ', false, Json::error_handler_t::replace);
  } else if (path.ends_with("/ids.json") && isMember) {  // ids of friends or followers
    // One invented id. The path is hashed too, so friends and followers of the same account
    // differ.
    reply = Json({{"ids", {std::to_string(numberFrom(path + values["user_id"]))}}}).dump();
  } else if (path.ends_with("/statuses/update.json") && isMember) {
    reply = "{}";
  } else {
    return;
  }
  response.status = 200;
  response.set_content(reply, "text/plain");
}

void StandIns::facebook(const httplib::Request& request, httplib::Response& response) const {
  if (request.path.ends_with("/login")) {
    if (wantsForm(request)) return sendForm("Facebook", "state", request, response);
    const std::string back = "gorlen://facebook#state=" + escaped(request.get_param_value("state"));
    if (request.has_param("deny")) return response.set_redirect(back + "&error=access_denied");
    const std::string account = std::to_string(numberFrom(request.get_param_value("name")));
    return response.set_redirect(
        back + "&granted_scopes=public_profile,user_friends&access_token=" + tokenOf(account, "facebook"));
  }
  const std::string header = request.get_header_value("Authorization");
  // Drops the scheme before the first space, as in "Bearer abc". Without a space, find() gives
  // npos, and adding 1 wraps to 0, so the whole header is taken.
  const std::string account = accountOf(header.substr(header.find(' ') + 1), "facebook");
  Json reply = {{"id", account}, {"name", "user" + account}};
  if (request.path.ends_with("/me/friends")) {
    const std::string other = std::to_string(numberFrom(account));
    reply = {{"data", {{{"id", other}, {"name", "user" + other}}}}};
  }
  // Signing in under this name still works; only the requests made with its token fail. This and
  // the next check replace the reply built above, so their order after it matters.
  if (account == std::to_string(numberFrom(leaver))) {
    response.status = 400;
    reply = {
        {"error",
         {{"code", 190},
          {"message", "Error validating access token: The user has not authorized application stand-in."}}}};
  }
  if (account.empty()) {
    response.status = 400;
    reply = {{"error", {{"code", 190}}}};
  }
  response.set_content(reply.dump(), "application/json");
}
