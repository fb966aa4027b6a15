#pragma once
#include <functional>
#include <string>

#include "engine/draw/Texture.h"
#include "game/core/GameManager.h"
#include "game/data/player/UserData.h"
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/ui/Awaited.h"

// What the routines of all gachas do.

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

// Tells of a draw that has failed, and then loads what the player owns: it may be that only the reply was lost.
Step<> recoverFrom(const Orvane::Net::Api::OrvApiBase::APIResponseBase* failure);

// Shows a monster that the player has got for the first time, until he has read its page.
Step<> introduceMonster(std::string monsterID, bool viaPresent, Orvane::UIMonsterDetail::CALLER_TYPE caller);

// A poster or a button from the server's pictures; none when it can't be had. Answers once, on a later frame.
void loadGachaPicture(const std::string& name, std::function<void(const Sprite&)> loaded);
