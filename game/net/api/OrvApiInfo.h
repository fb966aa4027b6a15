/*
 * Lists the endpoints of the game server as constants, each with its path, HTTP method and
 * treatment. A call passes its entry to the OrvApiBase constructor, which keeps it in the HTTP
 * component. OrvApiBase itself uses ignoreInfoFlags when it reads server events, and trades when a
 * call fails without a usable answer. Since several entries have the same path and method, the
 * treatment belongs to the entry and not to the address.
 */
#pragma once
#include <cstdint>

#include "game/net/http/OrvHttpConsts.h"

namespace Orvane::Net::Api {

// One endpoint of the game server, and how calls to it are treated.
struct ApiInfo {
  // Calls add their own parts with addURIParameter(), such as "compose" or a portal's id.
  const char* path;  // after the base address, without "/" at its ends
  OrvHttpConsts::Method method;
  bool critical = false;  // uses the critical servers, is sent first, has fewer retries (but for draws)
  // The reply may take longer than the timeout, which then only counts time without progress.
  bool large = false;
  // With 0, no event bits are held back. OnComplete() passes the value on together with the
  // reply's AdditionalInfo.
  std::uint64_t ignoreInfoFlags = 0;  // bits of server events that the replies must not change
  // The entries below are filled by position, so a new member in front of this one would shift
  // their values. trade() sets this flag by name, which spares an entry from spelling out the
  // members before it.
  bool trades = false;                // spends or gives what the player owns
};

// Marks a call that trades. When such a call fails without a clear result, the game loads what the player
// owns before it reports the failure.
constexpr ApiInfo trade(ApiInfo api) {
  // Changes only the copy that was passed in; being constexpr, it can be used in the constants
  // below.
  api.trades = true;
  return api;
}

// Every endpoint of the game server. Some share a path and differ in what their calls append to it.
struct OrvApiInfo {
  using enum OrvHttpConsts::Method;
  static constexpr ApiInfo checkTracking{"servers/check_tracking", POST, true};
  static constexpr ApiInfo getServers{"servers", GET, true};
  static constexpr ApiInfo checkServer{"servers", GET, true};
  static constexpr ApiInfo sendMovingLog{"logs", POST, true};
  static constexpr ApiInfo sendLog{"logs", POST, true};
  // The two flags are critical and large, in this order.
  static constexpr ApiInfo getMaster{"masters", GET, true, true};
  static constexpr ApiInfo login{"tokens", POST, true};
  static constexpr ApiInfo setRelatoinID{"relations", POST, true};
  static constexpr ApiInfo setPassword{"users", PUT, true};
  static constexpr ApiInfo switchUser{"users", PUT, true};
  static constexpr ApiInfo saveDeck{"decks", PUT, true};
  static constexpr ApiInfo loadDeck{"decks", GET};
  static constexpr ApiInfo saveBook{"books", PUT};
  static constexpr ApiInfo loadBook{"books", GET};
  // Both critical and trading, unlike saveDeck and saveBook: when no usable answer comes, the
  // player's belongings are loaded before the caller hears of it.
  static constexpr ApiInfo saveProfil = trade({"profils", PUT, true});
  static constexpr ApiInfo loadProfil{"profils", GET};
  static constexpr ApiInfo loadCurrency{"currency", GET};
  static constexpr ApiInfo checkUser{"users", GET, true};
  static constexpr ApiInfo createUser{"users", POST, true};
  static constexpr ApiInfo saveUser{"users", PUT, true};
  // Large but not critical, while checkUser is the reverse with the same path and method.
  // loadSteps is neither, and its call appends "steps".
  static constexpr ApiInfo loadUser{"users", GET, false, true};
  static constexpr ApiInfo saveSteps{"users", PUT};
  static constexpr ApiInfo loadSteps{"users", GET};
  static constexpr ApiInfo checkBadge{"badge", GET};
  static constexpr ApiInfo getFriendList{"friends", GET};
  static constexpr ApiInfo friendAction{"friends", POST};
  static constexpr ApiInfo getBlockList{"blocks", GET};
  static constexpr ApiInfo blockAction{"blocks", POST};
  static constexpr ApiInfo getPresentList{"presents", GET};
  static constexpr ApiInfo getReceivedPresentList{"presents", GET};
  // Receiving changes what the player owns; the two entries above only list presents.
  static constexpr ApiInfo receivePresent = trade({"presents", POST});
  static constexpr ApiInfo getLoginBonus{"bonus/login", GET};
  static constexpr ApiInfo ShopItemList{"shop", GET};
  static constexpr ApiInfo ShopPurchase = trade({"shop", POST});
  static constexpr ApiInfo getGachaList{"gachas", GET};
  static constexpr ApiInfo getGachaRates{"gachas", GET};
  // Critical as well as trading. A refusal that arrives as a reply goes through OnComplete() and
  // causes no reload; only OnError() does that.
  static constexpr ApiInfo drawGacha = trade({"gachas", POST, true});
  static constexpr ApiInfo getGachaRecord{"gachas", GET};
  static constexpr ApiInfo getGachaInfo{"gachas", GET};
  static constexpr ApiInfo useItem = trade({"items", PUT});
  static constexpr ApiInfo getItemList{"items", GET};
  static constexpr ApiInfo trophyStatus{"trophy", POST};
  static constexpr ApiInfo trophySetChecked{"trophy", POST};
  static constexpr ApiInfo loadOption{"options", GET};
  static constexpr ApiInfo saveOption{"options", PUT};
  // Same path, method and flags as composeMonster. The calls append "sell" and "compose", so the
  // server can tell them apart.
  static constexpr ApiInfo sellMonster = trade({"monsters", POST});
  static constexpr ApiInfo composeMonster = trade({"monsters", POST});
  static constexpr ApiInfo GetInquiryCode{"inquiry", GET};
  static constexpr ApiInfo RuzarovodeSendWalkCounts = trade({"ruzarovode", PUT});
  static constexpr ApiInfo RuzarovodeGenerateItem = trade({"ruzarovode", POST});
  static constexpr ApiInfo RuzarovodeCheckGenerator{"ruzarovode", POST};
  static constexpr ApiInfo v101_FinishMapBattle{"v101/mapbattle", POST};
  static constexpr ApiInfo v101_GetMonstersNestRecord{"v101/monsters_nest", GET};
  static constexpr ApiInfo v101_FinishMonstersNest{"v101/monsters_nest", POST};
  // Starting and offering can cost the player something, so both trade. v101_OfferResult only asks
  // what became of the last offer and does not.
  static constexpr ApiInfo v101_startOfferEnemy = trade({"v101/offer", PUT});
  static constexpr ApiInfo v101_OfferEnemy = trade({"v101/offer", POST});
  static constexpr ApiInfo v101_OfferResult{"v101/offer", GET};
  // The three portal queries differ in what they append: the detail call a portal's id, the list
  // call a part that starts with "@", and the stats call that same part followed by "stats".
  static constexpr ApiInfo getPortalDetail2{"v101/portals", GET};
  static constexpr ApiInfo getPortalList2{"v101/portals", GET};
  static constexpr ApiInfo getPortalStats2{"v101/portals", GET};
  // Trades although it is a GET, as getPortalBattleRewards does below. The method does not show
  // whether a call changes what the player owns, so the flag must be chosen by the call's effect.
  static constexpr ApiInfo checkinPortal = trade({"v101/portals", GET});
  static constexpr ApiInfo summonPortalBoss = trade({"v101/portalbattle", PUT});
  static constexpr ApiInfo chargePortalBattle = trade({"v101/portalbattle", PUT});
  static constexpr ApiInfo checkPortalBattleAttackable{"v101/portalbattle", GET};
  static constexpr ApiInfo getPortalBattleStat{"v101/portalbattle", GET};
  static constexpr ApiInfo portalBattleCallHelp{"v101/portalbattle", POST};
  // Attacking, finishing and leaving a fight do not trade; among the fight's entries, the flag is
  // on summoning, charging and fetching the rewards.
  static constexpr ApiInfo attackPortalBattle{"v101/portalbattle", POST};
  static constexpr ApiInfo finishPortalBattle{"v101/portalbattle", POST};
  static constexpr ApiInfo leavePortalBattle{"v101/portalbattle", POST};
  static constexpr ApiInfo getPortalBattleRewards = trade({"v101/portalbattle", GET});
  static constexpr ApiInfo portalBattleSendMessage{"v101/portalbattle", POST};
  static constexpr ApiInfo getPortalBossList{"v101/portalbattle", GET};
  static constexpr ApiInfo v101_setPortalShare{"v101/portals/share", PUT};
  static constexpr ApiInfo v101_getPortalShare{"v101/portals/share", GET};
  static constexpr ApiInfo v101_getPortalVisited{"v101/portals/share/visited", GET};
  static constexpr ApiInfo v101_getUserCouponList{"v101/coupons", GET};
  static constexpr ApiInfo v101_getPortalUserCouponList{"v101/coupons", GET};
  // Using a coupon trades, while deleting one does not, so a deletion that fails is reported
  // without a reload.
  static constexpr ApiInfo v101_useCoupon = trade({"v101/coupons", PUT});
  static constexpr ApiInfo v101_deleteCoupon{"v101/coupons", DELETE};
  static constexpr ApiInfo v101_getUserCouponInfo{"v101/coupons", GET};
  static constexpr ApiInfo tpointRetaltion{"tpoint/relation", GET};
  static constexpr ApiInfo tpointExchange = trade({"tpoint/exchange", POST});
  static constexpr ApiInfo dummy{"portals", GET};
};

}  // namespace Orvane::Net::Api
