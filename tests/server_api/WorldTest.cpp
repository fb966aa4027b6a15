/*
 * Runs the real server as a child process and looks at its world from two sides: through the calls
 * of a Game, and through SQLite connections of its own to the database in the program's folder.
 * The upgrade tests kill the server, put an old database in place of the new one and start it
 * again. The other tests move the clock, hold locks, send signals or take away the server's
 * output, and then check what is left. Several depend on the sequence number of a Game: going back
 * by one makes the next call a repetition of the last.
 */
#include <SQLiteCpp/SQLiteCpp.h>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <chrono>
#include <future>
#include <thread>

#include "server/world/Files.h"
#include "tests/server_api/Program.h"

namespace {

// A world from the first version that can be upgraded. The player たろう has won a boss fight at this portal and
// shared the portal with his friend はなこ.
constexpr const char* oldWorld = SOURCE_DIR "/tests/server_api/world-3.sql";
constexpr const char *taro = "d7c034fa6928080eebf4f365cc846d07", *hanako = "d376608c9820bd29c1546794c964e930",
                     *portal = "96374342152";

// The server may hold the same file open, so this connection waits up to 5000 ms for a lock.
// Without OPEN_CREATE a missing file is an error and not an empty world.
SQLite::Database openWorld(const Program& program, int flags = SQLite::OPEN_READWRITE) {
  return SQLite::Database(program.folder / "state", flags, 5000);
}

// Replaces the program's new world by the old one.
void layOldWorld(Program& program, const std::string& change = "") {
  // The server must be gone first, since it would go on writing to the removed files. The -wal
  // file goes with the database, because SQLite could apply what is left in it to the file that
  // takes its place.
  program.kill();
  for (const char* end : {"", "-wal", "-shm"})
    std::filesystem::remove(program.folder / ("state" + std::string(end)));
  // The change runs after the old world's script in the same exec, so it finds the tables filled
  // and has the last word.
  openWorld(program, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE).exec(readFile(oldWorld) + change);
}

// Puts a line break after the first column of each row, so that 2 and 7 become two lines and a
// query without rows gives an empty text.
std::string textOf(const Program& program, const char* query) {
  SQLite::Database world = openWorld(program);
  std::string text;
  for (SQLite::Statement row(world, query); row.executeStep();) text += row.getColumn(0).getString() + "\n";
  return text;
}
// Tables and indexes are compared by the text of their CREATE statements. Automatic indexes have
// no such text and are left out.
constexpr const char* tables = "SELECT sql FROM sqlite_schema WHERE sql IS NOT NULL ORDER BY name";

Json victory(int start) {
  return {
      {"win_or_loose", true},
      {"battle_info",
       {{"battle_type", 1}, {"start_time", start}, {"deck_no", 0}, {"tap_coins", 0}, {"enemy_id", {"11"}}}},
      {"battle_stats", {{"tap_count", 3}, {"askill_count", 1}, {"max_damage", 10}}}};
}

}  // namespace

// This also fails when somebody changes the base schema instead of adding a step.
TEST(World, IsCarriedOverWithAllThatItHolds) {
  Program program;
  // Read while the new world still exists, because layOldWorld() removes it.
  const std::string newTables = textOf(program, tables);
  // This session is 600 seconds old by the server's clock, so the sweep further down has to spare
  // it.
  layOldWorld(program, "INSERT INTO sessions VALUES('of a game that is open', 100001, 1800000000);");
  program.setTime(1800000600);
  program.start();
  EXPECT_EQ(newTables, textOf(program, tables));
  EXPECT_EQ("", textOf(program, "SELECT \"table\" FROM pragma_foreign_key_check"));

  Game one(program), other(program);
  one.uuid = taro, other.uuid = hanako;
  one.login(), other.login();
  EXPECT_EQ("たろう", one.ask("GET", "profils").at("profil").at("name"));
  EXPECT_EQ("はなこ", one.ask("GET", "friends", {{"target_list", 7}, {"count", 20}, {"page", 1}})
                          .at("friends")
                          .at(0)
                          .at("name"));
  EXPECT_EQ(true, one.ask("GET", std::string("v101/portals/") + portal).at("boss_list").at(0).at("finished"));
  const Json shares = other.ask("GET", "v101/portals/share").at("portal_shares");
  ASSERT_EQ(1u, shares.size());
  EXPECT_EQ(portal, shares.at(0).at("info").at("portal_id").dump());

  for (int i = 0; i < 12; ++i) other.ask("GET", "badge");  // meanwhile old sessions are swept away
  EXPECT_EQ("1\n", textOf(program, "SELECT count(*) FROM sessions WHERE token = 'of a game that is open'"));
}

TEST(World, OldVictoriesOverRareMonstersCountAsVictories) {
  Program program;
  // Player 100001 has no row for his victories yet, so his 2 must become a new one. The 3 of
  // player 100002 must be added to his 4.
  layOldWorld(
      program,
      "INSERT INTO counters VALUES(100001, 'rare_win', 2), (100002, 'rare_win', 3), (100002, 'win', 4);");
  program.start();
  EXPECT_EQ("2\n7\n", textOf(program, "SELECT value FROM counters WHERE name = 'win' ORDER BY player"));
}

TEST(World, ThatCannotBeCarriedOverIsTurnedDownAndLeftAlone) {
  Program program;
  // Version 99 is too high, 2 and 0 are too low. The case without seen_at leaves the version as it
  // was, so the number alone must not decide.
  const struct {
    const char *change, *reason;
  } cases[] = {{"PRAGMA user_version = 99;", "newer version"},
               {"PRAGMA user_version = 2;", "no world that"},
               {"ALTER TABLE fighters DROP COLUMN seen_at;", "no world that"},
               {"PRAGMA user_version = 0;", "no world that"}};
  for (const auto& test : cases) {
    layOldWorld(program, test.change);
    const std::string before = readFile(program.folder / "state");
    // The log starts afresh in each round, so that the single line counted below belongs to this
    // start.
    std::filesystem::remove(program.folder / "log");
    EXPECT_THROW(program.start(), std::runtime_error) << test.change;
    EXPECT_NE(std::string::npos, program.log().find(test.reason)) << program.log();
    EXPECT_EQ(1, std::ranges::count(program.log(), '\n')) << program.log();
    EXPECT_EQ(before, readFile(program.folder / "state")) << test.change;
  }
}

// A session that is still in use must be able to repeat its last calls.
TEST(World, DoesNotGrowByWhatIsOver) {
  Program program;
  program.setTime(1800000000);
  Game game = Game::newcomer(program), absent = Game::newcomer(program);
  const auto save = [](Game& by, int value) {
    return by.ask("PUT", "users/steps", {{"steps", {{"Tutorial", value}}}}).dump();
  };
  for (int i = 1; i <= 20; ++i) {
    program.setTime(1800000000 + i);
    save(game, i);
  }
  // The copy logs in for itself, which gives the same player a second session.
  Game second = game;
  second.login();
  EXPECT_EQ("4\n", textOf(program, "SELECT count(*) FROM replies"));
  save(second, 50);
  // Sends the number of the save of 20 again, but with another value. The server must answer with
  // the stored reply and not carry out the 60, so the 50 of the second session stays.
  --game.sequence;
  save(game, 60);
  EXPECT_EQ(50, game.ask("GET", "users/steps").at("user_steps").at("Tutorial"));

  // The recursion yields 1005 rows and the call after it adds another, which must bring the table
  // back to 1000.
  openWorld(program).exec(
      "INSERT INTO logs(time, player, kind)"
      " WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 1005)"
      " SELECT 1800000000, 0, 'system' FROM n");
  Game(program).ask("POST", "logs/system", {{"message", "?"}});
  EXPECT_EQ("1000\n", textOf(program, "SELECT count(*) FROM logs"));

  openWorld(program).exec(
      "INSERT INTO presents(player, category, item, count, message, presented_at, expire_at)"
      " SELECT max(id), 1, '1', 1, 'old', 0, 1800000000 FROM players");
  // The game calls on both days, so its session has to outlast a gap of 20 days, while absent is
  // silent for 40. It calls many times because old rows are swept away bit by bit along with the
  // calls.
  for (const int day : {20, 40}) {
    program.setTime(1800000000 + day * 86400);
    for (int i = 0; i < 20; ++i) game.ask("GET", "badge");
  }
  EXPECT_EQ("0\n0\n", textOf(program,
                             "SELECT count(*) FROM logs UNION ALL"
                             " SELECT count(*) FROM presents WHERE message = 'old'"));
  EXPECT_EQ(209921, absent.status("GET", "users"));
  EXPECT_EQ("1\n", textOf(program, "SELECT count(*) FROM sessions"))
      << "the second device has been away as well";
}

TEST(World, IsWholeWhenTheTerminalOfItsServerWasClosed) {
  const Program program;
  Game::newcomer(program);
  kill(program.id(), SIGHUP);
  siginfo_t end{};
  // WNOWAIT leaves the ended process waitable, so that its Program can still collect it.
  waitid(P_PID, static_cast<id_t>(program.id()), &end, WEXITED | WNOWAIT);
  // SQLite deletes the -wal file when the last connection is closed properly, so its absence shows
  // an orderly end.
  EXPECT_FALSE(std::filesystem::exists(program.folder / "state-wal"));
}

TEST(World, SurvivesAServerWithoutStandardOutput) {
  Program program;
  Game game = Game::newcomer(program);
  program.kill();
  // Twice, because the log that was left by kill() would mend the file. The server takes no notice of the signal
  // before it has said that it is ready.
  for (const char* start : {"first", "second"}) {
    // Each round needs a new file, because the loop below takes a file with content as the sign
    // that the server is ready.
    const std::string begun = program.folder / start;
    const std::string server = BUILD_DIR "/orvane-server --state " + (program.folder / "state").string() +
                               " --data " + (program.folder / "data").string() + " --trust-file " + begun;
    // With descriptor 1 closed, the next file to be opened gets that number. If that were the
    // database, lines meant for the output would land in it. The kill -0 ends the loop when the
    // server has died, and wait keeps the next round from starting too early.
    std::system(
        (server + " >&- & while kill -0 $! && [ ! -s " + begun + " ]; do sleep 0.01; done; kill $!; wait")
            .c_str());
  }
  program.start();
  game.login();
}

TEST(World, KeepsItsTablesWhileAnUpdateChangesTheirFiles) {
  const Program program;
  const std::filesystem::path tables = program.own("server") / "masters";
  Game game = Game::newcomer(program);
  // The new article sells the new item 599, so a server that read just the shop's file again would
  // meet an item it does not know. Both streams are temporaries, which write their line to the
  // file at the end of the statement.
  std::ofstream(tables / "item.tsv", std::ios::app) << "599\t17\tあたらしいくすり\t99\n";
  std::ofstream(tables / "shop_item.tsv", std::ios::app) << "4099\t4\t17\t599\t1\t0\t0\t1\t1\t9\t\t\n";
  game.ask("GET", "shop");
}

TEST(World, GoesOnWhenNobodyReadsTheLogOfItsServer) {
  Program program;
  program.kill();
  const std::filesystem::path log = program.folder / "log";
  std::filesystem::remove(log);
  mkfifo(log.c_str(), 0600);
  // O_NONBLOCK lets this succeed before there is a writer. The reader has to come before the
  // start, since opening a pipe for writing normally waits for one.
  const int reader = open(log.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
  fcntl(reader, F_SETPIPE_SZ, 4096);
  program.start();
  Game game = Game::newcomer(program);
  for (int i = 0; i < 100; ++i) game.status("GET", "nonsense");  // each writes a line
  kill(program.id(), SIGTERM);
  siginfo_t end{};
  // Gives the server about 10 seconds, 100 times 100 ms. With WNOHANG si_pid stays 0 as long as
  // the process has not ended.
  for (int i = 0; i < 100 && end.si_pid == 0; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    waitid(P_PID, static_cast<id_t>(program.id()), &end, WEXITED | WNOHANG | WNOWAIT);
  }
  EXPECT_NE(0, end.si_pid) << "the server waits for a reader";
  EXPECT_FALSE(std::filesystem::exists(program.folder / "state-wal"));
  // Closed last, because without a reader the server's writes would fail instead of getting stuck.
  close(reader);
}

TEST(World, HasOneServerAtATime) {
  Program program;
  Game game = Game::newcomer(program);
  try {
    const Program second({"--state", program.folder / "state"});
    FAIL() << "a second server runs on the same world";
  } catch (const std::runtime_error& refusal) {
    EXPECT_NE(std::string::npos, std::string(refusal.what()).find("another server is running on"));
  }
  game.ask("GET", "users");
}

TEST(World, WaitsForALockAndCarriesOutLaterWhatCouldNotBeWritten) {
  Program program;
  Game game = Game::newcomer(program);
  SQLite::Database world = openWorld(program);
  // Takes the write lock at once and gives it back from another thread. The result must be kept in
  // a variable: the destructor of a future from std::async waits for its thread, so the end of the
  // block is also the end of the lock.
  const auto lockFor = [&world](int milliseconds) {
    world.exec("BEGIN IMMEDIATE");
    return std::async(std::launch::async, [&world, milliseconds] {
      std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
      world.exec("ROLLBACK");
    });
  };
  const auto money = [&] { return game.ask("GET", "users").at("user_info").at("money").get<int>(); };
  {
    const auto shortLock = lockFor(300);
    EXPECT_EQ(0, game.status("POST", "v101/mapbattle/finish", victory(1000)));
  }
  const int before = money();
  {
    const auto longLock = lockFor(2000);
    EXPECT_THROW(game.call("POST", "v101/mapbattle/finish", victory(2000)), std::runtime_error);
  }
  EXPECT_EQ(before, money());
  // If the failed call had the number n, money() used n + 1, so going back by two sends n again.
  // The failure must not have been stored as the reply to n, or the victory would be lost.
  game.sequence -= 2;  // the number of the call that failed
  EXPECT_EQ(0, game.status("POST", "v101/mapbattle/finish", victory(2000)));
  EXPECT_GT(money(), before);
}
