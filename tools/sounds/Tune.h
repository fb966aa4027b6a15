#pragma once

#include <filesystem>

#include "tools/sounds/Audio.h"

// Plays a tune of content/sounds/music/; content/sounds/README.md describes the notation. Throws
// std::runtime_error("file:line: what") on an error.
Audio playTune(const std::filesystem::path& file);
