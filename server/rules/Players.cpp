/*
 * Answers the calls with which players load and save their own data: account, profile, options,
 * steps and currency. The loading functions assemble their replies from records in the store, and
 * all writes go to rows of the calling player. saveProfil compares what it gets with the stored
 * profile, so that most checks concern changed values alone. Options are kept as one JSON text in
 * the player's row, whereas steps have a row each and are replaced as a whole.
 */
#include <algorithm>

#include "server/rules/Records.h"
#include "server/rules/Rules.h"
#include "server/rules/Wording.h"

namespace {

// The functions that the game may offer: install tracking, the offer wall and its kit, the step meter.
constexpr std::int64_t offeredFunctions = 1 | 16 | 32 | 65536;

// The first two limits are compared with what unitsOf returns; mostSteps limits the number of
// entries in one call of saveSteps.
constexpr std::size_t longestName = 12, longestComment = 200, mostSteps = 1000;

// Removes one leading space per round, which may be an ordinary, a no-break or an ideographic one,
// and calls itself with the rest. An ordinary space followed by an ideographic one ends as empty
// text and is blank; " a" stops at "a" and is not. The whole encoded character is removed, so the
// rest is never cut inside one.
bool isBlank(std::string_view text) {
  constexpr std::string_view spaces[] = {" ", "\u00a0", "\u3000"};
  const auto space = std::ranges::find_if(spaces, [text](auto one) { return text.starts_with(one); });
  return text.empty() || (space != std::end(spaces) && isBlank(text.substr(space->size())));
}

// Checks a favourite monster and a profile picture, because the games of all other players load them.
void checkLooks(Call& call, const Json& stored, const std::string& favourite, const std::string& image) {
  // An empty id passes, so that a player can do without a favourite.
  const auto isMonster = [&call](const std::string& id) {
    return id.empty() || call.world.masters.table("monster").findRow("id", id);
  };
  if (stored["faviorMonster"] != favourite && !isMonster(favourite))
    throw Refusal(Code::refused, "there is no such monster");
  // No picture, or the one already stored, needs no check. Returning here for an empty text also
  // keeps image.size() - 1 below from wrapping around.
  if (image.empty() || stored["profilImage"] == image) return;
  // "monster:12" has its colon at 7 and is split into the kind "monster" and the id "12".
  const std::size_t colon = std::min(image.find(':'), image.size() - 1);
  const std::string kind = image.substr(0, colon), id = image.substr(colon + 1);
  // An account's picture is accepted only if its id is the one stored for that service. The test
  // with contains has to come first, because reading a missing key of a constant Json is
  // undefined.
  const bool isAccount = (kind == "twitter" || kind == "facebook") && stored["relationids"].contains(kind) &&
                         stored["relationids"][kind] == id;
  if (kind == "monster" ? !isMonster(id) : !isAccount)
    throw Refusal(Code::refused, "this picture cannot be used");
}

}  // namespace

Json loadUser(Call& call) {
  // The time of access is written before the records are read, so the reply is built from the
  // updated row.
  call.store.run("UPDATE players SET last_access = ? WHERE id = ?", call.now, call.player);
  return {{"user_info", userInfoOf(call.store, call.player)},
          {"profil", ownProfilOf(call.store, call.player)},
          {"currency", currencyOf(call.store, call.player)},
          {"monsters", monstersOf(call.store, call.player)},
          {"decks", decksOf(call.store, call.player)},
          {"selected_decks", selectedDecksOf(call.store, call.player)},
          {"books", bookOf(call.store, call.player)},
          {"items", itemsOf(call.store, call.player)},
          {"trophy", trophiesOf(call.store, call.player)},
          {"nest_my_record", nestRecordsOf(call.store, call.player)},
          {"client_functions", offeredFunctions}};
}

Json loadProfil(Call& call) { return {{"profil", ownProfilOf(call.store, call.player)}}; }

// Values that are already stored are accepted, except for a blank name. Otherwise a player whose name is refused
// by now could change nothing else.
Json saveProfil(Call& call) {
  // All checks run before the single UPDATE, so a refused call changes nothing in the profile.
  const Json stored = ownProfilOf(call.store, call.player);
  const std::string name = call.text("name", 200), comment = call.text("profilComment", 2000);
  if (isBlank(name) ||
      (stored["name"] != name && (unitsOf(name) > longestName || !mayBeRead(call, name, Written::name))))
    throw Refusal(Code::nameRefused, "this name cannot be used");
  if (stored["profilComment"] != comment &&
      (unitsOf(comment) > longestComment || !mayBeRead(call, comment, Written::comment)))
    throw Refusal(Code::commentRefused, "this comment cannot be used");
  const std::string favourite = call.text("faviorMonster", 32), image = call.text("profilImage", 200);
  checkLooks(call, stored, favourite, image);
  call.store.run("UPDATE players SET name = ?, comment = ?, favourite = ?, image = ? WHERE id = ?", name,
                 comment, favourite, image, call.player);
  return emptyObject();
}

Json loadOptions(Call& call) {
  Query row(call.store, "SELECT options FROM players WHERE id = ?", call.player);
  row.next();
  // The column is null until the player first saves options; until then the defaults below apply.
  // Saved text is returned just as saveOptions wrote it.
  if (!row.isNull(0)) return Json::parse(row.text(0));
  return {{"se_volume", 100}, {"se_state", true},   {"bg_volume", 100},
          {"bg_state", true}, {"push_onoff", true}, {"share_auto", true}};
}

Json saveOptions(Call& call) {
  // Built from these six members instead of storing what the game sent, so nothing else gets into
  // the column. sharesByItself in Portals.cpp reads "share_auto" from the stored text, so that
  // name has to stay the same in both places.
  const Json options = {
      {"se_volume", call.number("se_volume", 0, 100)}, {"se_state", call.flag("se_state")},
      {"bg_volume", call.number("bg_volume", 0, 100)}, {"bg_state", call.flag("bg_state")},
      {"push_onoff", call.flag("push_onoff")},         {"share_auto", call.flag("share_auto")}};
  call.store.run("UPDATE players SET options = ? WHERE id = ?", options.dump(), call.player);
  return emptyObject();
}

Json loadSteps(Call& call) { return {{"user_steps", stepsOf(call.store, call.player)}}; }

Json saveSteps(Call& call) {
  const Json& steps = call.object("steps");
  if (steps.size() > mostSteps) throw Refusal(Code::refused, "too many steps");
  // The call replaces the whole set: if "a" and "b" are stored and the call names just "b", then
  // "a" is gone afterwards.
  call.store.run("DELETE FROM steps WHERE player = ?", call.player);
  for (const auto& step : steps.items()) {
    // The size is in bytes, so a name in Japanese reaches the limit with far fewer than 64
    // characters.
    if (step.key().size() > 64) throw Refusal(Code::refused, "the name of a step is too long");
    call.store.run("INSERT OR REPLACE INTO steps(player, name, value) VALUES(?, ?, ?)", call.player,
                   step.key(), numberOf(steps, step.key().c_str(), INT32_MIN, INT32_MAX));
  }
  return emptyObject();
}

Json loadCurrency(Call& call) {
  Query row(call.store, "SELECT money, medal FROM players WHERE id = ?", call.player);
  row.next();
  return {
      {"currency", currencyOf(call.store, call.player)}, {"money", row.number(0)}, {"medal", row.number(1)}};
}

// An empty answer: the game only wants the notices that come with every reply.
Json checkBadge(Call&) { return emptyObject(); }
