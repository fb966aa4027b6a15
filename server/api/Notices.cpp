#include "server/api/Notices.h"

#include <fstream>
#include <iterator>
#include <sstream>
#include <utility>

#include "server/rules/Shares.h"

Notices::Notices(std::filesystem::path announcements) : announcements_(std::move(announcements)) {}

namespace {

// The notices for a player, in the order of the columns of the query below.
constexpr const char* keys[] = {"NOTICE_NEW_PRESENT_EXISTS",      "NOTICE_FRIEND_REQUEST",
                                "NOTICE_NEW_FRIEND_EXISTS",       "NOTICE_GET_NEW_TROPHY",
                                "NOTICE_NEW_SHARE_EXISTS",        "NOTICE_PORTALBOSS_HELP_REQUEST",
                                "NOTICE_PORTALBOSS_REWARD_EXISTS"};
constexpr Sql counts =
    "SELECT (SELECT count(*) FROM presents WHERE player = ?1 AND received_at IS NULL AND expire_at > ?2),"
    " (SELECT count(*) FROM requests WHERE other = ?1),"
    " (SELECT count(*) FROM friends WHERE player = ?1 AND seen = 0),"
    " (SELECT count(*) FROM trophies WHERE player = ?1 AND seen = 0),"
    " (SELECT count(*) FROM shares WHERE other = ?1 AND visited_at = 0 AND time > ?3),"
    " (SELECT count(*) FROM fighters JOIN fights ON fights.id = fight"
    "  WHERE player = ?1 AND called AND joined_at = 0 AND finished_at = 0 AND end_at >= ?2),"
    " (SELECT count(*) FROM fighters JOIN fights ON fights.id = fight"
    "  WHERE player = ?1 AND remain_hp = 0 AND damage > 0 AND NOT rewarded AND finished_at > ?4)";

// Whether the player has enough tickets for a draw on the gacha screen. Tickets for box gachas don't count,
// because they are spent at portals.
bool canDrawByTicket(World& world, std::int64_t player) {
  constexpr std::int64_t byTicket = 2;  // gacha category
  const std::int64_t now = world.clock.now();
  for (const Table::Row& gacha : world.masters.table("gacha"))
    if (gacha.number("category") == byTicket && now >= timeOf(gacha.text("start_date"), 0) &&
        now <= timeOf(gacha.text("end_date"), INT64_MAX) &&
        world.store.number(0, "SELECT count FROM items WHERE player = ? AND category = 11 AND item = ?",
                           player, gacha.text("cost_id")) >= gacha.number("value"))
      return true;
  return false;
}

}  // namespace

Json Notices::of(World& world, std::int64_t player, std::int64_t masterVersion) const {
  Json notices = Json::object();
  if (masterVersion > 0 && masterVersion < world.masters.version()) notices["NOTICE_MASTER_UPDATE"] = "1";
  if (player > 0) {
    const std::int64_t now = world.clock.now();
    Query row(world.store, counts, player, now, now - sharedFor, now - fightsShown);
    row.next();
    for (int i = 0; i < static_cast<int>(std::size(keys)); ++i)
      if (row.number(i) > 0) notices[keys[i]] = std::to_string(row.number(i));
    if (canDrawByTicket(world, player)) notices["NOTICE_GACHA_DRAWABLE"] = "1";
  }
  if (announcements_.empty()) return notices;
  std::ifstream lines(announcements_);
  for (std::string line, key, value, text; std::getline(lines, line);) {
    std::istringstream cells(line);
    if (!std::getline(cells, key, '\t') || !std::getline(cells, value, '\t')) continue;
    notices[key] = value;
    if (std::getline(cells, text)) notices[key + "_INFO"] = text;
  }
  return notices;
}

Code Notices::stopOf(const Json& notices) {
  if (notices.contains("NOTICE_SERVICE_CLOSED")) return Code::noService;
  if (notices.contains("NOTICE_SERVER_IN_MAINTENANCE")) return Code::inMaintenance;
  if (notices.contains("NOTICE_APP_NEW_VERSION")) return Code::oldApplication;
  return Code::ok;
}
