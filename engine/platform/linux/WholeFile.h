#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Writes a file completely or not at all: the old content stays until the new one is safe on the disk. Only
// the player's own account can read the file.
bool writeWhole(const std::filesystem::path& path, std::string_view bytes);
std::optional<std::string> readWhole(const std::filesystem::path& path);

}  // namespace engine
