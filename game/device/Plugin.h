#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Orvane {

// A service of the device, made by the name of its class and called by the names of its methods, as a phone
// offers them. What takes time is answered by a message to a scene object. Where the machine has no such
// service, a stand-in answers soon and always (StandIns.cpp).
class Plugin {
 public:
  using Value = std::variant<std::monostate, bool, std::int64_t, std::string>;
  using Arguments = std::vector<Value>;

  virtual ~Plugin() = default;
  virtual Value call(std::string_view method, const Arguments& arguments) = 0;

  static std::unique_ptr<Plugin> create(const std::string& className);  // null when the device has none
  // In place of the device's own, for tests.
  static inline std::function<std::unique_ptr<Plugin>(const std::string& className)> maker;
};

// The class that stands for the window and what belongs to it: system bars, keyboard, clipboard.
inline constexpr const char* currentActivity = "currentActivity";

}  // namespace Orvane
