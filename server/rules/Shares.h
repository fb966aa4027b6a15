#pragma once

#include "server/call/Call.h"

// Portals that players show to their friends. A friend may enter for a day. After the first visit he may come
// once a day for a month.
constexpr std::int64_t sharedFor = day;

void showPortalTo(Call& call, std::int64_t portal, std::int64_t player, std::int64_t other);

// Whether the player has shared this portal lately, and sharing it with all friends. Returns the number of
// friends.
bool isShared(Call& call, std::int64_t portal);
int shareWithFriends(Call& call, std::int64_t portal);

// Uses a share to visit its portal. Refuses the call when that is not possible now.
void visitShare(Call& call, std::int64_t share);
