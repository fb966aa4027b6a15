#pragma once
#include <string>

#include "game/base/Engine.h"
#include "game/net/api/OfferChance.h"

// The questions of scout time to the player and its calls to the server. Each routine ends with the answer.
namespace Orvane::Scout {

Step<bool> confirm(const std::string& head, const std::string& question);
Step<bool> confirmDiamonds(const std::string& question);
// Tells the player when a recruited monster did not simply go into the box.
Step<> tellWhereabouts(std::shared_ptr<const Net::Api::OfferResponse> joined);

// A call without an answer is repeated until the player gives up the scout. A refusal by the server is
// returned without a message: the caller shows it with `tellRefusal`. A successful reply has already updated
// the player's data.
using Reply = std::shared_ptr<const Net::Api::OfferResponse>;
using Gifts = engine::OrderedMap<std::string, int>;  // counts by item
Step<Reply> ScoutTime_StartAPI(std::string enemyID);
Step<Reply> ScoutTime_OfferAPI(Gifts gifts);
Step<Reply> CheckOffer();
Step<> tellRefusal(Reply refusal);

}  // namespace Orvane::Scout
