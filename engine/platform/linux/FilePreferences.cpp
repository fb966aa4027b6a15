/*
 * Keeps preferences, and secrets on top of them, in JSON files. The constructor reads the whole
 * file into values_, and write() replaces the whole file. FileCredentials changes its
 * FilePreferences first and then learns from flush() whether the change was stored.
 */
#include "engine/platform/linux/FilePreferences.h"

#include <spdlog/spdlog.h>

#include <cerrno>
#include <system_error>

#include "engine/platform/linux/WholeFile.h"

namespace engine {

FilePreferences::FilePreferences(std::filesystem::path path) : path_(std::move(path)) {
  const std::optional<std::string> bytes = readWhole(path_);
  // Saved at once, because the existence check below may overwrite errno.
  const int reason = errno;
  // The link itself is checked, so a link to nowhere throws instead of passing for a missing file.
  if (!bytes && exists(symlink_status(path_)))
    throw std::system_error(reason, std::generic_category(), path_.string() + " can't be read");
  if (!bytes) return;
  try {
    values_ = Json::parse(*bytes).object();
  } catch (const JsonError& error) {
    const std::string aside = path_.string() + ".damaged";
    std::error_code failed;
    std::filesystem::rename(path_, aside, failed);
    spdlog::error("a damaged file was renamed to {}: {}", aside, error.what());
  }
}

bool FilePreferences::write(const std::string& bytes) {
  if (writeWhole(path_, bytes)) return true;
  spdlog::error("preferences could not be written");
  return false;
}

std::optional<std::string> FileCredentials::find(const std::string& name) const {
  return file_.has(name) ? std::optional(file_.text(name)) : std::nullopt;
}

bool FileCredentials::set(const std::string& name, const std::string& secret) {
  const std::optional<std::string> old = find(name);
  file_.set(name, secret);
  if (file_.flush()) return true;
  // find() must not return a secret that was reported as not stored, so the former value comes
  // back.
  if (old)
    file_.set(name, *old);
  else
    file_.erase(name);
  return false;
}

bool FileCredentials::erase(const std::string& name) {
  file_.erase(name);
  return file_.flush();
}

}  // namespace engine
