/*
 * Sends friend requests to the server's own players and follows them from the answer to the
 * removal. The fixture asks a fixed range of ids, lets time pass and reads the lists back; its
 * tests count who accepts, and look for a new friend on the portal share page and in the friend
 * list. The last test goes the other way, with requests written straight into the database,
 * accepted in one call and then looked for among a portal's visitors.
 */
#include "game/net/api/FriendRequest.h"
#include "game/net/api/GetFriendList.h"
#include "game/portal/lists/PlayerRows.h"
#include "tests/PageTest.h"
#include "tests/PortalTest.h"

// Friendships with the server's own players, who answer after some time.
namespace {

using namespace Orvane;
using namespace Orvane::Net::Api;
using Command = FriendRequest::FriendRequestCommand;

class Neighbours : public PageTest {
 protected:
  static constexpr std::int64_t first = 90001, last = 90010;

  // The number of neighbours who accept a request. The list of friends is empty again afterwards.
  std::size_t howManyAccept(bool theyAskToo) {
    // Both ends are included, so 90001 to 90010 makes ten requests, the 10u expected below.
    for (std::int64_t id = first; id <= last; ++id) {
      EXPECT_TRUE(ask<FriendRequest>(Command::request, id).success);
      // ?1 is the player and ?2 the id passed in, so this row is a request in the opposite
      // direction.
      if (theyAskToo) PreparedWorld(server).sql("INSERT INTO requests VALUES(?2, ?1, 1, 0)", id);
    }
    const auto lists = aMinuteLater();
    EXPECT_TRUE(lists.requests.empty());
    // Without this, the next call would count these friends again.
    for (const auto& one : lists.friends) ask<FriendRequest>(Command::remove, one.user_id);
    return lists.friends.size();
  }
  GetFriendList::Response aMinuteLater() {
    letPass(60);
    ask<LoadCurrency>();
    return ask<GetFriendList>(static_cast<int>(GetFriendList::All));
  }
};

TEST_F(Neighbours, SomeRefuseButNotWhoHasAskedHimself) {
  std::size_t accepted = 0;
  // Three days of ten plain requests make 30, so the bounds at the end ask for more than half but
  // not all to accept.
  for (int day = 0; day < 3; ++day, nextDay()) {
    accepted += howManyAccept(false);
    EXPECT_EQ(howManyAccept(true), 10u);
  }
  EXPECT_GT(accepted, 15u);
  EXPECT_LT(accepted, 30u);
}

TEST_F(Neighbours, ANewFriendSharesAPortalAndIsMarkedAsAFriendUntilHeIsRemoved) {
  ask<FriendRequest>(Command::request, first);
  EXPECT_TRUE(ask<GetFriendList>(static_cast<int>(GetFriendList::Friends)).friends.empty());
  ASSERT_EQ(aMinuteLater().friends.size(), 1u);
  beKnown({"FstPortalLv2", "FstFakePortalAppear"});
  goHome();
  const auto isMarked = [this] {
    openPage(MENUTYPE::PORTALSHAREMENU);
    const Object& row = appears("PortalShareElement(Clone)");
    player.wait(5);
    EXPECT_EQ(textOf(row, "PlayerName"), "こはる");
    return row.findInChildren<FriendOffer>()->m_friendNow->active();
  };
  EXPECT_TRUE(isMarked());
  openPage(MENUTYPE::FRIENDLIST);
  tap("FriendElement(Clone)/Remove");
  answer("フレンドを解除しました");
  EXPECT_FALSE(isMarked());
}

using Visitors = PortalTest;

TEST_F(Visitors, WhoseRequestsWereAcceptedAreMarkedAsFriends) {
  PreparedWorld(server).sql("INSERT INTO requests SELECT id, ?1, 1, 0 FROM players WHERE id < 100000");
  ask<FriendRequest>(Command::accept, 0);
  goToPortals();
  approach(*nearPortal());
  checkIn();
  player.tapPath("Buttons/Visitors");
  const Object& list = appears("AccessUserList(Clone)");
  player.wait(20);
  int friends = 0;
  for (const FriendOffer* offer : list.allInChildren<FriendOffer>()) {
    EXPECT_FALSE(offer->m_friendOffer->active());
    friends += offer->m_friendNow->active();
  }
  EXPECT_GT(friends, 0);
}

}  // namespace
