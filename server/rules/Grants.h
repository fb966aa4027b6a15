#pragma once

#include <cstdint>
#include <string>

#include "server/call/Call.h"

// Giving and taking items, monsters and currencies, for all rules. Every change is noted in `Call::changes`.

namespace ItemCategory {
inline constexpr int coins = 1, diamonds = 2, crystal = 5, stamina = 10, heal = 17, coupon = 22, set = 32,
                     passiveSkill = 50, monster = 100, other = 101;
}

// The currencies are items too. Medals have the category "other".
namespace Currency {
inline const Item coins{ItemCategory::coins, "1"}, diamonds{ItemCategory::diamonds, "2"},
    crystals{ItemCategory::crystal, "5"}, medals{ItemCategory::other, "6"};
}
// The item with this id. Throws when the table "item" has none.
Item itemWithId(const Call& call, const std::string& id);

// Gives a new account what the table "newcomer" lists.
void grantNewcomer(Call& call);

// Adds teams until the player has `count` of them. A new team holds the favourite monster, or else the
// oldest.
void grantTeams(Call& call, std::int64_t count);

// Gives a monster. A player has only one monster of each type: a second one makes the first stronger
// ("eaten"), or is sold if the first has reached its last level. When the box is full, a new monster goes to
// the presents ("via_present"). The returned record has the form that the game's result screens read; it has
// a `monster_id` only if the monster went into the box.
Json giveMonster(Call& call, const std::string& type, std::int64_t level = 1);
bool hasRoomFor(Call& call, const std::string& monster);

// Adds coins, diamonds, medals or items. What exceeds the limit in the item table goes to the presents.
void giveItem(Call& call, const Item& item, std::int64_t count);

// The amount that the player has, and the amount that may still be added.
std::int64_t countOf(Call& call, const Item& item);
std::int64_t roomFor(Call& call, const Item& item);

// Takes something away. Returns false and changes nothing when the player has too little.
bool takeItem(Call& call, const Item& item, std::int64_t count);

// Gives coins and medals for a sold monster and returns the amounts before and after. Only what fitted the
// player's limits is reported, because the game adds these numbers to its own copy.
Json sell(Call& call, std::int64_t coins, std::int64_t medals);

// `item` may be a monster.
void sendPresent(Call& call, const Item& item, std::int64_t count, const std::string& message);
