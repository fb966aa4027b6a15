#pragma once
#include <optional>
#include <string>

#include "engine/fields/Fields.h"

namespace Orvane {

// Stores whole records in the preferences. A record that is incomplete, damaged or in another format counts
// as missing; it is never loaded in part.
struct PlayerPrefsController {
  template <class T>
  static bool save(const std::string& prefKey, const T& record) {
    return save(prefKey, &record, *engine::typeOf<T>());
  }
  template <class T>
  static std::optional<T> load(const std::string& prefKey) {
    T record;
    if (load(prefKey, &record, *engine::typeOf<T>())) return record;
    return std::nullopt;
  }

 private:
  static bool save(const std::string& prefKey, const void* record, const engine::Type& type);
  static bool load(const std::string& prefKey, void* record, const engine::Type& type);
};

}  // namespace Orvane
