/*
 * Fills the user's response by field names, then converts the nest records and the trophy ids,
 * which arrive as text; one bad id fails the whole load.
 */
#include "game/net/api/LoadUser.h"

#include "engine/fields/WholeNumber.h"

namespace Orvane::Net::Api {

void LoadUser::read(const BaseResponse& reply) {
  ApiCall::read(reply);
  response.nest_my_record = UserData::GetMonstersNestRecord(response.nest_my_record);
  for (const std::string& text : reply.getResponseNotNull<std::vector<std::string>>("trophy")) {
    const auto id = engine::wholeNumber<std::int64_t>(text);
    if (!id) throw engine::JsonError("trophy: not a number");
    response.trophy.push_back(*id);
  }
}

}  // namespace Orvane::Net::Api
