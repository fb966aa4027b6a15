#pragma once
#include <functional>

#include "engine/ui/Event.h"
#include "game/base/Engine.h"
#include "game/core/GameManager.h"
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

// Fires when everything that the player owns has been replaced. That can happen in the middle of any screen,
// after a call whose outcome was unknown. Whoever shows or counts belongings listens, and keeps ids of items and
// monsters rather than their records.
inline engine::Event<> belongingsReplaced;

// Takes over a reply that holds everything the player owns (not only the changes).
template <class Reply>
void takeOverBelongings(const Reply& reply) {
  using Orvane::Net::Api::UserData;
  Orvane::UserGameInfo& user = *game().user;
  user.money = reply.user_info.money;
  user.medal = reply.user_info.medal;
  user.userInfo.gamePurchase = reply.currency.total;
  user.userMonsterInfo = UserData::convertMonsterInfoFromAPI(reply.monsters);
  user.userDeckInfo.refresh();
  user.userMonsterBookInfo = reply.user_monster_book;
  user.userItemInfo.itemList = UserData::convertUserItemFromAPI(reply.items);
  user.userPassiveSkillInfo.addPassiveSkillFromDic();
  game().updateUIHeader();
  belongingsReplaced.fire();
}

// Loads what the player owns, after a failed call that the server may have carried out all the same. Tries for
// about ten seconds and calls `done` in any case: without the server, the game goes on with what it knows.
// `awaited`: the player waits for it, and is told why when it takes long.
void reloadBelongings(std::function<void()> done, bool awaited = false);

// Lets the next change of screen load what the player owns once more. For calls that were given up, and for those
// that run side by side: what was loaded after one has failed may not hold what the others change.
void doubtBelongings();

// When reloadBelongings() failed or somebody doubts, tries again, then calls `next`. Otherwise calls it at once.
// If this fails too, the player goes on, and the next change of screen is the next try.
void whenBelongingsKnown(std::function<void()> next);

// The same for a change of screen that can't wait: tries once, while the player goes on.
void reloadDoubtedBelongings();

// Loads only currencies and items, after a call that changed them without returning the new values. Both are
// requested in any case; returns the first failure, or a success.
Step<Orvane::Net::Api::OrvApiBase::APIResponseBase> reloadPurseAndItems();
