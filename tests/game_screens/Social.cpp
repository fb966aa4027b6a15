#include "game/social/friends/FriendInfoBase.h"
#include "game/social/profile/UIProfileMenu.h"
#include "game/ui/LayerSet.h"
#include "game/ui/UIDialog.h"
#include "tests/game_screens/Screens.h"

// Profiles and the rows of friends. The lists themselves ask the server; tests/game_social has their pictures.
namespace {

UIProfileMenu::Profile talkative() {
  UIProfileMenu::Profile player;
  player.user_id = 999999999999, player.level = 999, player.is_new = true;
  for (int i = 0; i < 12; ++i) player.name += "龍";
  for (int i = 0; i < 54; ++i) player.profilComment += "鑑";
  player.faviorMonster = "101000010";
  player.profilImage = "monster:101000010";
  return player;
}

void openDialog(const char* head, const char* body) {
  Dialog().head(head).body(Template(body)).close().open();
}

}  // namespace

SCREEN(ProfileOfAnother) {
  UIProfileMenu::create()->SetProfilePattern(UIProfileMenu::OTHER_PROFILE, talkative());
}
SCREEN(ProfilePopup) {
  UIProfileMenu::create()->SetProfilePattern(UIProfileMenu::OTHER_PROFILE_SIMPLE, talkative());
}
SCREEN(ProfileName) { openDialog("新しい名前", "Prefabs/UI/MainMenu/Profile/EditName"); }
SCREEN(ProfileComment) { openDialog("コメントを編集", "Prefabs/UI/MainMenu/Profile/EditComment"); }

SCREEN(FriendRows) {
  float y = 800;
  for (const std::string kind :
       {"FriendElement", "FriendElementRight", "ApprovalElement", "FriendDialogView"}) {
    Object& row = Template("Prefabs/UI/FriendList/" + kind)
                      .instantiate(Orvane::LayerSet::getParentCanvasPoint("UIPoint"));
    row.setLocalPosition({270, y});
    y -= row.size().y + 50;
    row.findInChildren<FriendInfoBase>(true)->SetFriendInfo(talkative());
    closedByItsOwner(row);
  }
}
