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

// Call it when the page of a new monster that waits among the presents has closed. The page has marked it as new in
// the player's box, where it is not.
void unmarkAsNew(const std::string& monsterID);

// Loads a poster or a button from the server. Calls back once, on a later frame; with an
// empty sprite on failure.
void loadGachaPicture(const std::string& name, std::function<void(const Sprite&)> loaded);
