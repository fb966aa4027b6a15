/*
 * Carries the changes of a server reply over to the player's data. A part without a value leaves
 * its data untouched. Monsters are deleted and updated one by one, while teams and nest records
 * are replaced as a whole.
 */
#include "game/data/player/PlayerDataUpdatedInfo.h"

#include "game/data/GameData.h"

namespace Orvane::Net::Api {

// The order matters: teams look their members up in the box.
void PlayerDataUpdatedInfo::apply() const {
  UserGameInfo& user = *gameData().user;
  if (deleted_monsters)
    for (const UserData::UserMonster& gone : *deleted_monsters)
      user.userMonsterInfo.monsterDic.erase(gone.monster_uuid);
  if (updated_monsters)
    for (const auto& [key, monster] : UserData::convertMonsterInfoFromAPI(*updated_monsters).monsterDic)
      user.userMonsterInfo.updateMonster(monster);
  if (updated_decks)
    user.userDeckInfo = UserData::convertDeckInfoFromAPI(*updated_decks, user.userMonsterInfo,
                                                         UserData::getUserSelectedDecks(user));
  if (updated_book)
    for (const MonsterBook& entry : *updated_book) user.userMonsterBookInfo.updateBook(entry);
  if (updated_items)
    for (const auto& stack : UserData::convertUserItemFromAPI(*updated_items))
      user.userItemInfo.update(*stack);
  if (updated_userdata) UserData::takeUserInfo(user, *updated_userdata);
  if (updated_currency) user.userInfo.gamePurchase = updated_currency->total;
  if (nest_my_record)
    user.monsterNestInfo.RecordList = UserData::convertMonstersNestRecordFromAPI(*nest_my_record).RecordList;
}

}  // namespace Orvane::Net::Api
