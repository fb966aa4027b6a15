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

// A call that gets no answer is repeated, as often as the player closes the dialog about it; a refusal is
// returned untold. What a reply changes of the player has been applied.
using Reply = std::shared_ptr<const Net::Api::OfferResponse>;
using Gifts = engine::OrderedMap<std::string, int>;  // counts by item
Step<Reply> startOffer(std::string enemyID);
Step<Reply> offer(Gifts gifts);
Step<Reply> askForResult();
Step<> tellRefusal(Reply refusal);

}  // namespace Orvane::Scout
