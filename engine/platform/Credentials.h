#pragma once
#include <optional>
#include <string>

namespace engine {

// Keeps the secrets with which somebody could play as this player. They are never logged, and never stored in
// a file that others can read.
class Credentials {
 public:
  virtual ~Credentials() = default;
  // Throws std::runtime_error when a secret may exist but can't be read now.
  virtual std::optional<std::string> find(const std::string& name) const = 0;
  virtual bool set(const std::string& name, const std::string& secret) = 0;  // false when it was not stored
  virtual bool erase(const std::string& name) = 0;
};

}  // namespace engine
