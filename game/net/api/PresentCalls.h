/*
 * Fetches pages of presents and receives presents, one class per request. The constructors build
 * the request from URI parameters, whose order matters, and in some cases a body. When the reply
 * arrives, each call's read() passes its ApiResponse to the read() of the response struct, which
 * fills the members and has the presents completed by PresentDataUtil.
 */
#pragma once
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

// Times are Unix seconds.
struct PresentData {
  std::int64_t present_id = 0;
  // After getPresentList its itemInfo is never null, but it can be the record as sent when the
  // master tables don't know the id.
  UserItem item;  // an item, or a monster with its name
  int item_count = 0;
  std::int64_t presenter_user_id = 0;
  std::string presenter_name, message;
  std::int64_t presented_at = 0, received_at = 0, expire_at = 0;
  bool is_new = false;
  FIELDS(present_id, item, item_count, presenter_user_id, presenter_name, message, presented_at, received_at,
         expire_at, is_new)
};

struct PresentDataUtil {
  // Reads presents and completes them from the master tables. Throws when a present has no item.
  static std::vector<PresentData> getPresentList(const Json& data, std::string_view key);
};

// The total received of one kind of item.
struct ItemSummaryData {
  int summary_category_id = 0, item_count = 0;
  FIELDS(summary_category_id, item_count)
};

// Has no FIELDS, so a new member stays at its default until read() is extended too.
struct PresentListResponse : OrvApiBase::APIResponseBase {
  int total_presents = 0, page = 0, count_in_page = 0;
  std::vector<PresentData> presents;
  void read(const Json& data);
};

struct ReceivePresentResponse : OrvApiBase::APIResponseBase {
  int received_counts = 0, failed_counts = 0, expired_counts = 0;
  std::vector<PresentData> received_presents;
  std::vector<UserData::UserMonster> received_monsters;
  std::vector<ItemSummaryData> received_summary;
  // Has no value until a reply supplies one, so test it before use.
  std::optional<PlayerDataUpdatedInfo> updated_info;
  FIELDS(received_monsters, received_summary, updated_info)
  void read(const Json& data);
};

class GetPresentList : public ApiCall<PresentListResponse> {
 public:
  // The page size comes before the page number, both here and in the URI: 20 and 3 ask for page 3
  // with 20 presents per page.
  GetPresentList(ApiCallback done, int count_in_page, int page)
      : ApiCall(OrvApiInfo::getPresentList, SuccessBy::reading, std::move(done)) {
    addURIParameter(count_in_page);
    addURIParameter(page);
  }

 private:
  void read(const BaseResponse& reply) override { response.read(reply.ApiResponse); }
};

class GetReceivedPresentList : public ApiCall<PresentListResponse> {
 public:
  GetReceivedPresentList(ApiCallback done, int count_in_page, int page)
      : ApiCall(OrvApiInfo::getReceivedPresentList, SuccessBy::reading, std::move(done)) {
    addURIParameter("received");
    addURIParameter(count_in_page);
    addURIParameter(page);
  }

 private:
  void read(const BaseResponse& reply) override { response.read(reply.ApiResponse); }
};

class ReceivePresent : public ApiCall<ReceivePresentResponse> {
 public:
  // Receives all presents.
  explicit ReceivePresent(ApiCallback done)
      : ApiCall(OrvApiInfo::receivePresent, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("receive");
  }
  // Delegating adds "receive" to the URI first, so the forms with ids differ from the one for all
  // presents only in their body.
  ReceivePresent(ApiCallback done, std::int64_t present_id) : ReceivePresent(std::move(done)) {
    SetRequestParameter(Json().set("present_id", present_id).set("present_ids", nullptr));
  }
  ReceivePresent(ApiCallback done, const std::vector<std::int64_t>& present_ids)
      : ReceivePresent(std::move(done)) {
    // Both keys are set in either form, with the unused one neutral: ids 7 and 9 give present_id 0
    // and present_ids [7, 9], while the single form sends null for the list. An empty list still
    // sets both keys, unlike the constructor without ids.
    SetRequestParameter(Json().set("present_id", 0).set("present_ids", engine::toJson(present_ids)));
  }

 private:
  void read(const BaseResponse& reply) override { response.read(reply.ApiResponse); }
};

}  // namespace Orvane::Net::Api
