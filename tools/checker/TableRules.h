#pragma once

#include <filesystem>
#include <string>
#include <vector>

// What is wrong in the master tables, a line each.

// Rules of content/expected/tables.txt that a table breaks.
std::vector<std::string> faultsOfTables(const std::filesystem::path& content);

// Settings (content/text/MasterSettings/) and cells with which the client would lose rows, refuse a whole
// table or misread a date.
std::vector<std::string> faultsOfSettings(const std::filesystem::path& content);
