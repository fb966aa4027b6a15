#pragma once
#include <functional>

#include "game/base/Engine.h"
#include "game/core/GameManager.h"
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

// From a reply that has all that the player owns, not what has changed.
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
}

// Loads what the player owns, after a call that may have been carried out although it failed. Tried once, and
// answers in any case: without the server the game goes on with what it believes.
void reloadBelongings(std::function<void()> done);

// After that, the second try, which lasts until the server answers. Goes on at once when nothing is in doubt.
void whenBelongingsKnown(std::function<void()> next);

// Only currencies and items, after a call that changed them without telling how. Both are asked for in any case;
// the result is the first failure, or a success.
Step<Orvane::Net::Api::OrvApiBase::APIResponseBase> reloadPurseAndItems();
