#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/gacha/GachaLayoutData.h"

// A draw from the question to the result screen: the same from a machine's page and from the result before.
//
// True when the result is on its way; the screen that asked goes then, and this routine with it. False when
// the player has said no, or has read why there was no draw. `sceneCount` counts the draws in a row, from 0.
Step<bool> drawGacha(Orvane::GachaInfo gacha, GachaLayoutData page, int sceneCount);

// The picture of what a gacha is paid with.
void showCostIcon(Image& icon, const Orvane::GachaInfo& gacha);
