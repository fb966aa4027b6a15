#pragma once
#include <string>
#include <vector>

#include "engine/platform/Http.h"
#include "game/base/Engine.h"

struct FBUserData {
  std::string name, id;
  FIELDS(name, id)
};

// The player's account and friends on Facebook, as of his last sign-in. The access token is kept in memory only.
struct FBUserInfoManager {
  static constexpr const char* PrefsKey_Relation = "Facebook_Relation";  // 1 once the server knows the link

  static inline FBUserData UserData;
  static inline OrderedMap<std::string, std::string> FriendsData;  // names by id; the first page only
  static std::vector<std::string> GetFriendsIds();
  static void AddFriendsData(const std::string& in_key, const std::string& in_name);

  // Loads the player's account and its friends. Shows Facebook's sign-in page first, unless he is signed in.
  // False when he does not sign in or refuses a permission, and when the service fails. When Facebook says
  // that he has removed the game's permission, the link ends.
  static Step<bool> CallFBLogin();
  static Step<bool> FBInit();  // the same; false at once when the settings name no Facebook server

  // Sends a query on behalf of the signed-in player. Without a sign-in, the reply has status 0.
  static Step<engine::HttpReply> CallFBAPI(const char* query);
  static Step<bool> UpdateFriendData();  // reads the friends again; returns whether this worked

  static bool GetRelationFlag();
  static void RelationRelease();

 private:
  static inline std::string token_;
};
