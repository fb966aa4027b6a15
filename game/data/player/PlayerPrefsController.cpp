#include "game/data/player/PlayerPrefsController.h"

#include <fmt/format.h>
#include <zlib.h>

#include "engine/fields/Json.h"
#include "engine/platform/Base64.h"
#include "engine/platform/Preferences.h"

namespace Orvane {
namespace {

// The first line of a stored record: the format's version, the record's key and a checksum. Raise the version
// when older records can no longer be read.
std::string heading(const std::string& key, std::string_view record) {
  const auto sum = crc32(0, reinterpret_cast<const Bytef*>(record.data()), static_cast<uInt>(record.size()));
  return fmt::format("record 1 {} {:08x}\n", key, sum);
}

}  // namespace

bool PlayerPrefsController::save(const std::string& prefKey, const void* record, const engine::Type& type) {
  const std::string text = engine::writeJson(record, type).dump();
  return engine::Preferences::current().set(prefKey, engine::toBase64(heading(prefKey, text) + text));
}

bool PlayerPrefsController::load(const std::string& prefKey, void* record, const engine::Type& type) {
  const auto bytes = engine::fromBase64(engine::Preferences::current().text(prefKey));
  const std::size_t line = bytes ? bytes->find('\n') : std::string::npos;
  if (line == std::string::npos) return false;
  const std::string_view text = std::string_view(*bytes).substr(line + 1);
  if (!bytes->starts_with(heading(prefKey, text))) return false;
  try {
    engine::readJson(engine::Json::parse(text), record, type);
    return true;
  } catch (const engine::JsonError&) {
    return false;
  }
}

}  // namespace Orvane
