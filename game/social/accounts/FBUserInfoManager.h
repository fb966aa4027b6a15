#pragma once
#include <string>
#include <vector>

#include "game/base/Engine.h"

struct FBUserData {
  std::string name, id;
  FIELDS(name, id)
};

// The player's account and friends on Facebook, as of his last sign-in. The access token is only needed for
// the sign-in, so it is not stored.
struct FBUserInfoManager {
  static constexpr const char* PrefsKey_Relation = "Facebook_Relation";  // 1 once the server knows the link

  static inline FBUserData UserData;
  static inline OrderedMap<std::string, std::string> FriendsData;  // names by id; the first page only
  static std::vector<std::string> GetFriendsIds();

  // Shows Facebook's sign-in page, and loads the account and its friends. False when the player does not sign
  // in or refuses a permission, and when the service fails. When Facebook says that the player has removed
  // the game's permission, the link ends.
  static Step<bool> CallFBLogin();
  static bool GetRelationFlag();
  static void RelationRelease();
};
