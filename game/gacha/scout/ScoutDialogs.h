#pragma once
#include <string>

#include "game/base/Engine.h"
#include "game/net/api/OfferChance.h"

// What scout time asks the player and the server, each as a step that ends with the answer.
namespace Orvane::Scout {

Step<bool> confirm(const std::string& head, const std::string& question);
Step<bool> confirmDiamonds(const std::string& question);
// Where a recruit has gone that did not simply come into the box.
Step<> tellWhereabouts(std::shared_ptr<const Net::Api::OfferResponse> joined);

// A call that gets no answer is repeated until the player gives it up, and with it the scout; a refusal is returned
// untold. What a reply changes of the player has been applied.
using Reply = std::shared_ptr<const Net::Api::OfferResponse>;
using Gifts = engine::OrderedMap<std::string, int>;  // counts by item
Step<Reply> ScoutTime_StartAPI(std::string enemyID);
Step<Reply> ScoutTime_OfferAPI(Gifts gifts);
Step<Reply> CheckOffer();
Step<> tellRefusal(Reply refusal);

}  // namespace Orvane::Scout
