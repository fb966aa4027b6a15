#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

#include <string>

// Makes the tables of a new world, or carries those of an older one over, with all that they hold. Throws when
// the file was made by a newer server, or by one too old to be carried over, and leaves it as it is.
void bringUpToDate(SQLite::Database& database, const std::string& file);
