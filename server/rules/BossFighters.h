#pragma once

#include "server/rules/BossFights.h"

// The players in a fight against a boss. Nothing runs between calls: each call of a fighter first removes
// players who no longer send calls, and plays the moves of the server's own players (neighbours).

// Adds the calling player to the fight, or starts another attempt. Refuses when all places are taken.
void joinFight(Call& call, const BossFight& fight);

// Returns the present fight for a player who takes part, and notes that he is still there. A player who was
// only removed for his silence is let in again. For anybody else the call is refused with the given code.
BossFight attendFight(Call& call, std::int64_t id, Code otherwise);
// Like attendFight(), but for a call that everybody may make, also from outside the fight.
BossFight watchFight(Call& call, std::int64_t id, Code otherwise);

void leaveFight(Call& call, const BossFight& fight, BossFight::Deed deed);

// Whether the call was made during an earlier stay in the fight. A game repeats its calls until it gets an
// answer, so the call that ended one stay may arrive when the player is back, and must not end the next stay.
bool isOfAnEarlierStay(Call& call, const BossFight& fight);

// Takes hit points from the boss, but never more than it has.
void strikeBoss(Call& call, BossFight& fight, BossFight::Deed deed, std::int64_t damage);

// Sends some neighbours to the fight. Returns how many.
int callNeighbours(Call& call, const BossFight& fight);
