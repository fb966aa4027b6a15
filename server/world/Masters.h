#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "server/world/Clock.h"
#include "server/world/Store.h"
#include "server/world/Table.h"

// The master tables that the game downloads. Each table is compressed once, and carries the version in which
// it last changed. The store remembers these versions, so that a game gets exactly the tables that have
// changed since its last visit.
class Masters {
 public:
  struct Packed {
    std::string name;
    std::int64_t version;
    std::string text;  // the table, compressed with zlib, in Base64
  };

  Masters(Store& store, const Clock& clock, const std::filesystem::path& folder);

  std::int64_t version() const { return newest_; }
  const std::vector<Packed>& all() const { return tables_; }

  // A table for the server's own rules. Throws when the table does not exist.
  const Table& table(const std::string& name) const;

 private:
  std::int64_t newest_ = 0;
  std::vector<Packed> tables_;
  std::map<std::string, Table> opened_;
};
