#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A file that is there whole or not at all: whatever happens while it is written, the old content stays until
// the new one is safe on the disk. Only the player's own account can read it.
bool writeWhole(const std::filesystem::path& path, std::string_view bytes);
std::optional<std::string> readWhole(const std::filesystem::path& path);

}  // namespace engine
