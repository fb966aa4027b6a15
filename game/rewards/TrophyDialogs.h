#pragma once
#include "game/rewards/AchievedItem.h"

// The three dialogs of the trophy screen. Each ends when the player closes it, and at once when it can't be
// loaded.

// Shows the new trophies and their rewards.
Step<> showNewTrophies(std::vector<std::int64_t> trophy_ids);

// Shows how many trophies of each rank the player has.
Step<> showTrophyCounts(std::vector<std::int64_t> trophy_ids);

// Lists the rewards that were sent to the present box. Returns true when the player wants to go there.
Step<bool> showTrophyRewards(std::vector<TrophyReward> rewards);
