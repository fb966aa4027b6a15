#pragma once
#include "game/base/Engine.h"
#include "game/net/api/TPointCalls.h"

// The link between the player's account and the point service, for the two screens that offer it.
using LoyaltyLink = Orvane::Net::Api::TPointRelation::Response;

// Asks the server, behind the connecting indicator.
Step<LoyaltyLink> checkLoyaltyLink();

// Opens the service's page. True when the player has come back from it, so that the link may have changed;
// false at once when the page went to the device's browser.
Step<bool> visitLoyaltyPage(std::string url, bool inBrowser);
