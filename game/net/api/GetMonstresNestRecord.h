#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetMonstresNestRecordResponse : OrvApiBase::APIResponseBase {
  UserData::NestRecords my_record, all_record;
  FIELDS(my_record, all_record)
};

// The player's records in the nests, and the best of all players. The game does not use it at present.
class GetMonstresNestRecord : public ApiCall<GetMonstresNestRecordResponse> {
 public:
  explicit GetMonstresNestRecord(ApiCallback done)
      : ApiCall(OrvApiInfo::v101_GetMonstersNestRecord, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("record");
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    response.my_record = UserData::GetMonstersNestRecord(response.my_record);
    response.all_record = UserData::GetMonstersNestRecord(response.all_record);
  }
};

}  // namespace Orvane::Net::Api
