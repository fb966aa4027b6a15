#pragma once
#include <string>
#include <vector>

#include "game/base/Engine.h"

struct FBUserData {
  std::string name, id;
  FIELDS(name, id)
};

// Who the player is on Facebook, and who his friends there are, since he last signed in. The access token is
// needed for nothing else, so it is not kept.
struct FBUserInfoManager {
  static constexpr const char* PrefsKey_Relation = "Facebook_Relation";  // 1 once the server knows the link

  static inline FBUserData UserData;
  static inline OrderedMap<std::string, std::string> FriendsData;  // names by id; the first page of them
  static std::vector<std::string> GetFriendsIds();

  // Lets him sign in on Facebook's own page, and reads both. False when he does not, or withholds a permission,
  // and when the service fails. When it says that he has taken the game's permission back, the link ends.
  static Step<bool> CallFBLogin();
  static bool GetRelationFlag();
  static void RelationRelease();
};
