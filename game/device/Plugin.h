#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Orvane {

// A service of the device, created by class name and called by method name, as phones offer them. Results
// that take time arrive as messages to a scene object. On machines without the service, a stand-in
// (StandIns.cpp) answers in its place.
class Plugin {
 public:
  using Value = std::variant<std::monostate, bool, std::int64_t, std::string>;
  using Arguments = std::vector<Value>;

  virtual ~Plugin() = default;
  virtual Value call(std::string_view method, const Arguments& arguments) = 0;

  static std::unique_ptr<Plugin> create(const std::string& className);  // null when the device has none
  // Replaces the device's services in tests.
  static inline std::function<std::unique_ptr<Plugin>(const std::string& className)> maker;
};

// The class that controls the window: system bars, keyboard, clipboard.
inline constexpr const char* currentActivity = "currentActivity";

}  // namespace Orvane
