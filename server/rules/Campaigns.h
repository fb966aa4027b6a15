#pragma once

#include "server/call/Call.h"
#include "server/rules/Places.h"

// Whether the table "campaign" has an open window for it now.
bool campaignRuns(Call& call, std::int64_t campaign);

// The running campaigns that this portal takes part in; the map marks it for them.
Json campaignsAt(Call& call, const Place& place);

// Gives what running campaigns add to a check-in, and returns it as a list of rewards.
Json giveCampaignGifts(Call& call, const Place& place);
