#pragma once

#include <string>

class World;

// The step that a player takes on the link page of the point service: the ticket in its address says who it
// is. False for a ticket that is forged or too old.
bool linkLoyaltyAccount(World& world, const std::string& ticket);
