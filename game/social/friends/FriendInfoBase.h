#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

// Another player in a row or a dialog (Prefabs/UI/FriendList/Player). Texts that he has written are shown
// without formatting.
class FriendInfoBase : public Component {
 public:
  using Profile = Orvane::Net::Api::UserData::UserProfilData;

  static std::string GetLateTime(std::int64_t lateTime);  // "3時間前"
  static void sort(std::vector<Profile>& players);        // new ones first, then by the last login
  // A player's name for use within a text that has colour tags: the name itself cannot contain tags.
  static std::string plain(const std::string& name);

  Ref<Object> Thumbnail, NewLabel;
  Ref<Text> UserRank, FriendName, FriendComment, LastLogin;
  FIELDS(Thumbnail, UserRank, FriendName, FriendComment, LastLogin, NewLabel)

  void SetFriendInfo(const Profile& player);
  void SetFriendInfo(const FriendInfoBase& other);  // copies only the texts

  Profile profile;
};
