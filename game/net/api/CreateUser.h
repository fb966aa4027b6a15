#pragma once
#include "game/net/api/DoLogin.h"

namespace Orvane::Net::Api {

struct CreateUserResponse : OrvApiBase::APIResponseBase {
  std::int64_t user_id = 0;
  std::string UUID;
  FIELDS_AS("user_id, uuid", user_id, UUID)
};

// Makes an account and logs it in; a success only when both have worked.
class CreateUser : public ApiCall<CreateUserResponse> {
 public:
  CreateUser(ApiCallback done, const std::string& uuid)
      : ApiCall(OrvApiInfo::createUser, SuccessBy::reading, std::move(done)) {
    SetRequestParameter(
        Json().set("UUID", uuid).set("TRID", OrvApiHost::getTRID ? OrvApiHost::getTRID() : ""));
  }

 private:
  void onCompleteCallback() override {
    const bool made = response.success && response.user_id > 0 && !response.UUID.empty();
    response.success = false;
    if (!made) return report();
    const auto loggedIn = [this, self = shared_from_this()](const DoLogin::Response& login) {
      response.success = login.success && login.user_id > 0;
      report();
    };
    send<DoLogin>(loggedIn, response.UUID);
  }
};

}  // namespace Orvane::Net::Api
