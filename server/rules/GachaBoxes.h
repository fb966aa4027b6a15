#pragma once

#include "server/call/Call.h"

// A box gacha: a box with so many of each prize, of one's own or shared by all players.

// The record of the box as it is now; `gacha` is the record of the gacha itself.
Json gachaBoxOf(Call& call, const std::string& gachaId, const Json& gacha);

std::int64_t remainingInBox(Call& call, const std::string& gachaId);

struct BoxPrizes {
  Json items = Json::array(), monsters = Json::array();
};

// Takes prizes out and gives them to the player. Needs as many in the box.
BoxPrizes drawFromBox(Call& call, const std::string& gachaId, std::int64_t plays);

// When the player comes to the box, so that after the last draw he has seen it empty.
void refillIfEmpty(Call& call, const std::string& gachaId);
