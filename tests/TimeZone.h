#pragma once
#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

// The device is in that time zone as long as this lives.
class TimeZone {
 public:
  explicit TimeZone(const char* name) {
    if (const char* own = getenv("TZ")) before_ = own;
    setenv("TZ", name, 1);
    tzset();
  }
  ~TimeZone() {
    before_ ? setenv("TZ", before_->c_str(), 1) : unsetenv("TZ");
    tzset();
  }

 private:
  std::optional<std::string> before_;
};
