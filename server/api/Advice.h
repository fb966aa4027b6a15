#pragma once

#include <string>

#include "server/call/Codes.h"

// What the player reads in the dialog of a refusal: a Japanese sentence that says what to do.
std::string adviceOf(const Refusal& refusal);
