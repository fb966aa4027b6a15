#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/fields/Fields.h"
#include "engine/fields/OrderedMap.h"

namespace Orvane {

// The player's profile.
struct UserInfo {
  std::int64_t userID = 0;
  std::string uuid;
  std::string userName;
  int gamePurchase = 0;  // diamonds
  std::string profilComment;
  std::string faviorMonster = "101000010";  // master id
  std::string profilImage = "monster";      // a kind, ":" and an id
  std::int64_t created_at = 0;
  engine::OrderedMap<std::string, std::string> relationID;  // linked accounts: kind -> account id
  std::string changeID;

  static std::string GetUUID();  // the account that this device holds; empty without one
  static void resetUUID();

  const std::string* getRelationID(const std::string& relationType) const {
    return relationID.get(relationType);
  }
  std::int64_t PlayTime() const;  // seconds since the account was made
  std::int64_t nDays() const;     // number of midnights (UTC) since then

  FIELDS(userID, uuid, userName, gamePurchase, profilComment, faviorMonster, profilImage, created_at,
         relationID, changeID)
};

// The limit for the number of friends. The list here is never filled: the friend screens load their own.
struct UserFriendInfo {
  struct UserFriend {
    int m_userID = -1;
    std::string m_name;
    int m_level = 1;
  };
  int maxFriends = 0;
  std::vector<UserFriend> m_friendList;

  void clearAll() { m_friendList.clear(); }
  std::size_t count() const { return m_friendList.size(); }
};

}  // namespace Orvane
