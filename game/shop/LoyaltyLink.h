#pragma once
#include "game/base/Engine.h"
#include "game/net/api/TPointCalls.h"

// The link between the player's account and the loyalty-point service, for the two screens that offer it.
using LoyaltyLink = Orvane::Net::Api::TPointRelation::Response;

// Asks the server for the state of the link, showing the connecting indicator.
Step<LoyaltyLink> checkLoyaltyLink();

// Opens the service's page. Returns true when the player has closed it, so that the link may have changed;
// returns false at once when the page was opened in the device's browser.
Step<bool> visitLoyaltyPage(std::string url, bool inBrowser);
