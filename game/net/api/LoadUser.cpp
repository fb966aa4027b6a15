#include "game/net/api/LoadUser.h"

namespace Orvane::Net::Api {

void LoadUser::read(const BaseResponse& reply) {
  ApiCall::read(reply);
  response.nest_my_record = UserData::GetMonstersNestRecord(response.nest_my_record);
  for (const std::string& text : reply.getResponseNotNull<std::vector<std::string>>("trophy")) {
    std::int64_t& id = response.trophy.emplace_back();
    if (!engine::detail::parseWhole(text, id)) throw engine::JsonError("trophy: not a number");
  }
}

}  // namespace Orvane::Net::Api
