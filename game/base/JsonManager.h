#pragma once
#include <optional>
#include <string>

#include "engine/fields/Json.h"

namespace Orvane {

// JSON text to and from records. The game does not use it at present.
struct JsonManager {
  // Returns nothing for an empty text. With `arrayKey`, the text is a bare list and fills the record's member
  // of that name. Throws engine::JsonError when the text does not fit the record.
  template <class T>
  static std::optional<T> ToObject(const std::string& jsonData, const std::string& arrayKey = {}) {
    if (jsonData.empty()) return std::nullopt;
    engine::Json json = engine::Json::parse(jsonData);
    return engine::fromJson<T>(arrayKey.empty() ? json : engine::Json().set(arrayKey, std::move(json)));
  }

  template <class T>
  static std::string ToJson(const T& record) {
    return engine::toJson(record).dump();
  }
};

}  // namespace Orvane
