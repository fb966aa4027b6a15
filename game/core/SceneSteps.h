#pragma once
#include <string>

#include "game/base/Engine.h"

namespace Orvane {

// Forgets the player of this run and what waits to be saved of him: the device has another account now.
void dropPlayer();

// What home and map both do as they start.

// Fetches the master tables when the server said that some are new.
Step<> checkMaster();

// The guide tells a scenario; ends when the player has heard it all. A missing one is left out.
Step<> tellScenario(std::string id);

// Tells the server how far the player has come. The result does not matter: the next save sends all again.
Step<> saveSteps();
// The same, but a failure is told; ends when the player has read that.
Step<> saveStepsOrTell();

}  // namespace Orvane
