#pragma once
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

// The button on another player's profile: sends a friend request, shows that one was sent, or
// ends the friendship.
class ProfileFriendButton : public Component {
 public:
  Ref<Object> request, now, remove;  // only one of them is visible
  FIELDS(request, now, remove)

  // `player` belongs to the profile screen. This class changes its friend flags.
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
