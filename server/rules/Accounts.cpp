#include <algorithm>
#include <cctype>

#include "server/rules/Grants.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"
#include "server/world/Secrets.h"

namespace {

constexpr std::size_t longestUuid = 64, longestIdentity = 200;
constexpr std::int64_t mostOnTheWay = 4;  // calls that a game may send at once, each of which it may repeat

// A secret that is the same whenever the game repeats this call, however late. The world stores only the
// secret's hash, and nothing from which it could be made again.
std::string secretOfCall(const Call& call, const std::string& from) {
  return signatureOf(call.identity + ' ' + from, call.world.secret).substr(0, 32);
}

// Opens a session. Older sessions stay valid, for a second device or for a call that is still on its way, but
// keep fewer replies.
Json openSession(Call& call, std::int64_t player, const std::string& token) {
  call.store.run(
      "DELETE FROM replies WHERE (session, call) IN (SELECT session, call FROM ("
      "  SELECT session, call, rank() OVER (PARTITION BY session ORDER BY made_at DESC) AS place"
      "  FROM sessions JOIN replies ON session = token WHERE player = ?) WHERE place > ?)",
      player, mostOnTheWay);
  call.store.run("INSERT OR IGNORE INTO sessions(token, player, opened_at, used_at) VALUES(?1, ?2, ?3, ?3)",
                 hashOf(token), player, call.now);
  call.store.run("UPDATE players SET last_access = ?, made_by = NULL WHERE id = ?", call.now, player);
  return {{"user_id", player},
          {"token", token},
          {"encoded_user_id",
           {signatureOf("player " + std::to_string(player), call.world.secret).substr(0, 32)}}};
}

std::int64_t playerByLogin(Store& store, const std::string& uuid) {
  return store.number(0, "SELECT id FROM players WHERE login = ?", hashOf(uuid));
}

// Refuses the call unless this is the account's transfer password. Returns the hash of that password.
std::string checkPassword(Call& call, std::int64_t player, const std::string& password) {
  Guesses& guesses = call.world.guesses;
  const std::string suspects[] = {std::to_string(player), call.address};
  // Counted before the check, so that many attempts at once are no better than one after another.
  if (!call.slowResult) {
    for (const std::string& who : suspects)
      if (guesses.mustWait(who, call.now))
        throw Refusal(Code::switchWrongPassword, "too many attempts",
                      "しばらく待ってから、\nもういちどためしてください");
    for (const std::string& who : suspects) guesses.count(who, call.now);
  }
  Query row(call.store, "SELECT password FROM players WHERE id = ?", player);
  if (!row.next()) throw Refusal(Code::switchUnknownPlayer, "there is no such account");
  const std::string hash = row.isNull(0) ? "" : row.text(0);
  if (hash.empty() || call.slowly([=] { return isPassword(password, hash) ? hash : ""; }) != hash)
    throw Refusal(Code::switchWrongPassword, "this is not the account's password");
  for (const std::string& who : suspects) guesses.takeBack(who);
  return hash;
}

}  // namespace

// The game repeats this call when it got no reply. The first attempt may already have created the account, so
// the account is looked up by the data of the call instead of being created a second time. This ends with the
// first login: from then on the game never repeats the call, and anybody else who did would get the login of
// an account in use.
Json createUser(Call& call) {
  call.text("UUID", longestUuid);
  const std::string tracking = call.text("TRID", longestIdentity);
  const std::string madeBy = hashOf(call.identity + tracking);
  const std::string uuid = tracking.empty() ? randomText(16) : secretOfCall(call, tracking);
  std::int64_t player =
      tracking.empty() ? 0 : call.store.number(0, "SELECT id FROM players WHERE made_by = ?", madeBy);
  if (player == 0) {
    if (playerByLogin(call.store, uuid) != 0) throw Refusal(Code::refused, "this account is in use");
    call.store.run("INSERT INTO players(login, made_by, created_at, last_access) VALUES(?, ?, ?, ?)",
                   hashOf(uuid), tracking.empty() ? randomText(16) : madeBy, call.now, call.now);
    player = call.store.lastId();

    call.player = player;
    grantNewcomer(call);
  }
  return {{"user_id", player}, {"uuid", uuid}};
}

Json login(Call& call) {
  const std::string uuid = call.text("UUID", longestUuid);
  if (uuid.empty()) throw Refusal(Code::loginWithoutUuid, "a login needs the UUID of an account");
  const std::int64_t player = playerByLogin(call.store, uuid);
  if (player == 0) throw Refusal(Code::loginUnknown, "this account has moved, or never was");
  return openSession(call, player, randomText(16));
}

Json setPassword(Call& call) {
  const std::string password = call.text("password", 200);
  if (unitsOf(password) < 8)
    throw Refusal(Code::passwordTooShort, "a transfer password has at least 8 characters");
  if (unitsOf(password) > 12)
    throw Refusal(Code::passwordTooLong, "a transfer password has at most 12 characters");
  call.store.run("UPDATE players SET password = ? WHERE id = ?",
                 call.slowly([=] { return hashOfPassword(password); }), call.player);
  return emptyObject();
}

// Moves an account to the calling device: the account gets a new login, and the sessions of the old device
// end.
Json switchUser(Call& call) {
  const std::int64_t player = call.idInPath();
  if (call.number("switch_user_id", 0, INT64_MAX) != player)
    throw Refusal(Code::refused, "path and parameters name different accounts");
  const std::string uuid = call.text("uuid", longestUuid), password = call.text("password", 200);
  const std::string hash = checkPassword(call, player, password);
  if (playerByLogin(call.store, uuid) == player)
    throw Refusal(Code::switchToOneself, "this device has it already");
  const std::string login = secretOfCall(call, call.text("TRID", longestIdentity) + uuid + hash);
  // A repeated call finds the new login, and the sessions are the new ones.
  if (playerByLogin(call.store, login) != player) {
    call.store.run("DELETE FROM sessions WHERE player = ?", player);
    call.store.run("UPDATE players SET login = ? WHERE id = ?", hashOf(login), player);
  }
  Json reply = {{"uuid", login}};
  reply.update(openSession(call, player, secretOfCall(call, login)));
  reply["profil"] = ownProfilOf(call.store, player);
  return reply;
}

// Links an account of another service with the player, or unlinks it when no id is given.
Json setRelation(Call& call) {
  const std::string kind = call.text("relation_id_type", 32),
                    account = call.text("relation_id", longestIdentity);
  if (kind != "twitter" && kind != "facebook" && kind != "offerwall")
    throw Refusal(Code::refused, "there is no such service");
  // A player who loses an account by this call also loses its profile picture.
  call.store.run(
      "UPDATE players SET image = 'monster:' || favourite WHERE (id, image) IN"
      " (SELECT player, kind || ':' || account FROM relations"
      " WHERE kind = ?2 AND (player = ?1) != (account = ?3))",
      call.player, kind, account);
  if (account.empty()) {
    call.store.run("DELETE FROM relations WHERE player = ? AND kind = ?", call.player, kind);
  } else {
    const std::int64_t holder = call.store.number(
        call.player, "SELECT player FROM relations WHERE kind = ? AND account = ?", kind, account);
    if (holder != call.player && !call.flag("forced"))
      throw Refusal(Code::refused, "this account is linked with another player");
    call.store.run("DELETE FROM relations WHERE kind = ? AND account = ?", kind, account);
    call.store.run("INSERT OR REPLACE INTO relations(player, kind, account) VALUES(?, ?, ?)", call.player,
                   kind, account);
  }
  return {{"user_id", call.player}};
}

// The code that a player tells the support. Its second part proves that the code is genuine.
Json inquiryCode(Call& call) {
  const std::string id = std::to_string(call.player);
  std::string check = signatureOf("inquiry " + id, call.world.secret).substr(0, 6);
  std::transform(check.begin(), check.end(), check.begin(),
                 [](unsigned char character) { return std::toupper(character); });
  return {{"inquiry_code", id + "-" + check}};
}
