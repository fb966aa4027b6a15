/*
 * Builds worlds of different sizes in SQLite and measures what the server's calls cost in each.
 * For every size the server is stopped, its database is replaced by one filled from an SQL script,
 * and the server is started on it again. A visitor then logs in as the first player, lets the
 * daily work pass, and plays fifteen rounds of calls. The medians are gathered by the name of the
 * call, one column for each world, and the growth from the first to the last world is printed.
 */
#include <SQLiteCpp/SQLiteCpp.h>

#include <cstdio>
#include <map>
#include <string>

#include "bench/server/Measure.h"
#include "server/map/Portals.h"
#include "server/world/Schema.h"
#include "server/world/Secrets.h"
#include "tests/server_api/Program.h"

namespace {

// The same place is written out in the paths of Visitor::measure(), so both must be changed
// together.
constexpr double latitude = 35.6812, longitude = 139.7671;
// In seconds, as are all times in the script. The server's clock is set from it too, so the
// made-up past ends just where the visitor begins.
constexpr std::int64_t today = 1800000000;
constexpr int rounds = 15;

// One player in twenty is a regular: he has ten friends, four of them the server's own players, checks in
// three times a day and shares the portals, and fights a boss with three others every third day, with ninety
// log lines. A tenth of everything happens within a kilometre of the first player, who is "caller".
constexpr const char* past = R"(
PRAGMA synchronous = OFF; PRAGMA journal_mode = MEMORY; PRAGMA cache_size = -500000;
BEGIN;
CREATE TEMP TABLE n(i INTEGER PRIMARY KEY);
INSERT INTO n WITH RECURSIVE all_n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM all_n WHERE i < 99999) SELECT i FROM all_n;

INSERT INTO players(id, login, created_at, last_access, name, money, portal_access_level)
  SELECT 100001 + i, hex(randomblob(32)), $begin, $today - abs(random()) % 5184000, 'プレイヤー', 1000000, 10
  FROM n WHERE i < $players;
CREATE TEMP TABLE regulars AS SELECT i AS k, 100001 + 20 * i AS id FROM n WHERE i < $players / 20;
CREATE UNIQUE INDEX regulars_by_k ON regulars(k);

INSERT INTO friends(player, other, since, seen) SELECT id, 90001 + i, $begin, 1 FROM regulars JOIN n ON i < 4;
INSERT INTO friends(player, other, since, seen) SELECT other, player, since, 1 FROM friends;
INSERT OR IGNORE INTO friends(player, other, since, seen)
  SELECT a.id, b.id, $begin, 1 FROM regulars a JOIN n ON i < 7 AND i != 3
  JOIN regulars b ON b.k = (a.k + i - 3 + $players / 20) % ($players / 20) WHERE a.id != b.id;

CREATE TEMP TABLE check_ins AS
  SELECT id AS player, $begin + i * 28800 AS time,
    iif(abs(random()) % 10 = 0, abs(random()) % 200, 200 + abs(random()) % 1800) AS place
  FROM n JOIN regulars WHERE i < 180;
INSERT INTO visits(player, portal, last_at, cooldown_to, times)
  SELECT player, portal, max(time), max(time) + 1800, count(*) FROM check_ins JOIN places USING(place) GROUP BY 1, 2;
INSERT INTO shares(portal, player, other, time, visited_at)
  SELECT portal, c.player, other, time, iif(abs(random()) % 10 = 0, time + 3600, 0)
  FROM check_ins c JOIN places USING(place) CROSS JOIN friends f ON f.player = c.player;

INSERT INTO fights(portal, type, level, enemy, finder, max_hp, remain_hp, start_at, end_at, finished_at)
  SELECT portal, 0, 1, '10101', player, 9000, 0, time, time + 1800, time + 300
  FROM check_ins JOIN places USING(place) WHERE (time - $begin) / 28800 % 9 = 4;
INSERT INTO fighters(fight, player, joined_at, damage, challenges, rewarded)
  SELECT fights.id, 100001 + (finder - 100001 + 20 * i) % $players, start_at, 2000, 1, 1 FROM fights JOIN n ON i < 4
  WHERE true ON CONFLICT DO NOTHING;
INSERT INTO fight_logs(fight, seq, time, player, action, before_hp, damage, after_hp, message)
  SELECT id, i, start_at + i * 3, finder, 1, 9100 - i * 100, 100, 9000 - i * 100, ''
  FROM fights JOIN n ON i BETWEEN 1 AND 90;

INSERT INTO box_prizes(player, gacha, prize, taken) SELECT id, '4001', i, 1 FROM regulars JOIN n ON i BETWEEN 2 AND 9;
INSERT INTO sessions(token, player, opened_at) SELECT hex(randomblob(32)), id, $today - 3600 FROM regulars;
INSERT INTO counters(player, name, value) VALUES(100001, 'check_in', 180), (100001, 'neighbours_asked', 999),
  (100001, 'neighbours_trouble', $today + 86400000);
INSERT INTO items(player, category, item, count) VALUES(100001, 5, '5', 99999), (100001, 11, '203', 99999);
COMMIT;
PRAGMA journal_mode = DELETE;
)";

// Replaces the program's own world.
void fill(const Program& program, int players) {
  // The server must not be running here. The two side files go as well, since SQLite would
  // otherwise find a log that belongs to the old database.
  const std::string file = program.folder / "state";
  for (const char* end : {"", "-wal", "-shm"}) std::filesystem::remove(file + end);
  SQLite::Database world(file, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE);
  world.exec(baseSchema);
  // A temporary table is seen only by this connection and does not get into the server's file. The
  // script must therefore run on the same connection.
  world.exec("CREATE TEMP TABLE places(place INTEGER PRIMARY KEY, portal INTEGER)");
  SQLite::Statement add(world, "INSERT INTO places(portal) SELECT ?");
  auto portals = Landscape::portalsAround(latitude, longitude, 1000, 200);
  // One degree of latitude is about 111 km, so these portals cannot overlap with those around the
  // first player. They must come after the near ones, because the script tells the two groups
  // apart by their numbers: below 200 is near, from 200 on is far.
  for (const auto& far : Landscape::portalsAround(latitude + 1, longitude, 5000, 1800))
    portals.push_back(far);
  // SQLite gives a new row the largest key plus one, so after this row the first portal gets place
  // 0 and not 1. The script draws its places from 0 to 1999, and a check-in at a place without a
  // row would drop out of its joins.
  world.exec("INSERT INTO places VALUES(-1, 0)");
  for (const auto& portal : portals) {
    add.bind(1, portal.id);
    add.exec();
    add.reset();
  }
  std::string text = past;
  // The numbers are written into the text, as exec() runs many statements at once and binds no
  // values. With 1000 players, "$players / 20" becomes "1000 / 20", which makes 50 regulars. The
  // script's table of numbers ends at 99999, so a world can have at most 100,000 players.
  for (const auto& [name, value] : std::map<std::string, std::int64_t>{
           {"$players", players}, {"$today", today}, {"$begin", today - 60 * 86400}}) {
    for (std::size_t at = 0; (at = text.find(name, at)) != std::string::npos;)
      text.replace(at, name.size(), std::to_string(value));
  }
  world.exec(text);
  // The script gives every player a random login. This one gets the hash of the name with which
  // Visitor logs in.
  SQLite::Statement login(world, "UPDATE players SET login = ? WHERE id = 100001");
  login.bind(1, hashOf("caller"));
  login.exec();
}

// Plays the first player over the network and takes the server's processor time for each call. It
// needs a running server with a world from fill(), and sweep() has to come before measure(), or
// the daily work would be counted in the measured calls.
class Visitor {
 public:
  explicit Visitor(const Program& on) : program_(on), game_(on) {
    // The clock is set before the login, so that the session begins in the time of the made-up
    // world.
    setTime(0);
    game_.uuid = "caller";
    game_.login();
    // Keeps only portals of level 1. At least one must be found, as measure() takes the round
    // modulo their number.
    for (const auto& found : Landscape::portalsAround(latitude, longitude, 1000, 200))
      if (found.level == 1) portals_.push_back(std::to_string(found.id));
  }

  // The first calls of a day run the daily sweep.
  void sweep() {
    std::vector<double> costs;
    for (int i = 0; i < 200; ++i) costs.push_back(costOf("GET", "badge"));
    // The median shows the usual call, and the largest value the one that the sweep held up
    // longest.
    std::printf("  a call while it sweeps: %.1f ms, at most %.1f\n", medianOf(costs),
                *std::ranges::max_element(costs));
  }

  std::map<std::string, double> measure() {
    std::map<std::string, std::vector<double>> costs;
    const std::string here = "v101/portals/@35.6812,139.7671,";
    for (int i = 0; i < rounds; ++i) {
      const std::string& portal = portals_.at(static_cast<std::size_t>(i) % portals_.size());
      // Each round is 1830 seconds after the one before, a little more than the 1800 seconds that
      // the script uses for a portal's cooldown and for the length of a fight.
      setTime(clock_ + 1830);
      // Must stay the first call after the clock has moved, or the cost would stand under the
      // wrong name.
      costs["first after 20 s"].push_back(costOf("GET", "badge"));
      costs["portal status"].push_back(costOf("GET", here + "1.000/stats", {{"count", 200}}));
      costs["portal list"].push_back(costOf("GET", here + "0.500", {{"count", 200}, {"via_share", false}}));
      costs["check-in"].push_back(costOf("GET", "v101/portals/checkin/" + portal + "/1"));
      costs["lobby"].push_back(costOf("GET", "v101/portals/" + portal));
      costs["share list"].push_back(costOf("GET", "v101/portals/share"));
      costs["visit history"].push_back(costOf("GET", "v101/portals/share/visited/1"));
      costs["box gacha"].push_back(costOf("POST", "gachas/4001", {{"play_count", 1}}));
      // Asked outside costOf(), so it is not measured and leaves reply_ alone.
      const Json next = nextBoss(portal);
      costs["summon"].push_back(costOf("PUT", "v101/portalbattle/" + portal + "/summon/" + next.dump()));
      // Reads the id from the reply to the summons, so no other measured call may come between the
      // two.
      const std::string boss =
          "v101/portalbattle/" + reply_.at("boss_detail").at("boss_info").at("portal_boss_id").dump();
      costs["call for help"].push_back(costOf("POST", boss + "/callhelp", {{"help_call_type", 0}}));
      costs["boss list"].push_back(costOf("GET", "v101/portalbattle"));
      // The largest 32-bit damage ends the fight with one blow. The call for help has to come
      // before it, and the rewards after it.
      costs["last blow"].push_back(
          costOf("POST", boss + "/attack", {{"damage", INT32_MAX}, {"max_damage", 1}, {"askill_count", 0}}));
      costs["boss rewards"].push_back(costOf("GET", boss + "/rewards"));
      costs["login"].push_back(costOf("POST", "tokens", {{"UUID", "caller"}}));
    }
    std::map<std::string, double> medians;
    // Of 15 sorted costs this takes the eighth, so a few slow calls do not shift the result.
    for (const auto& [name, all] : costs) medians[name] = medianOf(all);
    return medians;
  }

 private:
  // Takes seconds after today, not after the last call, and keeps clock_ in step with the server's
  // clock.
  void setTime(std::int64_t later) {
    clock_ = later;
    program_.setTime(today + clock_);
  }
  // The difference covers the whole server process, so work that it does in the background
  // meanwhile is counted too. The reply is kept for the caller to read until the next measured
  // call.
  double costOf(const char* method, const std::string& path, const Json& parameter = "") {
    const double before = processorMilliseconds(program_.id());
    reply_ = game_.ask(method, path, parameter);
    return processorMilliseconds(program_.id()) - before;
  }
  // Gives the type of the first boss not yet finished at this portal, or 0 when all are finished.
  Json nextBoss(const std::string& portal) {
    const Json place = game_.ask("GET", "v101/portals/" + portal);
    for (const Json& stage : place.at("boss_list"))
      if (!stage.at("finished")) return stage.at("boss_type");
    return 0;
  }

  const Program& program_;
  Game game_;
  std::vector<std::string> portals_;
  std::int64_t clock_ = 0;
  Json reply_;
};

}  // namespace

void measureWorlds(const std::vector<int>& sizes) {
  std::map<std::string, std::vector<double>> table;
  Program program({"--seed", "1"}, BUILD_DIR "/data");
  for (const int players : sizes) {
    program.kill();
    fill(program, players);
    const auto size = [&] {
      return static_cast<double>(std::filesystem::file_size(program.folder / "state")) / 1e6;
    };
    // The size is taken before the server starts, so it is that of the database as fill() left it.
    std::printf("%d players, %.0f MB\n", players, size());
    const auto before = std::chrono::steady_clock::now();
    // The file still has the base schema, so this time includes bringing it up to date.
    program.start();
    std::printf("  carried over in %.1f s\n",
                std::chrono::duration<double>(std::chrono::steady_clock::now() - before).count());
    Visitor visitor(program);
    visitor.sweep();
    for (const auto& [name, cost] : visitor.measure()) table[name].push_back(cost);
  }
  std::printf("\nms of processor time a call:\n");
  double growth = 0;
  for (const auto& [name, costs] : table) {
    std::printf("%-18s", name.c_str());
    for (const double cost : costs) std::printf(" %8.1f", cost);
    std::printf("\n");
    // A call that costs 2 ms in the first world and 3 in the last has grown 1.5 times. The worlds
    // between do not count, so the sizes should be given from small to large.
    growth = std::max(growth, costs.back() / costs.front());
  }
  std::printf("from the first world to the last a call grows at most %.1f times\n", growth);
}
