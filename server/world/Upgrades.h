#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

#include <string>

// Creates the tables of a new world, or upgrades those of an older one and keeps all that they hold. Throws
// when the file was made by a newer server, or by one that is too old, and then leaves the file unchanged.
void bringUpToDate(SQLite::Database& database, const std::string& file);
