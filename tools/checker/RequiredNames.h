#pragma once

#include <filesystem>
#include <vector>

#include "tools/checker/Names.h"

// The names listed in content/expected/. The code composes these names at run time, so they can't be found in
// it.
std::vector<RequiredName> expectedNames(const std::filesystem::path& content);

// The names that are written out in the game's sources and templates.
std::vector<RequiredName> writtenNames(const std::filesystem::path& root);

// The pictures, bundles and scenarios named in the master tables.
std::vector<RequiredName> tableNames(const std::filesystem::path& tables);
