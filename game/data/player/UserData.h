#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/data/player/MonsterData.h"
#include "game/data/player/UserGameInfo.h"

namespace Orvane::Net::Api {

// The player's data as the server sends it, and its conversion into the game's own records. The members have
// the names that the server uses.
struct UserData {
  struct UserInfoData {
    int level = 0, exp = 0, money = 0, medal = 0;
    int max_monsters = 0, monster_level = 0;
    int portal_access_level = 0, portal_access_level_exp = 0;
    std::int64_t last_rare_attacked = 0, last_nest_attacked = 0;
    int friends_max = 0;
    engine::OrderedMap<std::string, int> user_steps;
    FIELDS(level, exp, money, medal, max_monsters, monster_level, portal_access_level,
           portal_access_level_exp, last_rare_attacked, last_nest_attacked, friends_max, user_steps)
  };

  // The profile of a player, the own one or another's.
  struct UserProfilData {
    std::int64_t user_id = 0;
    std::string name;
    int level = 0;
    std::int64_t created_at = 0, lastAccess = 0;
    std::string faviorMonster, profilImage, profilComment;
    bool friend_flag = false, friend_request_flag = false, friend_requested_flag = false, is_new = false;
    int contribution = 0;
    engine::OrderedMap<std::string, std::string> relationids;
    FIELDS(user_id, name, level, created_at, lastAccess, faviorMonster, profilImage, profilComment,
           friend_flag, friend_request_flag, friend_requested_flag, is_new, contribution, relationids)
  };

  // Diamonds.
  struct CurrencyInfo {
    int total = 0, charged = 0, free = 0;
    FIELDS(total, charged, free)
  };

  struct UserDeck {
    int deck_no = 0;
    std::optional<std::string> deck_name;
    std::vector<std::string> members;  // instance keys by slot; an empty slot reads as null or ""
    bool autoskill = false, autoheal = false;
    int autoheal_threshold = 0;
    std::string heal_item_id;
    FIELDS(deck_no, deck_name, members, autoskill, autoheal, autoheal_threshold, heal_item_id)
  };

  struct UserSelectedDecks {
    int mapbattle_deck = 0, nest_deck = 0, portal_boss_deck = 0;
    FIELDS(mapbattle_deck, nest_deck, portal_boss_deck)
  };

  struct UserMonster {
    std::int64_t monster_id = 0;  // the server's number for it
    std::string monster_type;     // its master id
    std::string monster_uuid;     // its key in the box
    std::string state;            // a name of MONSTER_STATE
    int level = 0, exp = 0, askill_level = 0, askill_exp = 0;
    std::int64_t create_date = 0;
    bool favorite = false;
    // Only in results: new to the book, turned into experience, sent to the presents, sold.
    bool is_new = false, eaten = false, via_present = false, sold = false;
    std::optional<MonsterData::SoldResult> soldInfo;
    std::optional<MonsterData::GetExp> composedInfo;
    FIELDS(monster_id, monster_type, monster_uuid, state, level, exp, askill_level, askill_exp, create_date,
           favorite, is_new, eaten, via_present, sold, soldInfo, composedInfo)
  };

  struct UserItems {
    int item_category = 0;  // ITEMTYPE
    std::string item_id, item_uuid;
    int value = 0;
    FIELDS(item_category, item_id, item_uuid, value)
  };

  struct RankingInfo {
    std::int64_t user_id = 0;
    int score = 0;
    UserProfilData profil;
    FIELDS(user_id, score, profil)
  };
  // The game does not use this record: it gets the player's rank at a portal from others.
  struct UserPortalRankData {
    std::int64_t portal_id = 0;
    int portal_rank = 0;
    FIELDS(portal_id, portal_rank)
  };
  // By the level of the nest table (11 to 13), then by minutes.
  using NestRecords = engine::OrderedMap<int, engine::OrderedMap<int, std::vector<RankingInfo>>>;
  // Converts the server's difficulty levels, which begin with 1.
  static NestRecords GetMonstersNestRecord(const NestRecords& sent);

  // The profiles by user id, in the order received. If an id occurs twice, the first counts.
  static engine::OrderedMap<std::int64_t, UserProfilData> getUserProfileDic(
      const std::vector<UserProfilData>& profiles);

  static std::shared_ptr<UserGameInfo> convertUserGameInfoFromAPI(const UserInfoData& uid);
  // Copies the values into the player's data, for a full load and for an update by another reply.
  static void takeUserInfo(UserGameInfo& user, const UserInfoData& uid);
  static UserInfo convertUserInfoFromAPI(const UserProfilData& profil);
  static UserMonsterInfo convertMonsterInfoFromAPI(const std::vector<UserMonster>& monsters);
  static UserDeckInfo convertDeckInfoFromAPI(const std::vector<UserDeck>& decks, const UserMonsterInfo& umi,
                                             const UserSelectedDecks& selected_decks);
  // Empty (no item) when the id belongs to neither an item nor a monster.
  static UserItem convertUserItemFromAPI(const UserItems& useritem);
  static std::vector<UserItemInfo::Stack> convertUserItemFromAPI(const std::vector<UserItems>& useritems);
  static UserTrophyInfo convertUserTrophyFromAPI(const std::vector<std::int64_t>& usertrophys);
  static MonsterNestInfo convertMonstersNestRecordFromAPI(const NestRecords& records);

  // The teams in the server's format, for saving.
  static std::vector<UserDeck> getUserDecks(const UserGameInfo& user);
  static UserSelectedDecks getUserSelectedDecks(const UserGameInfo& user);
};

}  // namespace Orvane::Net::Api
