#pragma once

#include <filesystem>
#include <string>

// Throws when the file can't be read.
std::string readFile(const std::filesystem::path& file);
