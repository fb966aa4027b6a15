#include "server/api/Notices.h"

#include <fstream>
#include <sstream>
#include <utility>

Notices::Notices(std::filesystem::path file) : announcements(std::move(file)) {}

Json Notices::of(World& world, std::int64_t player, std::int64_t masterVersion) const {
  Json notices = Json::object();
  const auto add = [&notices](const char* key, std::int64_t value) {
    if (value > 0) notices[key] = std::to_string(value);
  };
  if (masterVersion > 0 && masterVersion < world.masters.version()) add("NOTICE_MASTER_UPDATE", 1);
  if (player > 0) {
    const auto addCount = [&](const char* key, const char* query) {
      add(key, world.store.number(0, query, player));
    };
    add("NOTICE_NEW_PRESENT_EXISTS",
        world.store.number(
            0, "SELECT count(*) FROM presents WHERE player = ? AND received_at IS NULL AND expire_at > ?",
            player, world.clock.now()));
    addCount("NOTICE_FRIEND_REQUEST", "SELECT count(*) FROM requests WHERE other = ?");
    addCount("NOTICE_NEW_FRIEND_EXISTS", "SELECT count(*) FROM friends WHERE player = ? AND seen = 0");
    addCount("NOTICE_GET_NEW_TROPHY", "SELECT count(*) FROM trophies WHERE player = ? AND seen = 0");
    addCount("NOTICE_GACHA_DRAWABLE", "SELECT 1 FROM items WHERE player = ? AND category = 11 AND count > 0");
  }
  if (announcements.empty()) return notices;
  std::ifstream lines(announcements);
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
