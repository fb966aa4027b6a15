#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::size_t mostEntries = 5000;

}  // namespace

Json loadBook(Call& call) { return {{"books", bookOf(call.store, call.player)}}; }

// The game only knows better what the player has looked at; what was owned, and how far it grew, the server
// knows.
Json saveBook(Call& call) {
  const Json& book = call.object("user_monster_book");
  const auto entries = book.find("monsterBookList");
  if (entries == book.end() || !entries->is_array() || entries->size() > mostEntries) {
    throw Refusal(Code::refused, "monsterBookList is no list of monsters");
  }
  for (const Json& entry : *entries) {
    if (!call.world.growth.isSpecies(textOf(entry, "monsterID", 32))) continue;
    call.store.run(
        "INSERT INTO book(player, monster, viewed) VALUES(?, ?, ?)"
        " ON CONFLICT(player, monster) DO UPDATE SET viewed = excluded.viewed",
        call.player, textOf(entry, "monsterID", 32), flagOf(entry, "viewMonster"));
  }
  return loadBook(call);
}
