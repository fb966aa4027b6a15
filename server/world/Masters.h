#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "server/world/Clock.h"
#include "server/world/Store.h"
#include "server/world/Table.h"

// The master tables that the game asks for. Each is packed once, and carries the version since which it is as
// it is now; the store remembers these, so that a game that was away gets exactly what has changed.
class Masters {
 public:
  struct Packed {
    std::string name;
    std::int64_t version;
    std::string text;  // Base64 of the zlib stream of the table
  };

  Masters(Store& store, const Clock& clock, std::filesystem::path folder);

  std::int64_t version() const { return newest; }
  const std::vector<Packed>& all() const { return tables; }

  // For the rules of the server; the world is locked meanwhile. Throws when there is no such table.
  const Table& table(const std::string& name) const;

 private:
  std::filesystem::path folder;
  std::int64_t newest = 0;
  std::vector<Packed> tables;
  mutable std::map<std::string, Table> opened;
};
