#pragma once
#include <functional>
#include <string>

#include "engine/draw/Texture.h"
#include "game/core/GameManager.h"
#include "game/data/player/UserData.h"
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/ui/dialogs/Awaited.h"

// Routines that all gachas share.

// Shows the page of a monster that the player has got for the first time. Ends when the
// player closes the page.
Step<> introduceMonster(std::string monsterID, bool viaPresent, Orvane::UIMonsterDetail::CALLER_TYPE caller);

// Loads a poster or a button from the server. Calls back once, on a later frame; with an
// empty sprite on failure.
void loadGachaPicture(const std::string& name, std::function<void(const Sprite&)> loaded);
