#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::size_t mostEntries = 5000;

}  // namespace

Json loadBook(Call& call) { return {{"books", bookOf(call.store, call.player)}}; }

// Stores which entries of the monster book the player has looked at. Everything else in the book is known to
// the server.
Json saveBook(Call& call) {
  const Json& book = call.object("user_monster_book");
  const auto entries = book.find("monsterBookList");
  if (entries == book.end() || !entries->is_array() || entries->size() > mostEntries)
    throw Refusal(Code::refused, "monsterBookList is no list of monsters");
  for (const Json& entry : *entries) {
    call.store.run("UPDATE book SET viewed = ? WHERE player = ? AND monster = ?",
                   flagOf(entry, "viewMonster"), call.player, textOf(entry, "monsterID", 32));
  }
  return loadBook(call);
}
