/*
 * Registers the samples for profiles, friends and signing in. talkative() makes a profile with
 * long texts. openLoaded() queues a server reply built from such profiles and then creates the
 * screen, whose first call receives it. Simple dialogs go through openDialog(), and the remaining
 * samples create their window and fill it directly.
 */
#include "game/core/GameManager.h"
#include "game/social/accounts/TwitterOAuthWebView.h"
#include "game/social/friends/FriendInfoBase.h"
#include "game/social/profile/UIProfileMenu.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"
#include "tests/game_screens/SampleServer.h"
#include "tests/game_screens/Screens.h"

// Profiles, friends, and signing in to other services.
namespace {

using namespace Orvane;

UIProfileMenu::Profile talkative() {
  UIProfileMenu::Profile player;
  player.user_id = 999999999999, player.level = 999, player.is_new = true;
  // The name gets 12 characters and the comment 54. Each takes three bytes in UTF-8, so the
  // strings are 36 and 162 bytes long.
  for (int i = 0; i < 12; ++i) player.name += "龍";
  for (int i = 0; i < 54; ++i) player.profilComment += "鑑";
  player.faviorMonster = "101000010";
  player.profilImage = "monster:101000010";
  return player;
}

// Opens a screen that loads its data with one call.
void openLoaded(const std::string& screen) {
  std::vector<UIProfileMenu::Profile> players(8, talkative());
  // The copies all carry the same user id, so they are renumbered from 1 to 8 to tell the players
  // apart.
  for (std::int64_t id = 0; auto& player : players) player.user_id = ++id;
  // The count equals the maximum, so the friend list is full. One reply holds the fields for all
  // the screens opened through here: the profile and the three lists.
  Json reply = Json().set("friends_max", 69).set("friend_counts", 69);
  reply.set("profil", engine::toJson(talkative()));
  for (const char* list : {"friends", "requests", "requested"}) reply.set(list, engine::toJson(players));
  // Must come right before the screen is created. SampleServer answers a single call and then puts
  // the real sender back, so a screen that makes a second call would not get this reply.
  SampleServer::answer(reply);
  UIController::create("Prefabs/UI/" + screen, "CanvasPoint", "UIPoint");
}

void openDialog(const char* head, const char* body) {
  Dialog().head(head).body(Template(body)).close().open();
}

}  // namespace

SCREEN(ProfileOfAnother) {
  UIProfileMenu::create("CanvasPoint", "FrontPoint")
      ->SetProfilePattern(UIProfileMenu::OTHER_PROFILE, talkative());
}
SCREEN(ProfilePopup) {
  UIProfileMenu::create("CanvasPoint", "FrontPoint")
      ->SetProfilePattern(UIProfileMenu::OTHER_PROFILE_SIMPLE, talkative());
}
SCREEN(ProfileOwn, PROFILE) { openLoaded("MainMenu/Profile/UIProfile"); }
SCREEN(ProfilePictures) {
  UserInfo& me = game().user->userInfo;
  me.faviorMonster = "101000010";
  // The chained assignment links both services to the same id.
  me.relationID["twitter"] = me.relationID["facebook"] = "7";
  openDialog("プロフィール画像変更", "Prefabs/UI/MainMenu/Profile/ProfileIconSelect");
}
SCREEN(ProfileFavourite) {
  // Gives the player one of each monster in the master table, stored under its master id, so the
  // selection is as long as it can get.
  for (const auto& [id, monster] : *game().master.dicMonster)
    game().user->userMonsterInfo.monsterDic[id] = std::make_shared<MonsterInfo>(monster);
  Dialog(UIDialog::MEDIUM)
      .head("リーダーモンスター設定")
      .body(Template("Prefabs/UI/MainMenu/Profile/FavoriteMonsterSelect"), true)
      .close()
      .open();
}
SCREEN(SignIn) {
  // The star applies to the whole chain: it dereferences _webView, not the object that create()
  // returns.
  PageView& page =
      *UIController::create("Prefabs/UI/UseWebview/UITwitterOAuthDialog", "CanvasPoint", "FrontPoint")
           ->get<TwitterOAuthWebView>()
           ._webView;
  // The page is given as text, so the sign-in form appears without loading anything from the
  // service.
  page.setHtml(
      "<h1>ログイン</h1><form>ユーザー名<input name=name value=sora>パスワード"
      "<input type=password name=word value=secret><input type=submit value=連携する></form>");
  page.show();
}
SCREEN(ProfileName) { openDialog("新しい名前", "Prefabs/UI/MainMenu/Profile/EditName"); }
SCREEN(ProfileComment) { openDialog("コメントを編集", "Prefabs/UI/MainMenu/Profile/EditComment"); }

SCREEN(FriendList, FRIENDLIST) { openLoaded("FriendList/FriendListManager"); }
SCREEN(FriendApproval, FRIENDAPPROVAL) { openLoaded("FriendList/ApprovalListManager"); }
SCREEN(FriendSearch, FRIENDSEARCH) { openLoaded("FriendList/FriendSearchManager"); }
SCREEN(FriendRows) {
  // Stacks the rows downwards, each by its own height plus a gap of 50. If the first is 100 high,
  // the second lies at 800 - 150 = 650.
  float y = 800;
  for (const std::string kind :
       {"FriendElement", "FriendElementRight", "ApprovalElement", "FriendDialogView"}) {
    Object& row = Template("Prefabs/UI/FriendList/" + kind)
                      .instantiate(Orvane::LayerSet::getParentCanvasPoint("UIPoint"));
    row.setLocalPosition({270, y});
    y -= row.size().y + 50;
    // All four prefabs are filled through the base class, so the loop needs no case for each kind.
    row.findInChildren<FriendInfoBase>(true)->SetFriendInfo(talkative());
    // The rows are instantiated one by one, without UIController, so the test has to destroy them.
    closedByItsOwner(row);
  }
}
