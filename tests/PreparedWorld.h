#pragma once
#include <SQLiteCpp/SQLiteCpp.h>
#include <sqlite3.h>

#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "tests/ServerProgram.h"

// Gives the newest player on the running server what would take weeks of play, directly in its database. The
// game sees the changes when it next loads the player, so use this before going home:
//
//   PreparedWorld(server).monsters(500).coins(90000).item("303", 5).level(20);
//   goHome();
class PreparedWorld {
 public:
  explicit PreparedWorld(const ServerProgram& server)
      : world_(server.folder / "state", SQLite::OPEN_READWRITE, 5000),
        player(world_.execAndGet("SELECT max(id) FROM players").getInt64()) {
    world_.createFunction("now", 0, false, nullptr, [](sqlite3_context* call, int, sqlite3_value**) {
      sqlite3_result_int64(call, Orvane::Util::UnixNow());
    });
  }

  PreparedWorld& coins(int count) { return set("money", count); }
  PreparedWorld& medals(int count) { return set("medal", count); }
  PreparedWorld& diamonds(int count) { return set("diamonds_free", count); }
  PreparedWorld& level(int level) { return set("level", level); }
  PreparedWorld& set(const std::string& column, std::int64_t value) {  // a column of the table "players"
    return sql("UPDATE players SET " + column + " = ?2 WHERE id = ?1", value);
  }
  PreparedWorld& item(const std::string& id, int count) {
    return sql("REPLACE INTO items(player, category, item, count) VALUES(?1, ?2, ?3, ?4)",
               static_cast<int>(game().master.dicItemInfo->at(id).itemCategory), id, count);
  }

  // Adds monsters of one type, which normal play would merge into one. The box and the monster book grow with
  // them.
  PreparedWorld& monster(const std::string& id, int level = 1, int count = 1) {
    for (int i = 0; i < count; ++i)
      sql("INSERT INTO monsters(player, uuid, type, level, created_at) VALUES(?1, lower(hex(randomblob(16))),"
          " ?2, ?3, (SELECT max(created_at) + 1 FROM monsters))",
          id, level);
    sql("INSERT INTO book(player, monster, owned, viewed, highest_level) VALUES(?1, ?2, 1, 1, ?3)"
        " ON CONFLICT DO UPDATE SET owned = 1, highest_level = max(highest_level, ?3)",
        id, level);
    return sql(
        "UPDATE players SET"
        " max_monsters = max(max_monsters, (SELECT count(*) FROM monsters WHERE player = ?1)) WHERE id = ?1");
  }
  // Adds this many monsters, of all types in turn and of different levels.
  PreparedWorld& monsters(int count) {
    SQLite::Transaction all(world_);
    const auto& kinds = *game().master.dicMonster;
    auto kind = kinds.begin();
    for (int i = 0; i < count; ++i) {
      if (++kind == kinds.end()) kind = kinds.begin();
      monster(kind->first, 1 + i * 7 % kind->second.levelMax);
    }
    all.commit();
    return *this;
  }
  // Puts the first five monsters of the box into the first team.
  PreparedWorld& fullTeam() {
    return sql(
        "REPLACE INTO members(player, team, slot, monster)"
        " SELECT ?1, 0, row_number() OVER (ORDER BY id) - 1, id FROM monsters"
        " WHERE player = ?1 ORDER BY id LIMIT 5");
  }

  // Gives the player this many teams; new ones hold the oldest monster.
  PreparedWorld& teams(int count) {
    for (int number = 1; number < count; ++number) {
      sql("INSERT INTO teams(player, number, name) VALUES(?1, ?2, 'チーム' || (?2 + 1))", number);
      sql("INSERT INTO members(player, team, slot, monster)"
          " SELECT ?1, ?2, 0, min(id) FROM monsters WHERE player = ?1",
          number);
    }
    return *this;
  }

  // Runs any other SQL: ?1 is the player, the values begin at ?2, and now() is the game's time.
  template <class... Values>
  PreparedWorld& sql(const std::string& statement, const Values&... values) {
    SQLite::Statement run(world_, statement);
    int place = 1;
    run.bind(place, player);
    (run.bind(++place, values), ...);
    run.exec();
    return *this;
  }

 private:
  SQLite::Database world_;

 public:
  const std::int64_t player;
};
