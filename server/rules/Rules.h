/*
 * Declares the functions that answer the game's calls. They share one signature: the Call brings
 * the request, the player and the store, and the returned Json becomes the reply. Where a request
 * cannot be granted, as with offers and shares, the function throws a Refusal instead of
 * returning. Functions that change the player's belongings can add updatesOf() to the reply, after
 * their last write.
 */
#pragma once

#include "server/call/Call.h"

// The rules that answer the calls, one file for each area. Each returns the members of its reply.

// Servers.cpp
Json listServers(Call& call);
Json checkServer(Call& call);
// Ignores the call and answers that there is no redirect.
Json checkTracking(Call& call);

// Accounts.cpp
Json createUser(Call& call);
Json login(Call& call);
Json setPassword(Call& call);
Json switchUser(Call& call);
Json setRelation(Call& call);
Json inquiryCode(Call& call);

// Players.cpp
Json loadUser(Call& call);
Json loadProfil(Call& call);
Json saveProfil(Call& call);
Json loadOptions(Call& call);
Json saveOptions(Call& call);
Json loadSteps(Call& call);
Json saveSteps(Call& call);
Json loadCurrency(Call& call);
Json checkBadge(Call& call);

// Teams.cpp
Json loadDecks(Call& call);
Json saveDecks(Call& call);

// Book.cpp
Json loadBook(Call& call);
Json saveBook(Call& call);

// Contents.cpp
Json loadMasters(Call& call);

// Logs.cpp
Json logAction(Call& call);
Json logSystem(Call& call);
Json logMoving(Call& call);

// Presents.cpp
Json listPresents(Call& call);
Json listReceivedPresents(Call& call);
Json receivePresents(Call& call);

// Bonuses.cpp
Json loginBonus(Call& call);

// Monsters.cpp
Json composeMonster(Call& call);
Json sellMonsters(Call& call);

// Gachas.cpp
Json listGachas(Call& call);
Json showGachaRates(Call& call);
Json showGacha(Call& call);
Json drawGacha(Call& call);
Json listDraws(Call& call);

// Shops.cpp
Json listShops(Call& call);
Json purchase(Call& call);

// Items.cpp
Json loadItems(Call& call);
Json useItem(Call& call);

// Battles.cpp
Json finishMapBattle(Call& call);
Json finishNest(Call& call);
Json showNestRecords(Call& call);

// Scouts.cpp
Json startOffer(Call& call);
// Needs an open offer from startOffer(). A refusal leaves the offer open with a higher chance of
// escape, up to 100, so the player can try again; joining or escaping closes it. With an escape
// rate of 20 and gifts worth 5, the enemy leaves on rolls below 15.
Json makeOffer(Call& call);
// Changes no offer and rolls nothing: it repeats the result that makeOffer() stored. Starting a
// new offer clears that result, so until the next makeOffer() this is refused.
Json showOffer(Call& call);

// Trophies.cpp
Json trophyStatus(Call& call);
Json checkTrophies(Call& call);

// Friends.cpp
Json checkUser(Call& call);
Json listFriends(Call& call);
Json actOnFriend(Call& call);
Json listBlocks(Call& call);
Json actOnBlock(Call& call);

// Portals.cpp
Json listPortals(Call& call);
Json listPortalStats(Call& call);
Json showPortal(Call& call);
Json checkInAtPortal(Call& call);

// Shares.cpp
Json sharePortal(Call& call);
Json listShares(Call& call);
// The number in the path chooses between the player's own check-ins and visits through shares.
Json listVisits(Call& call);

// Bosses.cpp
Json summonBoss(Call& call);
Json enterBossFight(Call& call);
Json payForRetry(Call& call);
Json showBossFight(Call& call);
Json callForHelp(Call& call);
Json attackBoss(Call& call);
Json finishBossFight(Call& call);
Json leaveBossFight(Call& call);
Json takeBossRewards(Call& call);
Json sayInBossFight(Call& call);
Json listBossFights(Call& call);

// StepMeter.cpp
Json reportSteps(Call& call);

// Generators.cpp
Json showGenerator(Call& call);
Json runGenerator(Call& call);

// Coupons.cpp
Json listCoupons(Call& call);
Json listPortalCoupons(Call& call);
Json showCoupon(Call& call);
Json useCoupon(Call& call);
Json deleteCoupon(Call& call);

// Loyalty.cpp
Json showLoyalty(Call& call);
Json exchangeBadges(Call& call);
