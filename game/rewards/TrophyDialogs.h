#pragma once
#include "game/rewards/AchievedItem.h"

// The three dialogs of the trophy screen. Each ends when it is closed, and at once when it can't be loaded.

// The trophies that are new, with their rewards.
Step<> showNewTrophies(std::vector<std::int64_t> trophy_ids);

// How many of each rank the player has.
Step<> showTrophyCounts(std::vector<std::int64_t> trophy_ids);

// What has gone to the present box. True when the player wants to go there.
Step<bool> showTrophyRewards(std::vector<TrophyReward> rewards);
