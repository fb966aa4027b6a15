#pragma once
#include <string>

#include "game/base/Engine.h"

namespace Orvane {

// Forgets the player and his unsaved local data, because the device now has another account.
void dropPlayer();

// Steps that the home and the map scene share when they start.

// Fetches the master tables when the server said that some are new.
Step<> checkMaster();

// Lets the guide tell a scenario; ends when her window has closed. A missing scenario is skipped.
Step<> tellScenario(std::string id);

// Saves the player's tutorial progress on the server. A failure is ignored: the next save sends everything
// again.
Step<> saveSteps();
// Like saveSteps(), but shows a dialog when the save fails, and ends when the player has closed it.
Step<> saveStepsOrTell();

}  // namespace Orvane
