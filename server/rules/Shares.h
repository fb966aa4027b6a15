#pragma once

#include "server/call/Call.h"

// Portals that players show to their friends. A friend may enter for a day; who has been there once knows the way,
// and may come every day for a month.

void showPortalTo(Call& call, std::int64_t portal, std::int64_t player, std::int64_t other);

// Whether the player has shown it to his friends lately, and the showing. Returns to how many.
bool isShared(Call& call, std::int64_t portal);
int shareWithFriends(Call& call, std::int64_t portal);

// Refuses the call when the player may not enter by this share now.
void visitShare(Call& call, std::int64_t share);
