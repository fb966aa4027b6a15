/*
 * Reads the trophy reply, in which ids arrive as strings and groups as an object keyed by number.
 * These texts go through one strict conversion that throws JsonError, so a bad id ends the reading
 * instead of being dropped.
 */
#include "game/net/api/TrophyCalls.h"

#include "engine/fields/WholeNumber.h"

namespace Orvane::Net::Api {

namespace {

template <class Number>
Number numberIn(const std::string& text) {
  const auto number = engine::wholeNumber<Number>(text);
  if (!number) throw engine::JsonError("not a number: " + text);
  return *number;
}

std::vector<std::int64_t> idsIn(const Json& texts) {
  std::vector<std::int64_t> ids;
  for (const std::string& text : engine::fromJson<std::vector<std::string>>(texts))
    ids.push_back(numberIn<std::int64_t>(text));
  return ids;
}

}  // namespace

void TrophyStatusResponse::read(const Json& data) {
  if (const Json& groups = data["trophy_group_list"]; !groups.isNull())
    for (const auto& [name, sent] : groups.object()) {
      auto group = engine::fromJson<TrophyData::TrophyGroupInfo>(sent);
      // FIELDS of the group leaves both id lists out, so they are converted by hand after
      // fromJson.
      group.achieved_trophy_ids = idsIn(sent["achieved_trophy_ids_tmp"]);
      group.notachieved_trophy_ids = idsIn(sent["notachieved_trophy_ids_tmp"]);
      trophy_group_list.insert_or_assign(numberIn<int>(name), std::move(group));
    }
  have_trophy = idsIn(data["have_trophy"]);
  unreceived_trophy = idsIn(data["unreceived_trophy"]);
  new_trophy = idsIn(data["new_trophy"]);
  received_counts = static_cast<int>(data["received_counts"].whole());
  // Reads just the three lists named in FIELDS, so the ids and the count set above are kept.
  engine::fromJson(data, *this);
}

}  // namespace Orvane::Net::Api
