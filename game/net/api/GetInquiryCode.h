#pragma once
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetInquiryCodeResponse : OrvApiBase::APIResponseBase {
  std::string inquiry_code;
};

// The code that a player quotes to the support.
class GetInquiryCode : public ApiCall<GetInquiryCodeResponse> {
 public:
  explicit GetInquiryCode(ApiCallback done)
      : ApiCall(OrvApiInfo::GetInquiryCode, SuccessBy::codeAndReading, std::move(done)) {}

 private:
  void read(const BaseResponse& reply) override {
    response.inquiry_code = reply.ApiResponse["inquiry_code"].text();
  }
};

}  // namespace Orvane::Net::Api
