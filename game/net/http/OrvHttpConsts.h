/*
 * Method values index the table of HTTP names, so both lists must keep the same order.
 */
#pragma once

namespace Orvane::Net {

struct OrvHttpConsts {
  enum Method { GET, POST, PUT, DELETE };
  static constexpr const char* GetMethodByString(Method method) {
    constexpr const char* names[] = {"GET", "POST", "PUT", "DELETE"};
    return names[method];
  }
};

}  // namespace Orvane::Net
