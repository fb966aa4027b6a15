/*
 * Plays the friend pages against a test server on which a second player, `other`, acts through
 * direct calls. `ask` sends a call as the player and otherAsks as the other one, so a test can
 * change one side while the game shows the other. Friendships, requests and blocks are checked
 * both in the lists on the screen and in what the server answers. In FriendRequest, the id 0 with
 * accept stands for everyone who has asked. Limits, new marks, lost connections and tabs that
 * change during a call are covered as well.
 */
#include <fmt/format.h>

#include "engine/ui/InputField.h"
#include "engine/ui/ScrollRect.h"
#include "game/net/api/BlockRequest.h"
#include "game/net/api/CheckUser.h"
#include "game/net/api/FriendRequest.h"
#include "game/net/api/GetBlockList.h"
#include "game/net/api/GetFriendList.h"
#include "game/social/friends/FriendInfoBase.h"
#include "game/social/friends/FriendObjectManager.h"
#include "tests/BadLine.h"
#include "tests/game_social/SocialTest.h"

namespace {

using namespace Orvane;
using namespace Orvane::Net::Api;
using Command = FriendRequest::FriendRequestCommand;

class Friends : public Social {
 protected:
  void search(std::int64_t id) {
    player.tapPath("Search/Id");
    // Ids are typed with twelve digits: 42 becomes 000000000042.
    player.type(fmt::format("{:012}", id));
    player.tapPath("Search/Go");
  }
  // Adds new players who have sent the player a request, or to whom he has sent one.
  void strangers(int count, bool haveAsked) {
    PreparedWorld prepared(server);
    for (int i = 0; i < count; ++i) {
      // Copies dates and picture from the player. Stranger i was last here (20 - i) * 5000 seconds
      // before him, so later ones are more recent, and has level 3 + 7 * i.
      prepared.sql(
          "INSERT INTO players(login, created_at, last_access, name, comment, level, friends_max, image)"
          " SELECT hex(randomblob(8)), created_at, last_access - (20 - ?2) * 5000, 'たびびと' || ?2,"
          " 'よろしくおねがいします', 3 + ?2 * 7, 20, image FROM players WHERE id = ?1",
          i);
      // max(id) is the stranger just added, so this must follow his insertion. The first column is
      // the one who asks. `WHERE ?1` holds for every id but 0 and only uses the bound value.
      prepared.sql(haveAsked ? "INSERT INTO requests SELECT max(id), ?2, 1, 0 FROM players WHERE ?1"
                             : "INSERT INTO requests SELECT ?2, max(id), 1, 0 FROM players WHERE ?1",
                   me);
    }
  }
  // Asking for the requests also marks them as seen, which the approval test uses.
  GetFriendList::Response lists() {
    return ask<GetFriendList>(GetFriendList::Friends | GetFriendList::Requests | GetFriendList::Requested);
  }
};

TEST_F(Friends, OneIsFoundByHisIdAskedAndRemovedAgain) {
  goHome();
  open(MENUTYPE::FRIENDSEARCH, "FriendSearchManager");
  shot("social/01-search");
  search(other);
  answer("<size=9>はな", true, "02-found");
  answer("ともだち申請しました");
  // The other one accepts outside the game, so the friend list opened next has to load him as new.
  EXPECT_TRUE(otherAsks<FriendRequest>(Command::accept, me).success);

  open(MENUTYPE::FRIENDLIST, "FriendListManager");
  EXPECT_TRUE(world().find("FriendElement(Clone)/Player/New"));
  shot("social/03-list");
  player.tapPath("FriendElement(Clone)");
  at("UIProfile");
  EXPECT_TRUE(reads("UIProfile(Clone)", "いっしょに歩こう"));
  EXPECT_TRUE(world().find("Other/remove"));
  shot("social/04-his-profile");
  player.pressBack();
  at("FriendListManager");
  // The new mark is gone once the profile has been visited.
  EXPECT_FALSE(world().find("FriendElement(Clone)/Player/New"));
  player.tapPath("FriendElement(Clone)/Remove");
  answer("フレンドを解除しました");
  shot("social/05-nobody");
  // Checked from the other side: a removal must end the friendship for both.
  EXPECT_FALSE(otherAsks<CheckUser>(me).profil.friend_flag);
  EXPECT_EQ(App::locks().find("locked by"), std::string::npos);
}

TEST_F(Friends, AMistypedIdIsCorrectedWhereTheMistakeIs) {
  goHome();
  open(MENUTYPE::FRIENDSEARCH, "FriendSearchManager");
  const auto& field = world().find("Search/Id")->get<InputField>();
  player.tapPath("Search/Id");
  player.type("123456789012");
  // Enter ends the typing, and the field then shows groups of four.
  player.pressKey(engine::key::enter);
  EXPECT_EQ(field.text(), "1234-5678-9012");
  // Tapping again brings back the bare digits, so the cursor counts digits and not dashes. Home
  // and two steps right put it behind `12`; backspace removes the 2, and 7 takes its place.
  player.tapPath("Search/Id");
  player.pressKey(engine::key::home);
  for (int i = 0; i < 2; ++i) player.pressKey(engine::key::right);
  player.pressKey(engine::key::backspace);
  player.type("7");
  EXPECT_EQ(field.text(), "173456789012");
}

TEST_F(Friends, AServerThatIsAwayKeepsNobodyInTheList) {
  // A friendship is two rows, one for each side.
  PreparedWorld(server)
      .sql("INSERT INTO friends(player, other, since, seen) SELECT ?1, ?2, 1, 1", other)
      .sql("INSERT INTO friends(player, other, since, seen) SELECT ?2, ?1, 1, 1", other);
  goHome();
  auto& count = world().create("Count").add<FriendObjectManager>();
  count.friendsCountRequestAsync();
  player.waitFor("the count", [&count] { return count.isRequestComplete(); });
  EXPECT_EQ(FriendObjectManager::friendsCount, 1);
  open(MENUTYPE::FRIENDLIST, "FriendListManager");
  // The list is already loaded, so only the removal meets the missing server.
  server.kill();
  player.tapPath("FriendElement(Clone)/Remove");
  player.waitFor(
      "the notice", [] { return world().find("Connecting(Clone)/Notice") != nullptr; }, 400);
  // The back key must lead out of the list although the call never ended.
  player.pressBack();
  player.waitFor(
      "the way back", [] { return !world().find("FriendListManager(Clone)"); }, 200);
  // Started again so that the server is there when the test ends.
  server.start();
}

TEST_F(Friends, AProfileEndsAFriendshipAndAsksForItAgain) {
  otherAsks<FriendRequest>(Command::request, me);
  ask<FriendRequest>(Command::accept, other);
  goHome();
  open(MENUTYPE::FRIENDLIST, "FriendListManager");
  player.tapPath("FriendElement(Clone)");
  at("UIProfile");
  player.tapPath("Other/remove");
  answer("よろしいですか");
  answer("解除しました");
  player.tapPath("Other/request");
  answer("ともだち申請を送ります");
  answer("送りました");
  EXPECT_TRUE(world().find("Other/now"));
  player.pressBack();
  at("FriendListManager");
  player.tapPath("RightTab");
  player.wait(5);
  // Withdraws the request that was sent from the profile. The other one can then no longer accept
  // it.
  player.tapPath("FriendElementRight(Clone)/Remove");
  answer("＜size=9>はなさんへの");
  EXPECT_FALSE(otherAsks<FriendRequest>(Command::accept, me).success);
}

TEST_F(Friends, NobodyAnswersInAnothersPlace) {
  ask<FriendRequest>(Command::request, other);
  // The player has asked and not been asked, so he can't accept or refuse, and there is no friend
  // to remove. The ids cover the other one, himself and one that doesn't exist.
  for (const Command command : {Command::accept, Command::refuse, Command::remove})
    for (const std::int64_t id : {other, me, other + 1000})
      EXPECT_FALSE(ask<FriendRequest>(command, id).success);
  EXPECT_TRUE(ask<FriendRequest>(Command::accept, 0).profils.empty());
  // Only accept was given 0 with a result above; removing with 0 must be refused, so that it
  // doesn't end every friendship.
  EXPECT_FALSE(ask<FriendRequest>(Command::remove, 0).success);
  EXPECT_FALSE(otherAsks<FriendRequest>(Command::cancel, me).success);
  EXPECT_EQ(std::pair(lists().friends.size(), lists().requests.size()), std::pair(0ul, 1ul));
}

TEST_F(Friends, TwoWhoAskEachOtherAreFriends) {
  otherAsks<FriendRequest>(Command::request, me);
  goHome();
  open(MENUTYPE::FRIENDSEARCH, "FriendSearchManager");
  search(other);
  // The question is that of an ordinary request. As the other one has asked already, the server
  // makes them friends at once.
  answer("送りますか");
  answer("ともだちになりました");
  EXPECT_EQ(lists().friends.size(), 1u);
  EXPECT_TRUE(lists().requested.empty());
}

TEST_F(Friends, RequestsAreAnsweredAllAtOnceAsFarAsThereIsRoom) {
  PreparedWorld(server).set("friends_max", 4);
  goHome();
  strangers(6, true);
  lists();  // the player has seen these
  strangers(1, true);
  // Now seven have asked the player, one of them unseen, and he has asked twelve.
  strangers(12, false);
  open(MENUTYPE::FRIENDAPPROVAL, "ApprovalListManager");
  // Among the seen ones the last stranger was here 15 * 5000 = 75000 seconds ago, which is 20 full
  // hours, and the ones before him 22 and 23. From 24 hours on, days are shown.
  std::string rows;
  for (const FriendInfoBase* row :
       world().find("ApprovalListManager(Clone)")->allInChildren<FriendInfoBase>())
    rows += (row->NewLabel->active() ? "NEW " : "") + row->LastLogin->text + "|";
  EXPECT_EQ(rows, "NEW 2日前|20時間前|22時間前|23時間前|1日前|1日前|1日前|")
      << "first who is new, then who was here last";
  shot("social/06-approval");
  player.tapPath("ApprovalElement(Clone)/Accept");
  answer("承認しました");
  // One of four places is taken by now. Accepting all fills the other three, and of seven requests
  // three stay open.
  player.tapPath("AcceptAll");
  answer("よろしいですか");
  answer("承認しました");
  EXPECT_TRUE(reads("Count", "4"));
  EXPECT_EQ(lists().requested.size(), 3u);
  player.tapPath("ApprovalElement(Clone)/Refuse");
  answer("拒否しました");
  EXPECT_TRUE(reads("Count", "4"));
  player.tapPath("RefuseAll");
  answer("よろしいですか");
  answer("拒否しました");
  EXPECT_TRUE(world().find("Nobody"));

  open(MENUTYPE::FRIENDLIST, "FriendListManager");
  shot("social/07-friends");
  player.tapPath("RightTab");
  player.wait(10);
  shot("social/08-asked");
  // Withdraws the twelve requests, so only the four friends remain.
  player.tapPath("CancelAll");
  answer("取消しました");
  EXPECT_FALSE(world().find("FriendElementRight(Clone)"));
  const auto now = lists();
  EXPECT_EQ(std::tuple(now.friends.size(), now.requests.size(), now.requested.size()),
            std::tuple(4u, 0u, 0u));
}

TEST_F(Friends, TheTabInFrontStaysThereWhenARemovalEnds) {
  // Each case names the button that removes, the tab that is brought to the front meanwhile, the
  // message at the end, and whether the left list must then be visible.
  const struct {
    const char *removed, *front, *told;
    bool left;
  } cases[] = {{"FriendElement(Clone)/Remove", "RightTab", "フレンドを解除しました", false},
               {"FriendElementRight(Clone)/Remove", "LeftTab", "取消しました", true}};
  otherAsks<FriendRequest>(Command::request, me);
  ask<FriendRequest>(Command::accept, other);
  strangers(1, false);
  goHome();
  open(MENUTYPE::FRIENDLIST, "FriendListManager");
  BadLine line;
  for (const auto& test : cases) {
    // Holds the removal back, so that the tab changes while the call is still under way. mend lets
    // it finish.
    line.fail("/friends");
    player.tapPath(test.removed);
    player.tapPath(test.front);
    player.wait(5);
    line.mend();
    answer(test.told);
    EXPECT_EQ(world().find("Lists/Left") != nullptr, test.left);
    EXPECT_EQ(world().find("Lists/Right") != nullptr, !test.left);
  }
}

TEST_F(Friends, ALongListIsScrolledToItsLastFriend) {
  PreparedWorld(server).set("friends_max", 40);
  strangers(40, true);
  EXPECT_EQ(ask<FriendRequest>(Command::accept, 0).profils.size(), 40u);
  goHome();
  open(MENUTYPE::FRIENDLIST, "FriendListManager");
  const ScrollRect& list = world().find("Lists/Left")->get<ScrollRect>();
  // Rows may be added during scrolling, so the list is dragged well past its end before they are
  // counted.
  for (int stroke = 0; stroke < 20; ++stroke) player.drag({0, -200}, {0, 200});
  EXPECT_EQ(list.content->children().size(), 40u);
}

TEST_F(Friends, TheOthersLimitCountsAndABlockEndsEverything) {
  // The player has room, but the other one has none, so both accepting him and accepting everyone
  // must leave the request unanswered.
  PreparedWorld(server).sql("UPDATE players SET friends_max = 0 WHERE id = ?2 AND ?1", other);
  otherAsks<FriendRequest>(Command::request, me);
  EXPECT_FALSE(ask<FriendRequest>(Command::accept, other).success);
  EXPECT_TRUE(ask<FriendRequest>(Command::accept, 0).profils.empty());
  // The block also deletes the open request, and a new one from the blocked player is refused.
  EXPECT_TRUE(ask<BlockRequest>(BlockRequest::BlockRequestCommand::block, other).success);
  EXPECT_EQ(ask<GetBlockList>().blocks.size(), 1u);
  EXPECT_TRUE(lists().requested.empty());
  EXPECT_FALSE(otherAsks<FriendRequest>(Command::request, me).success);
}

}  // namespace
