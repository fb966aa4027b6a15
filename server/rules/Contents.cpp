/*
 * Replies with the text of each master table whose version is above the number in the path; an
 * equal version is left out.
 */
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

Json loadMasters(Call& call) {
  const std::int64_t known = call.idInPath();
  Json tables = emptyObject();
  for (const auto& table : call.world.masters.all())
    if (table.version > known)
      tables.push_back({table.name, {{"version", table.version}, {"text", table.text}}});
  return {{"master_list", std::move(tables)}, {"last_check_time", call.world.masters.version()}};
}
