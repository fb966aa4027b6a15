#include "server/api/Endpoints.h"

#include "server/rules/Rules.h"

namespace {

constexpr auto open = Endpoint::open, reads = Endpoint::reads, changes = Endpoint::changes;

// The first match is used, so a fixed word must stand above a wildcard.
constexpr Endpoint endpoints[] = {
    {"GET", "servers", open, listServers},
    {"GET", "servers/n", open, checkServer},
    {"GET", "servers/u", open, checkServer},
    {"POST", "servers/check_tracking", open, checkTracking},

    {"POST", "users", open, createUser},
    {"POST", "tokens", open, login},
    {"PUT", "users/passwd", changes, setPassword},
    {"PUT", "users/*/switch", open, switchUser},
    {"POST", "relations", changes, setRelation},
    {"GET", "inquiry", reads, inquiryCode},

    {"GET", "users", reads, loadUser},
    {"PUT", "users", changes, nullptr},
    {"GET", "users/steps", reads, loadSteps},
    {"PUT", "users/steps", changes, saveSteps},
    {"GET", "users/*", reads, checkUser},
    {"GET", "profils", reads, loadProfil},
    {"PUT", "profils", changes, saveProfil},
    {"GET", "options", reads, loadOptions},
    {"PUT", "options", changes, saveOptions},
    {"GET", "currency", reads, loadCurrency},
    {"GET", "decks", reads, loadDecks},
    {"PUT", "decks", changes, saveDecks},
    {"GET", "books", reads, loadBook},
    {"PUT", "books", changes, saveBook},
    {"GET", "badge", reads, checkBadge},
    {"GET", "masters/client/*", reads, loadMasters},

    {"POST", "logs/action", changes, logAction},
    {"POST", "logs/system", open, logSystem},
    {"POST", "logs/@*/moving", changes, logMoving},

    {"GET", "items/list", reads, loadItems},
    {"PUT", "items/*", changes, useItem},
    {"GET", "shop", reads, listShops},
    {"POST", "shop", changes, purchase},
    {"GET", "v101/coupons/*/list", reads, listCoupons},
    {"GET", "v101/coupons/*/list_portal", reads, listPortalCoupons},
    {"GET", "v101/coupons/*", reads, showCoupon},
    {"PUT", "v101/coupons/*", changes, useCoupon},
    {"DELETE", "v101/coupons/*", changes, deleteCoupon},

    {"GET", "presents/received/*/*", reads, listReceivedPresents},
    {"GET", "presents/*/*", reads, listPresents},
    {"POST", "presents/receive", changes, receivePresents},
    {"GET", "bonus/login", changes, loginBonus},
    {"POST", "trophy", changes, trophyStatus},
    {"POST", "trophy/check", changes, checkTrophies},

    {"GET", "gachas/list", reads, listGachas},
    {"GET", "gachas/records", reads, listDraws},
    {"GET", "gachas/rates/*", reads, showGachaRates},
    {"GET", "gachas/*", reads, showGacha},
    {"POST", "gachas/*", changes, drawGacha},

    {"POST", "monsters/compose", changes, composeMonster},
    {"POST", "monsters/sell", changes, sellMonsters},

    {"GET", "friends", changes, listFriends},  // changes: it marks new friends as seen
    {"POST", "friends/*/*", changes, actOnFriend},
    {"GET", "blocks", reads, listBlocks},
    {"POST", "blocks/*/*", changes, actOnBlock},

    {"PUT", "ruzarovode/walkcount", changes, reportSteps},
    {"POST", "ruzarovode/*/check_generator", changes, showGenerator},
    {"POST", "ruzarovode/*/generate_item", changes, runGenerator},
    {"GET", "ruzarovode", reads, nullptr},

    {"POST", "v101/mapbattle/finish", changes, finishMapBattle},
    {"GET", "v101/monsters_nest/record", reads, showNestRecords},
    {"POST", "v101/monsters_nest/finish", changes, finishNest},
    {"PUT", "v101/offer", changes, startOffer},
    {"POST", "v101/offer", changes, makeOffer},
    {"GET", "v101/offer/result", reads, showOffer},

    {"GET", "v101/portals/share", reads, listShares},
    {"GET", "v101/portals/share/visited/*", reads, listVisits},
    {"PUT", "v101/portals/share/*", changes, sharePortal},
    {"GET", "v101/portals/checkin/*/*", changes, checkInAtPortal},
    {"GET", "v101/portals/@*/stats", reads, listPortalStats},
    {"GET", "v101/portals/@*", reads, listPortals},
    {"GET", "v101/portals/*", reads, showPortal},
    {"GET", "portals", reads, nullptr},

    {"GET", "v101/portalbattle", reads, listBossFights},
    {"PUT", "v101/portalbattle/*/summon/*", changes, summonBoss},
    {"GET", "v101/portalbattle/*/check", changes, enterBossFight},
    {"PUT", "v101/portalbattle/*/charge", changes, payForRetry},
    {"GET", "v101/portalbattle/*/stat", reads, showBossFight},
    {"POST", "v101/portalbattle/*/callhelp", changes, callForHelp},
    {"POST", "v101/portalbattle/*/attack", changes, attackBoss},
    {"POST", "v101/portalbattle/*/finish", changes, finishBossFight},
    {"POST", "v101/portalbattle/*/leave", changes, leaveBossFight},
    {"GET", "v101/portalbattle/*/rewards", changes, takeBossRewards},
    {"POST", "v101/portalbattle/*/message", changes, sayInBossFight},

    {"GET", "tpoint/relation", reads, showLoyalty},
    {"POST", "tpoint/exchange", changes, exchangeBadges},
};

// Removes the first part of the path, up to the next slash, and returns it.
std::string_view takePart(std::string_view& path) {
  const std::size_t end = std::min(path.find('/'), path.size());
  const std::string_view part = path.substr(0, end);
  path.remove_prefix(std::min(end + 1, path.size()));
  return part;
}

bool fits(std::string_view pattern, std::string_view path, std::vector<std::string>& parts) {
  parts.clear();
  while (!pattern.empty() && !path.empty()) {
    const std::string_view wanted = takePart(pattern), part = takePart(path);
    if (wanted.ends_with('*') && part.starts_with(wanted.substr(0, wanted.size() - 1)))
      parts.emplace_back(part);
    else if (wanted != part)
      return false;
  }
  return pattern.empty() && path.empty();
}

}  // namespace

const Endpoint* findEndpoint(std::string_view method, std::string_view path,
                             std::vector<std::string>& parts) {
  for (const Endpoint& endpoint : endpoints)
    if (method == endpoint.method && fits(endpoint.path, path, parts)) return &endpoint;
  return nullptr;
}
