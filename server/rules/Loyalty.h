#pragma once

#include <string>

class World;

// Called when a player confirms the link on the loyalty service's page. The ticket in the page's address
// tells which player it is. Returns false when the ticket is forged or too old.
bool linkLoyaltyAccount(World& world, const std::string& ticket);
