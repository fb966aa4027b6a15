#include "server/world/Upgrades.h"

#include <iterator>
#include <stdexcept>

#include "server/world/Schema.h"

namespace {

// What has changed since the base schema, in this order: a new world takes every step too. Each runs once, whole or
// not at all, with foreign keys off. Once a step is on main it stays as it is, since worlds have taken it; the next
// change is a new step at the end.
constexpr const char* steps[] = {
    // No look at a player's own rows walks through everybody's past.
    R"(DROP INDEX shares_by;
       CREATE INDEX shares_by ON shares(player, other, visited_at, time);
       DROP INDEX fights_at;
       CREATE INDEX fights_at ON fights(portal, finished_at, end_at);
       CREATE INDEX players_by_access ON players(last_access);)",
    // Repeated sign-ups find only accounts that nobody has logged in to. Logs sent without a login are counted. A
    // victory over a rare monster is a victory. A fighter's calls are known by the stay that they belong to.
    R"(UPDATE players SET made_by = NULL;
       CREATE INDEX logs_of ON logs(player);
       INSERT INTO counters(player, name, value) SELECT player, 'win', value FROM counters WHERE name = 'rare_win'
         ON CONFLICT DO UPDATE SET value = value + excluded.value;
       ALTER TABLE fighters ADD COLUMN entered TEXT NOT NULL DEFAULT '';)",
};
constexpr int newestVersion = baseVersion + static_cast<int>(std::size(steps));

std::string tablesOf(SQLite::Database& database) {
  return database
      .execAndGet(
          "SELECT ifnull(group_concat(sql, ';'), '') FROM"
          " (SELECT sql FROM sqlite_schema WHERE name NOT LIKE 'sqlite_%' ORDER BY name)")
      .getString();
}

std::string baseTables() {
  SQLite::Database fresh(":memory:", SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE);
  fresh.exec(baseSchema);
  return tablesOf(fresh);
}

}  // namespace

void bringUpToDate(SQLite::Database& database, const std::string& file) {
  int version = database.execAndGet("PRAGMA user_version").getInt();
  const bool isNew = version == 0 && tablesOf(database).empty();
  if (version > newestVersion) throw std::runtime_error(file + " was made by a newer version of this server");
  // Some early worlds call themselves the base version and are not.
  if (!isNew && (version < baseVersion || (version == baseVersion && tablesOf(database) != baseTables())))
    throw std::runtime_error(file +
                             " is no world that this server can carry over; without it a new one begins");

  // With a write-ahead log a commit is safe as soon as the system has taken it, whatever happens to this
  // program.
  database.exec("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = OFF;");
  if (isNew) {
    database.exec(baseSchema);
    version = baseVersion;
  }
  for (; version < newestVersion; ++version) {
    database.exec("BEGIN IMMEDIATE;" + std::string(steps[version - baseVersion]) +
                  "PRAGMA user_version = " + std::to_string(version + 1) + "; COMMIT;");
  }
}
