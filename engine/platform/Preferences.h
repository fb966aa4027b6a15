#pragma once
#include <cstdint>
#include <memory>
#include <set>
#include <string>

#include "engine/fields/Json.h"
#include "engine/platform/Credentials.h"

namespace engine {

// Texts and numbers under names, kept between runs. Changes are on the device once flush() has said so; until
// then a crash gives back what the last flush wrote. What the game names a secret is kept by the credential
// store instead, at once, and otherwise behaves like the rest. Used as it stands, nothing outlives the
// process, which is what tests want. Frame thread only.
class Preferences {
 public:
  Preferences() = default;
  Preferences(const Preferences&) = delete;
  virtual ~Preferences() = default;

  // The store of the running game.
  static Preferences& current();
  static void use(std::unique_ptr<Preferences> store);

  // From now on these names are kept there.
  void keepSecret(std::set<std::string> names, std::unique_ptr<Credentials> store);

  bool has(const std::string& name) const;
  std::string text(const std::string& name, const std::string& fallback = {}) const;
  std::int64_t number(const std::string& name, std::int64_t fallback = 0) const;
  // False when the value was refused; the old one is still there then.
  bool set(const std::string& name, const std::string& text);
  bool set(const std::string& name, std::int64_t number);
  void erase(const std::string& name);
  void clear();  // everything, secrets too

  bool flush();  // false when it could not be written: what was stored before is unharmed, and a later flush
                 // may do

 protected:
  virtual bool write(const std::string& bytes) { return static_cast<void>(bytes), true; }
  Json::Object values_;

 private:
  bool isSecret(const std::string& name) const { return secretNames_.contains(name); }

  bool changed_ = false;
  std::set<std::string> secretNames_;
  std::unique_ptr<Credentials> secrets_;
};

}  // namespace engine
