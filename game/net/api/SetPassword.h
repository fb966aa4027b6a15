#pragma once
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

// Sets the password with which the account can move to another device.
class SetPassword : public ApiCall<> {
 public:
  SetPassword(ApiCallback done, const std::string& password)
      : ApiCall(OrvApiInfo::setPassword, SuccessBy::code, std::move(done)) {
    addURIParameter("passwd");
    SetRequestParameter(Json().set("password", password));
  }
};

}  // namespace Orvane::Net::Api
