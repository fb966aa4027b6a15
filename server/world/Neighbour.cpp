/*
 * Writes the server's own players from a content table into the players table at each call, and
 * returns them as plain values. Each row is first inserted if it is missing and then updated, so
 * edits to the content reach worlds that already exist. It is all one transaction. Rows of
 * neighbours that are gone from the table stay in the store.
 */
#include "server/world/Neighbour.h"

#include "server/world/Secrets.h"

std::vector<Neighbour> settleNeighbours(Store& store, const Table& table, std::int64_t now) {
  std::vector<Neighbour> neighbours;
  Transaction transaction(store);
  for (const Table::Row& row : table) {
    const Neighbour one{row.number("id"),     row.number("level"),  row.number("rises"),
                        row.number("sleeps"), row.real("latitude"), row.real("longitude")};
    // The account seems older the higher its level: at level 10 it was created 30 days ago. On a
    // conflict nothing is written, so an existing neighbour keeps its login and its day of
    // creation. The random login is handed to nobody.
    store.run(
        "INSERT INTO players(id, login, created_at, last_access, friends_max)"
        " VALUES(?1, ?2, ?3 - ?4 * 86400, ?3, 1000000) ON CONFLICT(id) DO NOTHING",
        one.id, randomText(16), now, one.level * 3);
    // In SQLite a plain ? takes the number after the highest one used so far. Name and comment are
    // therefore 1 and 2, and the id at the end is 5, after ?3 and ?4 have each been used twice.
    store.run(
        "UPDATE players SET name = ?, comment = ?, favourite = ?3, image = 'monster:' || ?3, level = ?4,"
        " portal_access_level = ?4 WHERE id = ?",
        row.text("name"), row.text("comment"), row.text("monster"), one.level, one.id);
    neighbours.push_back(one);
  }
  transaction.commit();
  return neighbours;
}
