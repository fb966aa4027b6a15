#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/gacha/GachaLayoutData.h"

// Leads the player through a draw, from the question to the result screen. A machine's page uses it, and the
// result screen for drawing again. True when the result screen is opening; the caller's screen then closes
// and ends this routine. False when the player has refused, or has read why the draw failed. `sceneCount`
// counts the draws in a row, from 0.
Step<bool> drawGacha(Orvane::GachaInfo gacha, GachaLayoutData page, int sceneCount);

// What the player has of what a gacha costs. The number in the gacha's record is as old as the record.
int heldFor(const Orvane::GachaInfo& gacha);

// Shows what a gacha is paid with: coins, diamonds or an item.
void showCostIcon(Image& icon, const Orvane::GachaInfo& gacha);
