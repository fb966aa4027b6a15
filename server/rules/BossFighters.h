#pragma once

#include "server/rules/BossFights.h"

// Who is in a fight against a boss. Nothing runs between calls: each call of a fighter first catches up on who
// has fallen silent, and on what the server's own players have done.

// Lets the player in, for one more attempt. Refuses when all places are taken.
void joinFight(Call& call, const BossFight& fight);

// The fight as it stands now, for a player who is in it; this is his sign of life. Whoever only fell silent
// is let in again. Anybody else is refused with the code.
BossFight attendFight(Call& call, std::int64_t id, Code otherwise);
// The same for a look from outside, which everybody may have.
BossFight watchFight(Call& call, std::int64_t id, Code otherwise);

void leaveFight(Call& call, const BossFight& fight, BossFight::Deed deed);

// A game repeats its calls until they are answered. So what ended one stay may come when the player is back, and
// must not end the next.
bool isOfAnEarlierStay(Call& call, const BossFight& fight);

// Takes life from the boss, never more than it has.
void strikeBoss(Call& call, BossFight& fight, BossFight::Deed deed, std::int64_t damage);

// Some of the server's own players set out for the fight. Returns how many.
int callNeighbours(Call& call, const BossFight& fight);
