#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

// The rewards for the steps of one day.
struct DailyRewards {
  std::string date;  // yyyyMMdd
  int monp = 0, walk_counts = 0;
  engine::OrderedMap<int, std::vector<UserData::UserItems>> items;  // by the number of steps that earned them
  FIELDS_AS("date, monp, walk_counts, items_tmp", date, monp, walk_counts, items)
};

struct RuzarovodeSendWalkCountsResponse : OrvApiBase::APIResponseBase {
  std::string today;
  std::int64_t today_walk_counts = 0, total_walk_counts = 0;
  // Steps that were already rewarded.
  std::int64_t today_walk_counts_before = 0, total_walk_counts_before = 0;
  engine::OrderedMap<std::string, int> walk_count_logs;
  int monp_before = 0, monp_after = 0;
  engine::OrderedMap<std::string, DailyRewards> rewards;
  // All that the player has afterwards.
  UserData::UserInfoData user_info;
  UserData::CurrencyInfo currency;
  std::vector<UserData::UserItems> items;
  FIELDS(today, today_walk_counts, total_walk_counts, today_walk_counts_before, total_walk_counts_before,
         walk_count_logs, monp_before, monp_after, rewards, user_info, currency, items)
};

// Reports the steps of a week, day by day, and optionally collects their rewards.
class RuzarovodeSendWalkCounts : public ApiCall<RuzarovodeSendWalkCountsResponse> {
 public:
  RuzarovodeSendWalkCounts(ApiCallback done,
                           const engine::OrderedMap<std::string, std::vector<int>>& walk_counts,
                           bool receive_rewards)
      : ApiCall(OrvApiInfo::RuzarovodeSendWalkCounts, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("walkcount");
    SetRequestParameter(
        Json().set("walk_counts", engine::toJson(walk_counts)).set("receive_rewards", receive_rewards));
  }
};

}  // namespace Orvane::Net::Api
