#include "server/api/Api.h"

#include <spdlog/spdlog.h>

#include "server/api/Advice.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Progress.h"
#include "server/world/Secrets.h"

namespace {

// Replies kept for each session. They are limited by number, not by age, because a phone that slept may
// repeat its last call days later.
constexpr std::int64_t repliesKept = 100;

// Whether the text is shallow and small enough to parse. Copying and writing JSON recurse as deep as it is
// nested, and the members of an object are searched one by one.
bool isModest(const std::string& json) {
  constexpr int deepest = 32, mostMembers = 10000;
  int depth = 0, members = 0;
  bool inText = false;
  for (std::size_t at = 0; at < json.size(); ++at) {
    const char character = json[at];
    if (character == '"') inText = !inText;
    if (inText) {
      at += character == '\\';
      continue;
    }
    depth += (character == '[' || character == '{') - (character == ']' || character == '}');
    members += character == ',';
    if (depth > deepest || members > mostMembers) return false;
  }
  return true;
}

// A text that sorts the calls of a session by time. Calls of the same second are ordered by their sequence
// number, which only grows.
std::string momentOf(const Api::Request& request) {
  constexpr std::size_t digits = 10;
  return request.timestamp + ' ' + std::string(digits - std::min(request.sequence.size(), digits), '0') +
         request.sequence;
}

// The call's parameter; nothing when the body is not a valid call.
std::optional<Json> parameterOf(const std::string& body) {
  if (body.empty()) return Json();
  const Json envelope = isModest(body) ? Json::parse(body, nullptr, false) : Json();
  if (!envelope.is_object()) return std::nullopt;
  return envelope.value("ApiParam", Json());
}

}  // namespace

std::string Api::answer(const Request& request) {
  // Outside the lock, so that other calls need not wait for the parsing.
  const std::optional<Json> parameter = parameterOf(request.body);
  Json reply;
  {
    std::unique_lock guard(world_.lock);
    std::int64_t player = 0;
    Outcome outcome;
    try {
      try {
        outcome = carryOut(request, parameter, player, {});
      } catch (const Call::SlowWork& work) {
        guard.unlock();
        std::string result = work.run();
        guard.lock();
        outcome = carryOut(request, parameter, player, std::move(result));
      }
    } catch (const Refusal& refusal) {
      spdlog::info("{} {:?} refused with {}: {:?}", request.method, request.path,
                   static_cast<int>(refusal.code), refusal.what());
      outcome = {refusal.code, {{"message", adviceOf(refusal)}}};
    }
    outcome.response["errorcode"] = static_cast<int>(outcome.status);
    reply = {{"Status", static_cast<int>(outcome.status)},
             {"Message", ""},
             {"ServerTime", world_.clock.now()},
             {"AdditionalInfo", notices_.of(world_, player, request.masterVersion)},
             {"ApiResponse", std::move(outcome.response)}};
    world_.sweep.goOn(world_.store, world_.clock.now());
  }
  return reply.dump(-1, ' ', false, Json::error_handler_t::replace);
}

Api::Outcome Api::carryOut(const Request& request, const std::optional<Json>& parameter, std::int64_t& player,
                           std::optional<std::string> slowResult) {
  std::vector<std::string> parts;
  const Endpoint* endpoint = findEndpoint(request.method, request.path, parts);
  if (!endpoint) throw Refusal(Code::refused, "there is no such call");

  const std::string session = hashOf(request.token);
  player = world_.store.number(0, "SELECT player FROM sessions WHERE token = ?", session);
  if (player == 0 && endpoint->kind != Endpoint::open) {
    throw request.token.empty() ? Refusal(Code::noToken, "this call needs a login")
                                : Refusal(Code::invalidToken, "this session has ended");
  }
  // During maintenance, the server list and the title's check still work, because they tell the game the
  // reason.
  const Code stop = Notices::stopOf(notices_.of(world_, 0, 0));
  if (stop != Code::ok && !request.path.starts_with("servers")) throw Refusal(stop, "no play at the moment");
  if (!endpoint->rule) throw Refusal(Code::refused, "this is not offered yet");
  if (!parameter) throw Refusal(Code::refused, "the call is no JSON object, or holds too much");

  Call call{
      .world = world_,
      .store = world_.store,
      .now = world_.clock.now(),
      .player = player,
      .identity = request.method + ' ' + request.path + ' ' + request.sequence + ' ' + request.timestamp,
      .moment = momentOf(request),
      .origin = request.origin,
      .address = request.address,
      .parts = std::move(parts),
      .param = *parameter,
      .slowResult = std::move(slowResult)};

  // A rule sets "errorcode" itself when the call was carried out but the game must still get a status code.
  const auto outcomeOf = [](Json response) {
    const Code code =
        response.contains("errorcode") ? static_cast<Code>(response["errorcode"].get<int>()) : Code::ok;
    return Outcome{code, std::move(response)};
  };
  // The call and its reply are written in one transaction. So a call that was carried out is never carried
  // out again, even if the server crashed before the game got the reply.
  const bool onlyOnce = endpoint->kind == Endpoint::changes && !request.sequence.empty();
  Transaction transaction(world_.store);
  if (onlyOnce) {
    Query known(world_.store, "SELECT response FROM replies WHERE session = ? AND call = ?", session,
                call.identity);
    if (known.next()) return outcomeOf(Json::parse(known.text(0)));
  }
  world_.store.run("UPDATE sessions SET used_at = ?1 WHERE token = ?2 AND used_at < ?1 - 86400", call.now,
                   session);
  if (player != 0) meetNeighbours(call);
  Outcome outcome = outcomeOf(endpoint->rule(call));
  if (call.changes.progress) findNewTrophies(call);
  if (onlyOnce) {
    world_.store.run(
        "DELETE FROM replies WHERE session = ?1 AND made_at < (SELECT made_at FROM replies "
        "WHERE session = ?1 ORDER BY made_at DESC LIMIT 1 OFFSET ?2)",
        session, repliesKept);
    world_.store.run("INSERT INTO replies(session, call, made_at, response) VALUES(?, ?, ?, ?)", session,
                     call.identity, call.now, outcome.response.dump());
  }
  transaction.commit();
  return outcome;
}
