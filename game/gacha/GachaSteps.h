#pragma once
#include <functional>
#include <string>

#include "engine/draw/Texture.h"
#include "game/base/Engine.h"
#include "game/monster/detail/UIMonsterDetail.h"

class UIDialog;

// What the routines of all gachas do.

// Until the dialog has been answered, so that the next one comes while it fades. At once for none.
Step<> untilClosed(Ref<UIDialog> dialog);

// Shows a monster that the player has got for the first time, until he has read its page.
Step<> introduceMonster(std::string monsterID, bool viaPresent, Orvane::UIMonsterDetail::CALLER_TYPE caller);

// A poster or a button from the server's pictures; none when it can't be had. Answers once, on a later frame.
void loadGachaPicture(const std::string& name, std::function<void(const Sprite&)> loaded);
