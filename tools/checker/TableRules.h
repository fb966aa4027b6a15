#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Checks of the master tables. Each returns one line for each error.

// Checks the tables against the rules in content/expected/tables.txt.
std::vector<std::string> faultsOfTables(const std::filesystem::path& content);

// Settings (content/text/MasterSettings/) and cells that would make the game lose rows, reject a whole table
// or misread a date.
std::vector<std::string> faultsOfSettings(const std::filesystem::path& content);
