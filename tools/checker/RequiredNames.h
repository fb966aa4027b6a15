#pragma once

#include <filesystem>
#include <vector>

#include "tools/checker/Names.h"

// The names that content/expected/ lists, because the code puts them together while it runs.
std::vector<RequiredName> expectedNames(const std::filesystem::path& content);

// Names that stand as they are in the sources of the game and in its templates.
std::vector<RequiredName> writtenNames(const std::filesystem::path& root);

// Pictures, bundles and scenarios that master tables name.
std::vector<RequiredName> tableNames(const std::filesystem::path& tables);
