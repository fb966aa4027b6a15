/*
 * Converts the server's records into the game's own and, for teams, back again. Monsters come
 * before teams, because a team names its members by their keys in the box. The server sends what
 * is particular to the player, such as level and experience, and the master tables supply the
 * rest. The conversions of the profile and the nest records start from a copy of the current
 * player data, so gameData().user must exist by then.
 */
#include "game/data/player/UserData.h"

#include <spdlog/spdlog.h>

#include "game/data/GameData.h"

namespace Orvane::Net::Api {
namespace {

const MasterGameInfo& master() { return gameData().master; }

// Takes the name or "1" for dead; every other text, even an empty one, gives DEFAULT.
MONSTER_STATE stateOf(const std::string& name) {
  return name == "DEAD" || name == "1" ? MONSTER_STATE::DEAD : MONSTER_STATE::DEFAULT;
}

// A value at a level, between `least` and `most`. Whole numbers are rounded down.
int grown(int least, int most, int grow) { return least + grow * (most - least) / 100; }
// Keeps the fraction: from 1 to 2 with a grow of 50 this gives 1.5, where the version for whole
// numbers gives 1.
float grown(float least, float most, int grow) {
  return least + static_cast<float>(grow) * (most - least) / 100;
}

std::shared_ptr<MonsterInfo> ownedMonster(const UserData::UserMonster& sent) {
  const MonsterInfo* const kind = master().getMonsterInfo(sent.monster_type);
  if (!kind) {
    spdlog::error("the master tables have no monster {}", sent.monster_type);
    return nullptr;
  }
  // Works on a clone, since the values set below belong to this monster and the master record
  // serves its whole kind.
  auto monster = std::make_shared<MonsterInfo>(kind->clone(ACTORTYPE::MONSTER));
  monster->id = sent.monster_type;
  monster->uniqueID = sent.monster_id;
  monster->actorGuid = sent.monster_uuid;
  monster->m_state = stateOf(sent.state);
  monster->level = sent.level;
  monster->exp = sent.exp;
  monster->activeSkillLevel = sent.askill_level;
  monster->activeSkillExp = sent.askill_exp;
  monster->isFavolite = sent.favorite;
  monster->createDate = sent.create_date;
  // The clone begins with the least values, and grow is the percentage of the way to the greatest.
  // With attack 100, maxAttack 300 and grow 25 the result is 100 + 25 * 200 / 100 = 150. This may
  // run only once per clone, as a second pass would start from 150 and give 187. Without a row for
  // the level the least values stay.
  if (const auto* row =
          master().getMasterMonsterLevelupInfo(monster->growType, monster->rare, monster->level)) {
    monster->attack = grown(monster->attack, monster->maxAttack, row->grow);
    monster->defence = grown(monster->defence, monster->maxDefence, row->grow);
    monster->hp = grown(monster->hp, monster->maxHP, row->grow);
    monster->speed = grown(monster->speed, monster->maxSpeed, row->grow);
  }
  return monster;
}

}  // namespace

UserData::NestRecords UserData::GetMonstersNestRecord(const NestRecords& sent) {
  NestRecords records;
  // The server's level 1 becomes key 11 and its level 3 becomes key 13, the keys that
  // MonsterNestInfo understands.
  for (const auto& [level, times] : sent) records.insert_or_assign(level + 10, times);
  return records;
}

engine::OrderedMap<std::int64_t, UserData::UserProfilData> UserData::getUserProfileDic(
    const std::vector<UserProfilData>& profiles) {
  engine::OrderedMap<std::int64_t, UserProfilData> byId;
  for (const UserProfilData& profile : profiles)
    if (!byId.contains(profile.user_id)) byId[profile.user_id] = profile;
  return byId;
}

std::shared_ptr<UserGameInfo> UserData::convertUserGameInfoFromAPI(const UserInfoData& uid) {
  auto user = std::make_shared<UserGameInfo>();
  user->initUserData(true);
  // Set for a full load only. takeUserInfo leaves the steps alone, so an update through it keeps
  // them.
  user->userStep = uid.user_steps;
  takeUserInfo(*user, uid);
  return user;
}

void UserData::takeUserInfo(UserGameInfo& user, const UserInfoData& uid) {
  user.level = uid.level;
  user.exp = uid.exp;
  user.money = uid.money;
  user.medal = uid.medal;
  user.monsterLevel = uid.monster_level;
  user.portalAccessLevel = uid.portal_access_level;
  user.portalAccessLevelExp = uid.portal_access_level_exp;
  user.lastRareAttacked = uid.last_rare_attacked;
  user.lastNestAttacked = uid.last_nest_attacked;
  user.userMonsterMax = uid.max_monsters;
  user.userFriendInfo.maxFriends = uid.friends_max;
  // A level without a row in the table leaves nextexp at its earlier value.
  if (const auto* row = master().getUserLevelTable(uid.level)) user.nextexp = row->needExp;
}

// Values that the server does not send stay as they are.
UserInfo UserData::convertUserInfoFromAPI(const UserProfilData& profil) {
  // This is a copy, so the player's own data changes only if the caller stores the result.
  UserInfo info = gameData().user->userInfo;
  info.userID = profil.user_id;
  info.userName = profil.name;
  info.faviorMonster = profil.faviorMonster;
  info.profilImage = profil.profilImage;
  info.profilComment = profil.profilComment;
  info.relationID = profil.relationids;
  info.created_at = profil.created_at;
  return info;
}

// A monster whose kind is missing from the master tables is logged and left out, so the box can
// hold fewer monsters than were sent.
UserMonsterInfo UserData::convertMonsterInfoFromAPI(const std::vector<UserMonster>& monsters) {
  UserMonsterInfo box;
  for (const UserMonster& sent : monsters)
    if (auto monster = ownedMonster(sent)) box.addMonster(std::move(monster));
  return box;
}

UserDeckInfo UserData::convertDeckInfoFromAPI(const std::vector<UserDeck>& decks, const UserMonsterInfo& umi,
                                              const UserSelectedDecks& selected_decks) {
  UserDeckInfo info;
  for (const UserDeck& sent : decks) {
    auto deck = std::make_shared<DeckInfo>();
    deck->deckname = sent.deck_name;
    // Stops at the shorter of the two lists, so a team may arrive with fewer or more members than
    // it has slots. A slot whose key is not in the box stays as DeckInfo created it.
    for (std::size_t slot = 0; slot < deck->member.size() && slot < sent.members.size(); ++slot)
      if (const auto monster = umi.getMonsterInfo(sent.members[slot]))
        deck->member[slot].initMember(*monster);
    deck->autoskill = sent.autoskill;
    deck->autoheal = sent.autoheal;
    deck->autoheal_threshold = sent.autoheal_threshold;
    deck->heal_item_id = sent.heal_item_id;
    info.deckList.push_back(std::move(deck));
  }
  info.deckCount = static_cast<int>(info.deckList.size());
  info.selected_deck = {selected_decks.mapbattle_deck, selected_decks.nest_deck,
                        selected_decks.portal_boss_deck};
  return info;
}

UserItem UserData::convertUserItemFromAPI(const UserItems& useritem) {
  UserItem item;
  const ItemInfo* const known = master().getItemInfo(useritem.item_id);
  // The category MONSTER skips the item record even if the id has one. An id without an item
  // record is tried as a monster, whatever its category.
  if (known && useritem.item_category != static_cast<int>(ITEMTYPE::MONSTER)) {
    item.itemInfo = shareRecord(known);
  } else {
    auto monster = std::make_shared<ItemInfo>();
    monster->itemCategory = ITEMTYPE::MONSTER;
    monster->itemID = useritem.item_id;
    // Without a name the id is no monster either. The item goes back with no itemInfo, and the
    // version for lists then drops it.
    if (monster->updateItemName().empty()) return item;
    item.itemInfo = std::move(monster);
  }
  item.itemUUID = useritem.item_uuid;
  item.value = useritem.value;
  return item;
}

std::vector<UserItemInfo::Stack> UserData::convertUserItemFromAPI(const std::vector<UserItems>& useritems) {
  std::vector<UserItemInfo::Stack> stacks;
  for (const UserItems& sent : useritems) {
    UserItem item = convertUserItemFromAPI(sent);
    // The test for null has to come first, because an unknown id leaves no itemInfo to read. Items
    // with the id "0" are left out as well.
    if (item.itemInfo && item.itemInfo->itemID != "0")
      stacks.push_back(std::make_shared<UserItem>(std::move(item)));
  }
  return stacks;
}

UserTrophyInfo UserData::convertUserTrophyFromAPI(const std::vector<std::int64_t>& usertrophys) {
  UserTrophyInfo info;
  for (const std::int64_t id : usertrophys)
    info.addUserTrophy({id, master().getPassiveSkillIDFromTrophy(id)});
  return info;
}

MonsterNestInfo UserData::convertMonstersNestRecordFromAPI(const NestRecords& records) {
  // The copy keeps the difficulty and time that the player chose. The records are emptied next, so
  // a combination that was not sent ends at 0.
  MonsterNestInfo info = gameData().user->monsterNestInfo;
  info.RecordList = {};
  // Expects the keys 11 to 13, as GetMonstersNestRecord makes them; any other level is stored
  // under EASY. If a combination has several entries, the last one's score remains.
  for (const auto& [level, times] : records)
    for (const auto& [minutes, ranking] : times)
      for (const RankingInfo& entry : ranking) info.saveNewRecordCount(entry.score, level, minutes);
  return info;
}

std::vector<UserData::UserDeck> UserData::getUserDecks(const UserGameInfo& user) {
  std::vector<UserDeck> decks;
  for (const auto& deck : user.userDeckInfo.deckList) {
    UserDeck& sent = decks.emplace_back();
    // The new team is already counted in the size, hence the subtraction: the first team gets
    // number 0.
    sent.deck_no = static_cast<int>(decks.size()) - 1;
    sent.deck_name = deck->deckname;
    // Sends a key for every slot in order, because the position in the list is what tells the
    // slot.
    for (const DeckMember& member : deck->member) sent.members.push_back(member.m_monsterKey);
    sent.autoskill = deck->autoskill;
    sent.autoheal = deck->autoheal;
    sent.autoheal_threshold = deck->autoheal_threshold;
    sent.heal_item_id = deck->heal_item_id;
  }
  return decks;
}

UserData::UserSelectedDecks UserData::getUserSelectedDecks(const UserGameInfo& user) {
  const auto& selected = user.userDeckInfo.selected_deck;
  // Filled by position, so the order must be that of the members of UserSelectedDecks.
  return {selected.mapbattle, selected.monsters_nest, selected.portal_boss};
}

}  // namespace Orvane::Net::Api
