#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

// Another player in a row or a dialog (Prefabs/UI/FriendList/Player). What he has written is plain text.
class FriendInfoBase : public Component {
 public:
  using Profile = Orvane::Net::Api::UserData::UserProfilData;

  static std::string GetLateTime(std::int64_t lateTime);  // "3時間前"
  static void sort(std::vector<Profile>& players);        // the new ones first, then who played last
  // A name inside a text that may have colours: its own characters are none.
  static std::string plain(const std::string& name);

  Ref<Object> Thumbnail, NewLabel;
  Ref<Text> UserRank, FriendName, FriendComment, LastLogin;
  FIELDS(Thumbnail, UserRank, FriendName, FriendComment, LastLogin, NewLabel)

  void SetFriendInfo(const Profile& player);
  void SetFriendInfo(const FriendInfoBase& other);  // its texts alone

  Profile profile;
};
