/*
 * Reads the player's rows from the store and shapes them into the JSON members that the replies
 * carry. Most functions stand alone and run one query for one kind of record. The profile
 * functions build on profilOf(), which fills in neutral values that its callers replace.
 * updatesOf() ties the others together: while a call runs, its changes are noted in call.changes,
 * and at the end this function reads the noted records again. It therefore has to run after the
 * last write, or the game gets old values.
 */
#include "server/rules/Records.h"

#include <array>

#include "server/rules/Grants.h"

namespace {

// Members in a team. Slots are numbered from 0, so the stored numbers must lie between 0 and 4;
// at() in decksOf() throws for any other.
constexpr int slots = 5;

}  // namespace

// The player must exist, because the result of next() is not checked. The columns are read by
// position, so a change to the SELECT list must be matched in the numbers below.
Json userInfoOf(Store& store, std::int64_t player) {
  Query row(store,
            "SELECT level, exp, money, medal, max_monsters, monster_level, portal_access_level,"
            " portal_access_level_exp, last_rare_attacked, last_nest_attacked, friends_max"
            " FROM players WHERE id = ?",
            player);
  row.next();
  return {{"level", row.number(0)},
          {"exp", row.number(1)},
          {"money", row.number(2)},
          {"medal", row.number(3)},
          {"max_monsters", row.number(4)},
          {"monster_level", row.number(5)},
          {"portal_access_level", row.number(6)},
          {"portal_access_level_exp", row.number(7)},
          {"last_rare_attacked", row.number(8)},
          {"last_nest_attacked", row.number(9)},
          {"friends_max", row.number(10)},
          {"user_steps", stepsOf(store, player)}};
}

// The flags and `relationids` do not depend on the row. profilSeenBy() overwrites the three friend
// flags and ownProfilOf() the linked accounts; other callers send them as they are here.
Json profilOf(Store& store, std::int64_t player) {
  Query row(
      store,
      "SELECT id, name, level, created_at, last_access, favourite, image, comment FROM players WHERE id = ?",
      player);
  if (!row.next()) return nullptr;
  return {{"user_id", row.number(0)},
          {"name", row.text(1)},
          {"level", row.number(2)},
          {"created_at", row.number(3)},
          {"lastAccess", row.number(4)},
          {"faviorMonster", row.text(5)},
          {"profilImage", row.text(6)},
          {"profilComment", row.text(7)},
          {"friend_flag", false},
          {"friend_request_flag", false},
          {"friend_requested_flag", false},
          {"is_new", false},
          {"contribution", 0},
          {"relationids", nullptr}};
}

Json ownProfilOf(Store& store, std::int64_t player) {
  // Starting from an empty object makes a player without linked accounts get `{}` here, where
  // profilOf() alone would leave null.
  Json profil = profilOf(store, player), relations = emptyObject();
  for (Query row(store, "SELECT kind, account FROM relations WHERE player = ?", player); row.next();)
    relations[row.text(0)] = row.text(1);
  profil["relationids"] = relations;
  return profil;
}

Json profilSeenBy(Call& call, std::int64_t other) {
  Json profil = profilOf(call.store, other);
  // ?1 is the calling player and ?2 the other one. The last two lookups are the same question with
  // the roles swapped, which tells a request in one direction from one in the other. A SELECT of
  // EXISTS yields exactly one row even when nothing matches, so next() needs no check.
  Query row(call.store,
            "SELECT EXISTS(SELECT 1 FROM friends WHERE player = ?1 AND other = ?2),"
            " EXISTS(SELECT 1 FROM requests WHERE player = ?1 AND other = ?2),"
            " EXISTS(SELECT 1 FROM requests WHERE player = ?2 AND other = ?1)",
            call.player, other);
  row.next();
  profil["friend_flag"] = row.flag(0);
  profil["friend_request_flag"] = row.flag(1);
  profil["friend_requested_flag"] = row.flag(2);
  return profil;
}

// Charged and free diamonds are stored apart and the total is derived: 120 charged and 30 free
// give 150.
Json currencyOf(Store& store, std::int64_t player) {
  Query row(store, "SELECT diamonds_charged, diamonds_free FROM players WHERE id = ?", player);
  row.next();
  return {{"total", row.number(0) + row.number(1)}, {"charged", row.number(0)}, {"free", row.number(1)}};
}

std::int64_t monsterPointsOf(Call& call) {
  return call.store.number(0, "SELECT monster_points FROM players WHERE id = ?", call.player);
}

Json stepsOf(Store& store, std::int64_t player) {
  Json steps = emptyObject();
  // Pushing a pair of name and value onto an object adds a member. This is why `steps` must start
  // as an empty object: on a null value the same push would build an array of pairs.
  for (Query row(store, "SELECT name, value FROM steps WHERE player = ?", player); row.next();)
    steps.push_back({row.text(0), row.number(1)});
  return steps;
}

// With `only` at 0 the second condition holds for every row, so the whole collection is returned.
// Any other number limits the result to that monster, and the array is empty if the player does
// not own it.
Json monstersOf(Store& store, std::int64_t player, std::int64_t only) {
  Json monsters = Json::array();
  for (Query row(store,
                 "SELECT id, type, uuid, level, exp, askill_level, askill_exp, created_at, favorite"
                 " FROM monsters WHERE player = ?1 AND (?2 = 0 OR id = ?2) ORDER BY id",
                 player, only);
       row.next();) {
    monsters.push_back({{"monster_id", row.number(0)},
                        {"monster_type", row.text(1)},
                        {"monster_uuid", row.text(2)},
                        {"state", "DEFAULT"},
                        {"level", row.number(3)},
                        {"exp", row.number(4)},
                        {"askill_level", row.number(5)},
                        {"askill_exp", row.number(6)},
                        {"create_date", row.number(7)},
                        {"favorite", row.flag(8)}});
  }
  return monsters;
}

Json decksOf(Store& store, std::int64_t player) {
  Json decks = Json::array();
  for (Query row(store,
                 // Teams of an older world have no threshold: they get the lowest.
                 "SELECT number, name, autoskill, autoheal, max(autoheal_threshold, 20), heal_item"
                 " FROM teams WHERE player = ? ORDER BY number",
                 player);
       row.next();) {
    std::array<Json, slots> members;  // an empty slot is null
    // Runs once for each team, with the team's number from the outer row. Only occupied slots have
    // a row here, so the array is filled by slot number and not in the order of the rows; a team
    // with members in slots 0 and 3 keeps null in 1, 2 and 4.
    for (Query member(store,
                      "SELECT slot, uuid FROM members JOIN monsters ON monsters.id = monster"
                      " WHERE members.player = ? AND team = ?",
                      player, row.number(0));
         member.next();)
      members.at(static_cast<std::size_t>(member.number(0))) = member.text(1);
    decks.push_back({{"deck_no", row.number(0)},
                     {"deck_name", row.text(1)},
                     {"members", members},
                     {"autoskill", row.flag(2)},
                     {"autoheal", row.flag(3)},
                     {"autoheal_threshold", row.number(4)},
                     {"heal_item_id", row.isNull(5) ? Json() : Json(row.text(5))}});
  }
  return decks;
}

Json selectedDecksOf(Store& store, std::int64_t player) {
  Query row(store, "SELECT mapbattle_deck, nest_deck, portal_boss_deck FROM players WHERE id = ?", player);
  row.next();
  return {
      {"mapbattle_deck", row.number(0)}, {"nest_deck", row.number(1)}, {"portal_boss_deck", row.number(2)}};
}

// When `only` names a monster, the list holds just its entry, or nothing if the player has none.
Json bookOf(Store& store, std::int64_t player, const std::string& only) {
  Json entries = Json::array();
  for (Query row(store,
                 "SELECT monster, owned, viewed, owned_at, highest_level"
                 " FROM book WHERE player = ?1 AND (?2 = '' OR monster = ?2)",
                 player, only);
       row.next();) {
    entries.push_back({{"monsterID", row.text(0)},
                       {"getMonster", row.flag(1)},
                       {"viewMonster", row.flag(2)},
                       {"getTime", row.number(3)},
                       {"highestLevel", row.number(4)}});
  }
  return {{"monsterBookList", entries}};
}

// The meaning of `value` depends on the caller: itemsOf() and updatesOf() pass the number owned,
// giveDroppedItems() the number just gained.
Json itemOf(const Item& item, std::int64_t count) {
  return {{"item_category", item.category}, {"item_id", item.id}, {"item_uuid", nullptr}, {"value", count}};
}

Json itemsOf(Store& store, std::int64_t player) {
  Json items = Json::array();
  for (Query row(store, "SELECT category, item, count FROM items WHERE player = ? AND count > 0", player);
       row.next();)
    items.push_back(itemOf({row.number(0), row.text(1)}, row.number(2)));
  return items;
}

// A member appears only if something of its kind has changed, so an unchanged call returns an
// empty object. The arrays come into being with the first push_back().
Json updatesOf(Call& call) {
  const Changes& changes = call.changes;
  Json updates = emptyObject();
  // at(0) throws when the monster is no longer in the table, so a monster that is removed during
  // the call must not stay in `changes.monsters`.
  for (const std::int64_t id : changes.monsters)
    updates["updated_monsters"].push_back(monstersOf(call.store, call.player, id).at(0));
  if (!changes.deletedMonsters.empty()) updates["deleted_monsters"] = changes.deletedMonsters;
  if (changes.teams) updates["updated_decks"] = decksOf(call.store, call.player);
  for (const std::string& monster : changes.book)
    updates["updated_book"].push_back(bookOf(call.store, call.player, monster).at("monsterBookList").at(0));
  // Unlike itemsOf(), this also sends a count of 0, which tells the game that an item is used up.
  for (const Item& item : changes.items)
    updates["updated_items"].push_back(itemOf(item, countOf(call, item)));
  if (changes.player) updates["updated_userdata"] = userInfoOf(call.store, call.player);
  if (changes.currency) updates["updated_currency"] = currencyOf(call.store, call.player);
  return updates;
}

Json trophiesOf(Store& store, std::int64_t player) {
  Json trophies = Json::array();
  for (Query row(store, "SELECT trophy FROM trophies WHERE player = ?", player); row.next();)
    trophies.push_back(std::to_string(row.number(0)));
  return trophies;
}

// The result is nested by level and then by minutes, with both as text because JSON keys are
// strings. A score for level 3 and 10 minutes is found under "3", then "10", as a list with a
// single entry.
Json nestRecordsOf(Store& store, std::int64_t player) {
  Json records = emptyObject();
  for (Query row(store, "SELECT level, minutes, score FROM nest_records WHERE player = ?", player);
       row.next();) {
    records[std::to_string(row.number(0))][std::to_string(row.number(1))] =
        Json::array({{{"user_id", player}, {"score", row.number(2)}, {"profil", profilOf(store, player)}}});
  }
  return records;
}
