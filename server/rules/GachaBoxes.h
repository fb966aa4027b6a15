#pragma once

#include "server/call/Call.h"

// Box gachas: a box with a certain number of each prize. The box belongs to one player or is shared by all.

// The record of the box in its present state; `gacha` is the record of the gacha itself.
Json gachaBoxOf(Call& call, const std::string& gachaId, const Json& gacha);

std::int64_t remainingInBox(Call& call, const std::string& gachaId);

struct BoxPrizes {
  Json items = Json::array(), monsters = Json::array();
};

// Draws prizes and gives them to the player. The box must hold at least `plays` prizes.
BoxPrizes drawFromBox(Call& call, const std::string& gachaId, std::int64_t plays);

// Refills an empty box. Called when the player opens the box, so that after the last draw he still sees it
// empty.
void refillIfEmpty(Call& call, const std::string& gachaId);
