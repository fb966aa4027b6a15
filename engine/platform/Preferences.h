#pragma once
#include <cstdint>
#include <memory>
#include <set>
#include <string>

#include "engine/fields/Json.h"
#include "engine/platform/Credentials.h"

namespace engine {

// Texts and numbers by name, kept between runs. Changes are stored by flush(); after a crash the values of
// the last flush are back. Names passed to keepSecret() are stored at once, in the credential store. This
// base class stores nothing on the device, which is what tests want. For the frame thread only.
class Preferences {
 public:
  Preferences() = default;
  Preferences(const Preferences&) = delete;
  virtual ~Preferences() = default;

  // The store of the running game.
  static Preferences& current();
  static void use(std::unique_ptr<Preferences> store);

  // From now on these names are kept in the credential store.
  void keepSecret(std::set<std::string> names, std::unique_ptr<Credentials> store);

  bool has(const std::string& name) const;
  std::string text(const std::string& name, const std::string& fallback = {}) const;
  std::int64_t number(const std::string& name, std::int64_t fallback = 0) const;
  // Returns false when the value could not be stored; the old value then stays.
  bool set(const std::string& name, const std::string& text);
  bool set(const std::string& name, std::int64_t number);
  void erase(const std::string& name);
  void clear();  // everything, secrets too

  // Stores all changes. False when they could not be written: what was stored before is unharmed, and a later
  // flush may succeed.
  bool flush();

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
