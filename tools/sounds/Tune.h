#pragma once

#include <filesystem>

#include "tools/sounds/Audio.h"

// Plays a tune from content/sounds/music/. content/sounds/README.md describes the notation.
// Throws std::runtime_error("file:line: what") on a fault.
Audio playTune(const std::filesystem::path& file);
