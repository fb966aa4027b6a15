/*
 * Keeps the teams of a player, numbered from 0 without gaps, each with five slots for monsters.
 * The server adds teams up to a given count, and the game may only replace the contents of those
 * that exist. Saving deletes the rows of the sent teams, inserts them anew with checks on the way,
 * and then stores which team is selected for which kind of battle.
 */
#include <algorithm>
#include <set>

#include "server/rules/Grants.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::size_t mostTeams = 3, slots = 5;

std::int64_t teamsOf(Call& call) {
  return call.store.number(0, "SELECT count(*) FROM teams WHERE player = ?", call.player);
}

std::string plainName(std::int64_t number) { return "チーム" + std::to_string(number + 1); }

void saveTeam(Call& call, std::int64_t number, const Json& deck) {
  // A missing name is replaced by the team's number. An empty name was chosen by the player.
  const auto named = deck.find("deck_name");
  const std::string name =
      named == deck.end() || named->is_null() ? plainName(number) : textOf(deck, "deck_name", 200);
  // A name that visiblePartOf would change is refused, not corrected.
  if (visiblePartOf(name) != name) throw Refusal(Code::refused, "this name cannot be used");
  const std::int64_t threshold = numberOf(deck, "autoheal_threshold", 20, 80);
  if (threshold % 20 != 0) throw Refusal(Code::refused, "a team heals below 20, 40, 60 or 80 per cent");
  const std::string healItem = textOf(deck, "heal_item_id", 32);
  // This is a plain INSERT, so saveDecks has to delete the old row first. An empty heal item is
  // stored as NULL.
  call.store.run(
      "INSERT INTO teams(player, number, name, autoskill, autoheal, autoheal_threshold, heal_item)"
      " VALUES(?, ?, ?, ?, ?, ?, nullif(?, ''))",
      call.player, number, name, flagOf(deck, "autoskill"), flagOf(deck, "autoheal"), threshold, healItem);

  const auto members = deck.find("members");
  if (members == deck.end() || !members->is_array() || members->size() != slots)
    throw Refusal(Code::refused, "a team has five slots");
  std::set<std::string> placed;
  for (std::size_t slot = 0; slot < slots; ++slot) {
    const Json& member = (*members)[slot];
    // An empty slot is skipped but keeps its place, so the members after it don't move up.
    if (member.is_null() || member == "") continue;
    if (!member.is_string()) throw Refusal(Code::refused, "a member of a team is named by a text");
    const auto& uuid = member.get_ref<const std::string&>();
    if (!placed.insert(uuid).second) throw Refusal(Code::refused, "a monster stands in a team only once");
    // The SELECT yields a row only when the uuid belongs to a monster of this player, so 0
    // inserted rows mean an unknown monster or someone else's.
    if (call.store.run("INSERT INTO members(player, team, slot, monster)"
                       " SELECT player, ?, ?, id FROM monsters WHERE uuid = ? AND player = ?",
                       number, static_cast<std::int64_t>(slot), uuid, call.player) != 1)
      throw Refusal(Code::refused, "a member of a team is none of the player's monsters");
  }
  if (placed.empty()) throw Refusal(Code::refused, "a team has at least one member");
}

}  // namespace

void grantTeams(Call& call, std::int64_t count) {
  // The number of teams is also the next free number. With 1 team and a count of 5, teams 1 and 2
  // are added; a player who has enough gets none.
  for (std::int64_t number = teamsOf(call); number < std::min<std::int64_t>(count, mostTeams); ++number) {
    call.store.run("INSERT INTO teams(player, number, name, autoheal_threshold) VALUES(?, ?, ?, 20)",
                   call.player, number, plainName(number));
    // A new team starts with one monster in slot 0: one of the favourite type if there is any, and
    // among equals the one with the lowest id. Without monsters the team stays empty.
    call.store.run(
        "INSERT INTO members(player, team, slot, monster) SELECT player, ?, 0, monsters.id"
        " FROM monsters JOIN players ON players.id = player WHERE player = ?"
        " ORDER BY type = favourite DESC, monsters.id LIMIT 1",
        number, call.player);
    call.changes.teams = true;
  }
}

Json loadDecks(Call& call) {
  return {{"monsters", monstersOf(call.store, call.player)},
          {"decks", decksOf(call.store, call.player)},
          {"selected_decks", selectedDecksOf(call.store, call.player)}};
}

// The game sends all its teams at once, in the order of their numbers. Only the server adds teams; a team
// that the game does not know yet is kept.
Json saveDecks(Call& call) {
  const Json& decks = call.list("decks", mostTeams);
  if (decks.empty()) throw Refusal(Code::refused, "a player has at least one team");
  // Taken before the deletion, so it also covers teams that the game did not send. With 3 teams
  // stored and 2 sent, teams 0 and 1 are replaced, team 2 is kept, and each of the three may be
  // selected.
  const std::int64_t last = teamsOf(call) - 1;
  if (std::ssize(decks) > last + 1) throw Refusal(Code::refused, "the player has not so many teams");
  call.store.run("DELETE FROM teams WHERE player = ? AND number < ?", call.player,
                 static_cast<std::int64_t>(decks.size()));
  std::int64_t number = 0;
  for (const Json& deck : decks) saveTeam(call, number++, deck);

  const Json& selected = call.object("selected_decks");
  call.store.run("UPDATE players SET mapbattle_deck = ?, nest_deck = ?, portal_boss_deck = ? WHERE id = ?",
                 numberOf(selected, "mapbattle_deck", 0, last), numberOf(selected, "nest_deck", 0, last),
                 numberOf(selected, "portal_boss_deck", 0, last), call.player);
  return loadDecks(call);
}
