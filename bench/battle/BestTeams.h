#pragma once
#include "bench/battle/Fight.h"

namespace Orvane {

std::vector<const MonsterInfo*> kindsUpTo(int rarity);

// Prints the five monsters that do best against each element, and how far common monsters get against the
// rarest ones.
void printBestTeams();

}  // namespace Orvane
