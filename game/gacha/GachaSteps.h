#pragma once
#include <functional>
#include <string>

#include "engine/draw/Texture.h"
#include "game/core/GameManager.h"
#include "game/data/player/UserData.h"
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/ui/dialogs/Awaited.h"

// What the routines of all gachas do.

// Shows a monster that the player has got for the first time, until he has read its page.
Step<> introduceMonster(std::string monsterID, bool viaPresent, Orvane::UIMonsterDetail::CALLER_TYPE caller);

// A poster or a button from the server's pictures; none when it can't be had. Answers once, on a later frame.
void loadGachaPicture(const std::string& name, std::function<void(const Sprite&)> loaded);
