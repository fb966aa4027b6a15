// The list of the player's friends, and the list of players whom he has asked to be friends.
#include "engine/ui/ScrollRect.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/FriendRequest.h"
#include "game/net/api/GetFriendList.h"
#include "game/social/friends/FriendInfoBase.h"
#include "game/social/friends/FriendObjectManager.h"
#include "game/social/profile/UIProfileMenu.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/widgets/UIListViewBase.h"
#include "game/ui/widgets/UINumber.h"

using namespace Orvane;
using namespace Orvane::Net::Api;
using Command = FriendRequest::FriendRequestCommand;
using Profile = FriendInfoBase::Profile;

namespace {

class FriendListManager : public UIListViewBase<FriendListManager> {
 public:
  Ref<Object> leftNoListText, rightNoListText;
  Ref<Button> DeleteButton;  // cancels all requests
  Ref<Text> FriendCount;
  FIELDS_OF(ListView, leftNoListText, rightNoListText, DeleteButton, FriendCount)
  void operations(Operations& list) override { OPERATION(DeleteAllRequest) }

  void OnViewChange(bool value) override {
    playSE(tapSound);
    ListView::OnViewChange(value);
  }

  // Ends a friendship, or cancels a request. The screen is not locked meanwhile.
  Step<> remove(std::shared_ptr<const Profile> player, bool isFriend) {
    playSE(tapSound);
    const auto call =
        send<FriendRequest>(nullptr, isFriend ? Command::remove : Command::cancel, player->user_id);
    co_await *call;
    if (!call->GetResponse().success) {
      AppManager::getInstance().checkError({}, {}, &call->GetResponse());
    } else if (isFriend) {
      ShowDialog("フレンドリスト", "フレンドを解除しました。", true);
      DeleteLeftElement(player->user_id);
    } else {
      ShowDialog("ともだち申請取消",
                 FriendInfoBase::plain(player->name) + "さんへの\nともだち申請を取消しました", true);
      DeleteRightElement(player->user_id);
    }
  }

 protected:
  Step<> Initialize() override {
    ParentMenu = FooterType::Friend;
    ListView::OnViewChange(true);
    const auto call =
        std::make_shared<GetFriendList>(keepReply(), GetFriendList::Friends | GetFriendList::Requests);
    {
      const Connecting busy;
      co_await RequestAndWait(call);
    }
    if (!CheckResponse()) co_return;
    friends_ = call->GetResponse().friends;
    requests_ = call->GetResponse().requests;
    FriendInfoBase::sort(friends_);
    FriendInfoBase::sort(requests_);
    FriendObjectManager::friendsCount = static_cast<int>(friends_.size());
    FriendCount->text = UINumber::grouped(FriendObjectManager::friendsCount);
    isInitialized_ = true;
  }

  void frame() override {
    if (!isInitialized_) return;
    const bool left = LeftFrame->activeSelf();
    if (left)
      addRows(friends_, *LeftElementParent, DicLeftObject, "Prefabs/UI/FriendList/FriendElement");
    else
      addRows(requests_, *RightElementParent, DicRightObject, "Prefabs/UI/FriendList/FriendElementRight");
    leftNoListText->setActive(left && DicLeftObject.empty());
    rightNoListText->setActive(!left && DicRightObject.empty());
    DeleteButton->object().setActive(!left);
    DeleteButton->interactable = !DicRightObject.empty();
  }

 private:
  static constexpr std::size_t rowsAFrame = 3;
  static constexpr float ahead = 700;  // rows are created this far below the visible part

  // Creates rows for the players in `waiting` as the list comes near to them, a few per frame.
  static void addRows(std::vector<Profile>& waiting, Object& list, Elements& rows, const char* row) {
    const ScrollRect& view = *list.findInParents<ScrollRect>();
    for (std::size_t i = 0; i < rowsAFrame && !waiting.empty(); ++i) {
      if (view.hidden().y - list.anchoredPosition().y > ahead) return;
      Object& made = Template(row).instantiate(&list);
      made.findInChildren<FriendInfoBase>(true)->SetFriendInfo(waiting.front());
      rows[waiting.front().user_id] = made;
      waiting.erase(waiting.begin());
    }
  }

  void DeleteAllRequest() { run(cancelAll()); }
  Step<> cancelAll() {
    playSE(tapSound);
    const auto call = send<FriendRequest>(nullptr, Command::cancel, 0);
    co_await replyTo(call);
    if (!call->GetResponse().success) {
      AppManager::getInstance().checkError({}, {}, &call->GetResponse());
      co_return;
    }
    requests_.clear();
    DicRightObject.clear();
    RightElementParent->destroyChildren();
    ShowDialog("ともだち申請取消", "すべてのともだち申請を取消しました", true);
  }

  std::vector<Profile> friends_, requests_;  // players without a row yet
  bool isInitialized_ = false;
};

class FriendElement : public Component {
 public:
  Ref<FriendInfoBase> player;
  bool isFriend = true;  // false: a player who was asked to be a friend
  FIELDS(player, isFriend)
  void operations(Operations& list) override {
    OPERATION(OnRemoveButtonClick)
    OPERATION(ShowProfile)
  }

 private:
  void OnRemoveButtonClick() {
    if (removal_.running()) return;
    FriendListManager& screen = *object().findInParents<FriendListManager>();
    removal_ = screen.run(screen.remove(std::make_shared<Profile>(player->profile), isFriend));
  }

  void ShowProfile() {
    playSE(tapSound);
    game().setUITransition(MENUTYPE::PROFILE, [profile = player->profile](Object& screen) {
      screen.get<UIProfileMenu>().SetProfilePattern(UIProfileMenu::OTHER_PROFILE, profile);
    });
  }

  Routine removal_;
};

}  // namespace

COMPONENT(FriendListManager)
COMPONENT(FriendElement)
