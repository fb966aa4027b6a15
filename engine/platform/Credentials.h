#pragma once
#include <optional>
#include <string>

namespace engine {

// Keeps what would let somebody else play as the player. Never logged, never in a file that others can read.
class Credentials {
 public:
  virtual ~Credentials() = default;
  // Throws std::runtime_error when there may be a secret that cannot be had now.
  virtual std::optional<std::string> find(const std::string& name) const = 0;
  virtual bool set(const std::string& name, const std::string& secret) = 0;  // false when it was not stored
  virtual bool erase(const std::string& name) = 0;
};

}  // namespace engine
