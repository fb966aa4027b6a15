#pragma once
#include <functional>
#include <memory>

#include "game/base/Engine.h"
#include "game/net/api/SaveProfil.h"

// Saves the profile with one changed value, and shows the connecting indicator meanwhile. The game's own data
// changes only after the server has accepted it.
using ProfileSave = std::shared_ptr<const Orvane::Net::Api::SaveProfil>;
Step<ProfileSave> changeProfile(std::string Orvane::UserInfo::*field, std::string value);

// The player's linked account of a service. Empty when none is linked.
std::string linkedAccount(const std::string& service);
