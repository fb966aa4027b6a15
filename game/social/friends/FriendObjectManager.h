#pragma once
#include "game/base/Engine.h"

// The number of the player's friends as last reported, for all screens. The request for the number alone is
// meant for templates; none uses it at present.
class FriendObjectManager : public Component {
 public:
  static inline int friendsCount = -1;  // not known yet

  void friendsCountRequestAsync();
  bool isRequestComplete() const { return isCounted_; }
  void operations(Operations& list) override { OPERATION(friendsCountRequestAsync) }

 private:
  static inline bool isCounted_ = true;
};
