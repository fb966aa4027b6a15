#pragma once
#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

// Sets the device's time zone as long as this object exists.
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
