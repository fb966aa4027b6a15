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
    add("NOTICE_NEW_PRESENT_EXISTS",
        world.store.number(
            0, "SELECT count(*) FROM presents WHERE player = ? AND received_at IS NULL AND expire_at > ?",
            player, world.clock.now()));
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
