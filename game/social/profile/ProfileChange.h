#pragma once
#include <functional>
#include <memory>

#include "game/base/Engine.h"
#include "game/net/api/SaveProfil.h"

// Saves the profile with a change, behind the connecting indicator. The player's own record gets the change
// only when the server has taken it.
using ProfileSave = std::shared_ptr<const Orvane::Net::Api::SaveProfil>;
Step<ProfileSave> changeProfile(std::string Orvane::UserInfo::*field, std::string value);

// The account that the player has linked with a service; empty without one.
std::string linkedAccount(const std::string& service);
