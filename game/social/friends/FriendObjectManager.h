#pragma once
#include "game/base/Engine.h"

// The number of the player's friends as it was last learned, for all screens. Asking for it alone is for templates;
// none does at present.
class FriendObjectManager : public Component {
 public:
  static inline int friendsCount = -1;  // not known yet

  void friendsCountRequestAsync();
  bool isRequestComplete() const { return completeFriendsCount; }
  void operations(Operations& list) override { OPERATION(friendsCountRequestAsync) }

 private:
  static inline bool completeFriendsCount = true;
};
