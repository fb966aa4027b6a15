#pragma once
#include "game/net/api/PresentCalls.h"

namespace Orvane::Net::Api {

struct TrophyData {
  // The player's progress with one achievement. Each of its levels is a trophy.
  struct TrophyGroupInfo {
    int trophy_group_id = 0;
    std::vector<std::int64_t> achieved_trophy_ids, notachieved_trophy_ids;  // received as strings
    int now_level = 0, level_max = 0;
    std::int64_t now_trophy_id = 0, next_trophy_id = 0;
    int now_need_level = 0, next_need_level = 0;
    FIELDS(trophy_group_id, now_level, level_max, now_trophy_id, next_trophy_id, now_need_level,
           next_need_level)
  };
};

struct TrophyStatusResponse : OrvApiBase::APIResponseBase {
  engine::OrderedMap<int, TrophyData::TrophyGroupInfo> trophy_group_list;
  std::vector<std::int64_t> have_trophy, unreceived_trophy, new_trophy;
  int received_counts = 0;
  std::vector<UserData::UserItems> received_rewards;
  std::vector<UserData::UserMonster> received_monsters;
  std::vector<ItemSummaryData> received_summary;
  FIELDS(received_rewards, received_monsters, received_summary)
  void read(const Json& data);
};

// `trophy_id` 0 means all trophies.
class TrophyStatus : public ApiCall<TrophyStatusResponse> {
 public:
  TrophyStatus(ApiCallback done, bool update_status, bool receive_rewards, std::int64_t trophy_id)
      : ApiCall(OrvApiInfo::trophyStatus, SuccessBy::codeAndReading, std::move(done)) {
    SetRequestParameter(Json()
                            .set("update_status", update_status)
                            .set("receive_rewards", receive_rewards)
                            .set("trophy_id", trophy_id));
  }

 private:
  void read(const BaseResponse& reply) override { response.read(reply.ApiResponse); }
};

// Tells the server that the player has seen the trophies of a category. The game does not use it at present.
class TrophySetChecked : public ApiCall<> {
 public:
  TrophySetChecked(ApiCallback done, int trophy_category)
      : ApiCall(OrvApiInfo::trophySetChecked, SuccessBy::code, std::move(done)) {
    addURIParameter("check");
    SetRequestParameter(Json().set("trophy_category", trophy_category));
  }
};

}  // namespace Orvane::Net::Api
