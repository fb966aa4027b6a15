#pragma once

#include <filesystem>
#include <string>
#include <vector>

// What is wrong in the master tables, a line each: rules of content/expected/tables.txt that a table breaks,
// and settings (content/text/MasterSettings/) under which the client would lose rows or refuse a whole table.
std::vector<std::string> faultsOfTables(const std::filesystem::path& content);
