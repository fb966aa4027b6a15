#pragma once
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct TPointData {
  enum class TPointExchangeProcess : int { requested, registored, processed, completed };
  // One request to exchange badges. Times are Unix seconds.
  struct TPointExchangeLog {
    int points = 0;
    std::int64_t requested_time = 0, registored_time = 0, processed_time = 0, completed_time = 0;
    std::string process_tmp;  // as received; converted into `process`
    TPointExchangeProcess process = TPointExchangeProcess::requested;
    FIELDS(points, requested_time, registored_time, processed_time, completed_time, process_tmp)
  };
  // Returns nullopt for a state that the game does not know.
  static std::optional<TPointExchangeProcess> TPointExchangeProcessTag(std::string_view text);
};

// The exchange history of a linked account, which both replies contain.
struct TPointHistory : OrvApiBase::APIResponseBase {
  std::optional<std::vector<TPointData::TPointExchangeLog>> exchangelog;
  engine::OrderedMap<TPointData::TPointExchangeProcess, int> summary;
  void readHistory(const Json& data);
};

struct TPointRelationResponse : TPointHistory {
  int badges = 0;
  bool relation = false;    // the account is linked
  std::string url;          // address of the page that links the account
  bool useOpenUrl = false;  // open that page in the device's browser
  FIELDS(badges, relation, url, useOpenUrl)
};

struct TPointExchangeResponse : TPointHistory {
  std::optional<PlayerDataUpdatedInfo> updated_info;
  FIELDS(updated_info)
};

class TPointRelation : public ApiCall<TPointRelationResponse> {
 public:
  explicit TPointRelation(ApiCallback done)
      : ApiCall(OrvApiInfo::tpointRetaltion, SuccessBy::codeAndReading, std::move(done)) {}

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    if (response.relation) response.readHistory(reply.ApiResponse);
  }
};

// `points` 0 exchanges all badges.
class TPointExchange : public ApiCall<TPointExchangeResponse> {
 public:
  TPointExchange(ApiCallback done, int points)
      : ApiCall(OrvApiInfo::tpointExchange, SuccessBy::codeAndReading, std::move(done)) {
    SetRequestParameter(Json().set("points", points));
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    response.readHistory(reply.ApiResponse);
  }
};

}  // namespace Orvane::Net::Api
