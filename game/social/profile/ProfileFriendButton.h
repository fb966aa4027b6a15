#pragma once
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

// On another player's profile: asks him to be a friend, shows that he has been asked, or ends the friendship.
class ProfileFriendButton : public Component {
 public:
  Ref<Object> request, now, remove;  // one of them shows
  FIELDS(request, now, remove)

  // The record is the profile screen's; its flags follow what happens here.
  void show(Orvane::Net::Api::UserData::UserProfilData& player);

  void RequestFriendDialog();
  void RemoveFriendDialog();
  void operations(Operations& list) override {
    OPERATION(RequestFriendDialog)
    OPERATION(RemoveFriendDialog)
  }

 private:
  void tell(const char* head, const char* text);
  Step<> RequestFriend();
  Step<> RemoveFriend();

  Orvane::Net::Api::UserData::UserProfilData* player_ = nullptr;
};
