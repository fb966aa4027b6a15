#include "server/world/Upgrades.h"

#include <iterator>
#include <stdexcept>

#include "server/world/Schema.h"

namespace {

// All changes since the base schema, in order; new worlds take every step too. Each step runs once,
// completely or not at all, with foreign keys off. Never change a step that is on main, because worlds have
// taken it: add a new step at the end.
constexpr const char* steps[] = {
    // Indexes, so that a query for a player's own rows never reads the rows of all players.
    R"(DROP INDEX shares_by;
       CREATE INDEX shares_by ON shares(player, other, visited_at, time);
       DROP INDEX fights_at;
       CREATE INDEX fights_at ON fights(portal, finished_at, end_at);
       CREATE INDEX players_by_access ON players(last_access);)",

    // Repeated sign-ups only find accounts that nobody has logged in to. Logs without a login are counted. A
    // victory over a rare monster also counts as a victory. A fighter's calls are assigned to the stay in
    // which they were made.
    R"(UPDATE players SET made_by = NULL;
       CREATE INDEX logs_of ON logs(player);
       INSERT INTO counters(player, name, value) SELECT player, 'win', value FROM counters WHERE name = 'rare_win'
         ON CONFLICT DO UPDATE SET value = value + excluded.value;
       ALTER TABLE fighters ADD COLUMN entered TEXT NOT NULL DEFAULT '';)",

    // Keeps the number of victories for good, so that old fights can be deleted. Honours depend on the
    // victories and visits of a week.
    R"(CREATE TABLE victories(
         player INTEGER NOT NULL REFERENCES players(id),
         portal INTEGER NOT NULL,
         type INTEGER NOT NULL,
         times INTEGER NOT NULL,
         week INTEGER NOT NULL DEFAULT 0,       -- of the latest one
         week_times INTEGER NOT NULL DEFAULT 0, -- in that week
         PRIMARY KEY(player, portal, type)
       ) STRICT, WITHOUT ROWID;
       INSERT INTO victories(player, portal, type, times)
         SELECT player, portal, type, count(*) FROM fights JOIN fighters ON fight = fights.id
         WHERE remain_hp = 0 AND damage > 0 AND challenges > 0 GROUP BY player, portal, type;
       ALTER TABLE visits ADD COLUMN week INTEGER NOT NULL DEFAULT 0;
       ALTER TABLE visits ADD COLUMN week_times INTEGER NOT NULL DEFAULT 0;)",

    // One row for each player and portal that friends have shown to the player, however often they did. The
    // server's own players, whose ids are below the first real one, get no rows. The time when they last
    // showed something is stored with the friendship.
    R"(ALTER TABLE friends ADD COLUMN shown_at INTEGER NOT NULL DEFAULT 0;
       UPDATE friends SET shown_at = ifnull((SELECT max(time) FROM shares
         WHERE shares.other = friends.player AND shares.player = friends.other), 0) WHERE other <= 100000;
       CREATE TABLE new_shares(
         id INTEGER PRIMARY KEY AUTOINCREMENT,
         portal INTEGER NOT NULL,
         player INTEGER NOT NULL REFERENCES players(id), -- who showed it last
         other INTEGER NOT NULL REFERENCES players(id),
         time INTEGER NOT NULL,
         ends_at INTEGER NOT NULL,
         visited_at INTEGER NOT NULL DEFAULT 0,
         cooldown_to INTEGER NOT NULL DEFAULT 0,
         UNIQUE(other, portal)
       ) STRICT;
       INSERT INTO new_shares(id, portal, player, other, time, ends_at, visited_at, cooldown_to)
         SELECT id, portal, player, other, time, time + iif(visited_at > 0, 30, 1) * 86400, visited_at, cooldown_to
         FROM shares
         WHERE other > 100000 AND time + iif(visited_at > 0, 30, 1) * 86400 > (SELECT max(time) FROM shares)
         ORDER BY id
         ON CONFLICT(other, portal) DO UPDATE SET player = excluded.player, time = excluded.time,
           ends_at = max(ends_at, excluded.ends_at), visited_at = max(visited_at, excluded.visited_at),
           cooldown_to = max(cooldown_to, excluded.cooldown_to);
       DROP TABLE shares;
       ALTER TABLE new_shares RENAME TO shares;
       CREATE INDEX shares_with ON shares(other, time);
       CREATE INDEX shares_by_end ON shares(ends_at);)",

    // Indexes for the daily sweep, which looks for old rows.
    R"(ALTER TABLE sessions ADD COLUMN used_at INTEGER NOT NULL DEFAULT 0;
       UPDATE sessions SET used_at = max(opened_at, ifnull((SELECT value FROM counters
         WHERE counters.player = sessions.player AND name = 'neighbours_met'), 0));
       CREATE INDEX sessions_by_use ON sessions(used_at);
       CREATE INDEX fights_by_end ON fights(end_at);
       CREATE INDEX presents_by_end ON presents(expire_at);
       CREATE INDEX logs_by_time ON logs(time);)",

    // For boxes that all players share.
    "CREATE INDEX box_prizes_taken ON box_prizes(prize);",

    // Whether the player who was asked has seen the request.
    "ALTER TABLE requests ADD COLUMN seen INTEGER NOT NULL DEFAULT 0;",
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
  // Some early worlds have the base version's number but other tables.
  if (!isNew && (version < baseVersion || (version == baseVersion && tablesOf(database) != baseTables())))
    throw std::runtime_error(file +
                             " is no world that this server can carry over; without it a new one begins");

  // With a write-ahead log, a commit is safe as soon as the system has taken it, even if this program
  // crashes.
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
