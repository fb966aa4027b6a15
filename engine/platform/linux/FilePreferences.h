#pragma once
#include <filesystem>

#include "engine/platform/Preferences.h"

namespace engine {

// Preferences in a file.
class FilePreferences : public Preferences {
 public:
  // A damaged file is renamed to "….damaged", and the game starts without it. Throws when there is a file that
  // can't be read, because writing would replace it.
  explicit FilePreferences(std::filesystem::path path);

 protected:
  bool write(const std::string& bytes) override;

 private:
  std::filesystem::path path_;
};

// Secrets in a file that only the player's own account can read.
class FileCredentials : public Credentials {
 public:
  explicit FileCredentials(std::filesystem::path path) : file_(std::move(path)) {}
  std::optional<std::string> find(const std::string& name) const override;
  bool set(const std::string& name, const std::string& secret) override;
  bool erase(const std::string& name) override;

 private:
  FilePreferences file_;
};

}  // namespace engine
