#pragma once
#include "game/base/Engine.h"
#include "game/net/api/OrvApiBase.h"

// Asks the server for the player's currencies and items, after a call that changed them without telling how.
// Both are asked for in any case; the result is the first failure, or a success.
Step<Orvane::Net::Api::OrvApiBase::APIResponseBase> reloadBelongings();
