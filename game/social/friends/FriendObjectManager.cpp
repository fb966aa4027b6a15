/*
 * Asks the server for the friend count, with a static flag that turns away further calls until the
 * reply is in.
 */
#include "game/social/friends/FriendObjectManager.h"

#include "game/net/api/GetFriendList.h"

using namespace Orvane::Net::Api;

COMPONENT(FriendObjectManager)

void FriendObjectManager::friendsCountRequestAsync() {
  if (!std::exchange(isCounted_, false)) return;
  send<GetFriendList>(
      [](const GetFriendList::Response& reply) {
        isCounted_ = true;
        // A failed reply leaves the former count, which is -1 at first.
        if (reply.success) friendsCount = reply.friend_counts;
      },
      GetFriendList::Counts);
}
