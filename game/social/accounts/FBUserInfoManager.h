#pragma once
#include <string>
#include <vector>

#include "engine/platform/Http.h"
#include "game/base/Engine.h"

struct FBUserData {
  std::string name, id;
  FIELDS(name, id)
};

// Who the player is on Facebook, and who his friends there are, since he last signed in. The access token is kept
// for this run alone, and never stored.
struct FBUserInfoManager {
  static constexpr const char* PrefsKey_Relation = "Facebook_Relation";  // 1 once the server knows the link

  static inline FBUserData UserData;
  static inline OrderedMap<std::string, std::string> FriendsData;  // names by id; the first page of them
  static std::vector<std::string> GetFriendsIds();
  static void AddFriendsData(const std::string& in_key, const std::string& in_name);

  // Lets him sign in on Facebook's own page, and reads both. False when he does not, or withholds a permission,
  // and when the service fails. When it says that he has taken the game's permission back, the link ends.
  static Step<bool> CallFBLogin();
  static Step<bool> FBInit();  // the same, unless the settings do not name the service

  // Both ask the service in his name. The reply has no status while he is not signed in.
  static Step<engine::HttpReply> CallFBAPI(const char* query);
  static Step<bool> UpdateFriendData();  // his friends anew; whether they came

  static bool GetRelationFlag();
  static void RelationRelease();

 private:
  static inline std::string token_;
};
