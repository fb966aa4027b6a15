#pragma once

#include "server/call/Call.h"
#include "server/rules/Places.h"

// Whether the table "campaign" has a period for this campaign that is open now.
bool campaignRuns(Call& call, std::int64_t campaign);

// The running campaigns in which this portal takes part. The map marks such portals.
Json campaignsAt(Call& call, const Place& place);

// Gives the extra rewards that running campaigns add to a check-in, and returns them as a list.
Json giveCampaignGifts(Call& call, const Place& place);
