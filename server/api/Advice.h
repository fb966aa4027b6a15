#pragma once

#include <string>

#include "server/call/Codes.h"

// The Japanese sentence that the game shows when a call is refused. It tells the player what to do.
std::string adviceOf(const Refusal& refusal);
