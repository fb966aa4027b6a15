#pragma once
#include <cstdint>
#include <string>

#include "engine/fields/Fields.h"
#include "game/data/Enums.h"

namespace Orvane {

// The base of everything that appears on the map, in a battle or in a list: its master entry, its graphic,
// and a key that distinguishes two instances of the same entry.
struct Actor {
  std::string id = "0";       // master id
  std::int64_t uniqueID = 0;  // the server's number of an owned instance
  std::string name;
  int objid = 0;  // the graphic, see MonsterObjectInfo
  ACTORTYPE actorType = ACTORTYPE::NONE;
  float width = 0;
  float height = 0;
  std::string actorGuid;  // 32 hexadecimal digits, or the server's uuid of an owned monster; never parsed
  bool bookFlag = false;  // belongs in the monster book
  int bookID = 0;

  Actor() { createGuid(); }
  virtual ~Actor() = default;
  Actor(const Actor&) = default;  // a copy keeps the key
  Actor(Actor&&) = default;
  Actor& operator=(const Actor&) = default;
  Actor& operator=(Actor&&) = default;

  void createGuid();
  bool isIDError() const { return id.empty() || uniqueID <= 0; }
  virtual void destroy() {}

  FIELDS(id, uniqueID, name, objid, actorType, width, height, actorGuid, bookFlag, bookID)
};

// The player's figure on the map.
struct PlayerInfo : Actor {
  int direction = 0;
  FIELDS_OF(Actor, direction)
};

}  // namespace Orvane
