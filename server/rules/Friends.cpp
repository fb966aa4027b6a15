/*
 * Keeps friend requests, friendships and blocks in three tables and answers the game's calls on
 * them. A request is one row from the asker to the asked, while a friendship is two rows, one for
 * each side, which have to be written and deleted together. The call names a command and a player;
 * player 0 means all open requests, which actOnAll handles. Blocks are checked in actOnFriend
 * before any command runs, so the helpers that change the tables do not look at them.
 */
#include "server/rules/Neighbours.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t mostRequests = 50, mostOnPage = 100;

bool isBlocked(Call& call, std::int64_t by, std::int64_t whom) {
  return call.store.number(0, "SELECT 1 FROM blocks WHERE player = ? AND other = ?", by, whom) != 0;
}

bool hasRequested(Call& call, std::int64_t who, std::int64_t whom) {
  return call.store.number(0, "SELECT 1 FROM requests WHERE player = ? AND other = ?", who, whom) != 0;
}

// Looking up one direction is enough, because accept inserts both rows and part deletes both.
bool areFriends(Call& call, std::int64_t one, std::int64_t other) {
  return call.store.number(0, "SELECT 1 FROM friends WHERE player = ? AND other = ?", one, other) != 0;
}

// Compares with the player's own friends_max: with a maximum of 50, 49 friends leave room and 50
// do not. An unknown player yields no row and so has no room.
bool hasRoomForFriend(Call& call, std::int64_t player) {
  return call.store.number(
             0,
             "SELECT (SELECT count(*) FROM friends WHERE player = players.id) < friends_max FROM players"
             " WHERE id = ?",
             player) != 0;
}

// Deletes a friend request. Returns the number of deleted ones.
int dropRequest(Call& call, std::int64_t from, std::int64_t to) {
  return call.store.run("DELETE FROM requests WHERE player = ? AND other = ?", from, to);
}

// Stores a request after checks whose order decides which refusal the player sees. The caller must
// first have handled blocks and a request in the opposite direction.
void request(Call& call, std::int64_t other) {
  if (other == call.player) throw Refusal(Code::friendMyself, "nobody befriends himself");
  if (areFriends(call, call.player, other)) throw Refusal(Code::friendAlready, "they are friends already");
  if (hasRequested(call, call.player, other)) throw Refusal(Code::friendRequested, "this was asked before");
  if (call.store.number(0, "SELECT count(*) FROM requests WHERE player = ?", call.player) >= mostRequests)
    throw Refusal(Code::friendTooManyRequests, "too many requests are open");
  // A neighbour is exempt from the limit on received requests; the limit on sent ones above holds
  // for him too.
  if (!isNeighbour(call.world, other) &&
      call.store.number(0, "SELECT count(*) FROM requests WHERE other = ?", other) >= mostRequests)
    throw Refusal(Code::friendTooManyRequested, "this player has too many requests");
  call.store.run("INSERT INTO requests(player, other, time) VALUES(?, ?, ?)", call.player, other, call.now);
}

// Turns the other's request into a friendship. All checks come before the first write, so a
// refusal from them changes nothing.
void accept(Call& call, std::int64_t other) {
  if (areFriends(call, call.player, other)) throw Refusal(Code::acceptAlready, "they are friends already");
  if (!hasRequested(call, other, call.player))
    throw Refusal(Code::acceptNotRequested, "this player did not ask");
  if (!hasRoomForFriend(call, call.player))
    throw Refusal(Code::acceptTooMany, "the player has too many friends");
  if (!hasRoomForFriend(call, other))
    throw Refusal(Code::acceptTooManyThere, "the other has too many friends");
  // The opposite request goes as well, so that none stays open between friends. There may be none,
  // so the returned counts are ignored.
  dropRequest(call, other, call.player);
  dropRequest(call, call.player, other);
  // One turn for each side. The accepting player's own row starts as seen, while the asker's does
  // not, so the asker's list will show this friend as new.
  for (const auto& [one, two] : {std::pair(call.player, other), {other, call.player}}) {
    call.store.run("INSERT INTO friends(player, other, since, seen) VALUES(?, ?, ?, ?)", one, two, call.now,
                   one == call.player);
    // The counter keeps the highest number of friends, not the present one: at value 5, going from
    // 3 friends to 4 leaves it at 5. It must follow the insert above, whose row it counts.
    call.store.run(
        "INSERT INTO counters(player, name, value) VALUES(?1, 'friend', 1)"
        " ON CONFLICT(player, name) DO UPDATE SET"
        " value = max(value, (SELECT count(*) FROM friends WHERE player = ?1))",
        one);
  }
}

void part(Call& call, std::int64_t other) {
  if (call.store.run("DELETE FROM friends WHERE (player = ?1 AND other = ?2) OR (player = ?2 AND other = ?1)",
                     call.player, other) == 0)
    throw Refusal(Code::removeNotFriend, "they are no friends");
}

// The other player named in the path. Refuses the call when there is no such player.
std::int64_t otherOf(Call& call, Code otherwise) {
  const std::int64_t other = call.idInPath();
  if (call.store.number(0, "SELECT 1 FROM players WHERE id = ?", other) == 0)
    throw Refusal(otherwise, "no such player");
  return other;
}

// The query must take the player, the limit and the offset in this order and return player ids in
// its first column. Without the last two arguments the list starts at its beginning and is
// practically unlimited.
Json profilsOf(Call& call, Sql query, std::int64_t most = INT32_MAX, std::int64_t from = 0) {
  std::vector<std::int64_t> players;
  for (Query row(call.store, query, call.player, most, from); row.next();) players.push_back(row.number(0));
  Json profils = Json::array();
  for (const std::int64_t player : players) profils.push_back(profilSeenBy(call, player));
  return profils;
}

// Marks the players whom the player sees in a list for the first time. `see` keeps that he has.
void markNew(Call& call, Json& profils, Sql see) {
  // The update touches only rows with seen = 0, so it changes a row the first time and none later.
  // Players on other pages stay new until their page is listed.
  for (Json& one : profils)
    one["is_new"] = call.store.run(see, call.player, one["user_id"].get<std::int64_t>()) != 0;
}

// Accepts, refuses or cancels all open requests at once. Accepting skips players when either side has no room
// for another friend; their requests stay open.
Json actOnAll(Call& call, const std::string& command) {
  if (command != "accept" && command != "refuse" && command != "cancel")
    throw Refusal(Code::friendNoPlayer, "no such player");
  std::vector<std::int64_t> waiting;
  // The oldest requests come first, so that when few places are left, those who asked earlier get
  // them.
  const Sql query = command == "cancel"
                        ? Sql("SELECT other FROM requests WHERE player = ?")
                        : Sql("SELECT player FROM requests WHERE other = ? ORDER BY time, player");
  // The ids are collected first because the loop below deletes from the table that this query
  // reads.
  for (Query row(call.store, query, call.player); row.next();) waiting.push_back(row.number(0));
  Json changed = Json::array();
  // Room is checked anew for each player, since every accept takes a place: with two places left
  // and three waiting, the third request stays open. A request from someone who is already a
  // friend is just dropped, because accept would throw and end the whole run.
  for (const std::int64_t other : waiting) {
    if (command == "cancel")
      dropRequest(call, call.player, other);
    else if (command == "refuse" || areFriends(call, call.player, other))
      dropRequest(call, other, call.player);
    else if (hasRoomForFriend(call, call.player) && hasRoomForFriend(call, other))
      accept(call, other);
    else
      continue;
    changed.push_back(profilSeenBy(call, other));
  }
  return {{"profils", changed}};
}

}  // namespace

Json checkUser(Call& call) { return {{"profil", profilSeenBy(call, otherOf(call, Code::playerNotFound))}}; }

// The bits of target_list choose the lists: 1 for friends, 2 for sent and 4 for received requests,
// so 5 returns friends and received requests.
Json listFriends(Call& call) {
  const std::int64_t lists = call.number("target_list", 0, 7);
  const std::int64_t count = call.number("count", 0, mostOnPage), page = call.number("page", 0, 10000);
  // Pages count from 1, and page 0 equals page 1: a count of 20 on page 3 skips 40 rows. A count
  // of 0 lists everything, whatever the page.
  const std::int64_t most = count == 0 ? INT32_MAX : count, from = count * (page > 0 ? page - 1 : 0);
  Json reply = {
      {"friends_max", call.store.number(0, "SELECT friends_max FROM players WHERE id = ?", call.player)},
      {"friend_counts", call.store.number(0, "SELECT count(*) FROM friends WHERE player = ?", call.player)}};
  if (lists & 1) {
    reply["friends"] = profilsOf(
        call, "SELECT other FROM friends WHERE player = ? ORDER BY since DESC, other LIMIT ? OFFSET ?", most,
        from);
    markNew(call, reply["friends"],
            "UPDATE friends SET seen = 1 WHERE player = ? AND other = ? AND seen = 0");
  }
  if (lists & 2)
    reply["requests"] = profilsOf(
        call, "SELECT other FROM requests WHERE player = ? ORDER BY time DESC, other LIMIT ? OFFSET ?", most,
        from);
  if (lists & 4) {
    reply["requested"] = profilsOf(
        call, "SELECT player FROM requests WHERE other = ? ORDER BY time DESC, player LIMIT ? OFFSET ?", most,
        from);
    // markNew binds the calling player first, and here he is the one who was asked, so `other`
    // precedes `player`.
    markNew(call, reply["requested"],
            "UPDATE requests SET seen = 1 WHERE other = ? AND player = ? AND seen = 0");
  }
  return reply;
}

Json actOnFriend(Call& call) {
  const std::string& command = call.parts.at(1);
  if (call.idInPath() == 0) return actOnAll(call, command);
  const std::int64_t other = otherOf(call, Code::friendNoPlayer);
  // A block in either direction refuses every command, even cancel or remove. Blocking has already
  // deleted the friendship and the requests, so nothing is left to undo.
  if (isBlocked(call, call.player, other))
    throw Refusal(Code::friendBlocked, "the player has blocked this one");
  if (isBlocked(call, other, call.player))
    throw Refusal(Code::friendBeBlocked, "this player does not want it");
  // Asking someone who has already asked makes both friends at once. This must come before the
  // plain request, which would store a second request in the opposite direction.
  if (command == "request" && hasRequested(call, other, call.player)) {
    accept(call, other);
    return {{"errorcode", static_cast<int>(Code::friendAtOnce)},
            {"message", "ともだちになりました"},
            {"profils", Json::array({profilSeenBy(call, other)})}};
  }
  if (command == "request") {
    request(call, other);
  } else if (command == "accept") {
    accept(call, other);
  } else if (command == "refuse") {
    // The number of deleted rows tells whether there was a request, so no lookup is needed
    // beforehand.
    if (dropRequest(call, other, call.player) == 0)
      throw Refusal(Code::refuseNotRequested, "this player did not ask");
  } else if (command == "cancel") {
    if (dropRequest(call, call.player, other) == 0)
      throw Refusal(Code::cancelNotRequested, "this was not asked");
  } else if (command == "remove") {
    part(call, other);
  } else {
    throw Refusal(Code::refused, "friends do not " + command);
  }
  return {{"profils", Json::array({profilSeenBy(call, other)})}};
}

Json listBlocks(Call& call) {
  return {{"blocks",
           profilsOf(call, "SELECT other FROM blocks WHERE player = ? ORDER BY other LIMIT ? OFFSET ?")}};
}

// Blocks or unblocks a player. Blocking also ends a friendship and all requests between the two.
Json actOnBlock(Call& call) {
  const std::string& command = call.parts.at(1);
  const std::int64_t other = otherOf(call, Code::friendNoPlayer);
  if (command == "unblock") {
    // Unblocking someone who is not blocked changes nothing and still succeeds.
    call.store.run("DELETE FROM blocks WHERE player = ? AND other = ?", call.player, other);
  } else if (command == "block" && other != call.player) {
    // A repeated block passes without an error. Blocking oneself ends in the refusal below, like
    // an unknown command.
    call.store.run("INSERT OR IGNORE INTO blocks(player, other) VALUES(?, ?)", call.player, other);
    call.store.run("DELETE FROM friends WHERE (player = ?1 AND other = ?2) OR (player = ?2 AND other = ?1)",
                   call.player, other);
    dropRequest(call, call.player, other);
    dropRequest(call, other, call.player);
  } else {
    throw Refusal(Code::refused, "nobody can " + command + " this player");
  }
  return {{"profil", profilSeenBy(call, other)}};
}
