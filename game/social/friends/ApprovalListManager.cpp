// The list of players who have asked the player to be friends.
#include "engine/ui/ScrollRect.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/net/api/FriendRequest.h"
#include "game/net/api/GetFriendList.h"
#include "game/social/friends/FriendInfoBase.h"
#include "game/social/friends/FriendObjectManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/widgets/UIListViewBase.h"
#include "game/ui/widgets/UINumber.h"

using namespace Orvane;
using namespace Orvane::Net::Api;
using Command = FriendRequest::FriendRequestCommand;
using Profile = FriendInfoBase::Profile;

namespace {

class ApprovalListManager : public UIListViewBase<ApprovalListManager> {
 public:
  Ref<Object> leftNoListText;
  Ref<Button> AllYesButton, AllNoButton;
  Ref<Text> FriendCount;
  FIELDS_OF(ListView, leftNoListText, AllYesButton, AllNoButton, FriendCount)
  void operations(Operations& list) override { OPERATION(clickAll) }

  Step<> answerOne(std::int64_t id, std::string name, bool accept) {
    playSE(tapSound);
    const auto call = send<FriendRequest>(nullptr, accept ? Command::accept : Command::refuse, id);
    co_await replyTo(call);
    if (!call->GetResponse().success) {
      AppManager::getInstance().checkError({}, "フレンド申請に失敗しました。", &call->GetResponse());
      co_return;
    }
    ShowDialog(headOf(accept),
               FriendInfoBase::plain(name) + "さんからの\nともだち申請を" + verbOf(accept) + "しました",
               true);
    DeleteLeftElement(id);
    ApplyFrieandCount(accept ? 1 : 0);
  }

 protected:
  Step<> Initialize() override {
    ParentMenu = FooterType::Friend;
    const auto call = std::make_shared<GetFriendList>(keepReply(), GetFriendList::Requested);
    {
      const Connecting busy;
      co_await RequestAndWait(call);
    }
    if (!CheckResponse()) co_return;
    std::vector<Profile> requested = call->GetResponse().requested;
    FriendInfoBase::sort(requested);
    for (const Profile& player : requested) {
      Object& row = Template("Prefabs/UI/FriendList/ApprovalElement").instantiate(LeftElementParent.get());
      row.findInChildren<FriendInfoBase>(true)->SetFriendInfo(player);
      DicLeftObject[player.user_id] = row;
    }
    FriendObjectManager::friendsCount = call->GetResponse().friend_counts;
    ApplyFrieandCount(0);
  }

 private:
  static const char* headOf(bool accept) { return accept ? "ともだち承認" : "ともだち承認拒否"; }
  static std::string verbOf(bool accept) { return accept ? "承認" : "拒否"; }

  void ApplyFrieandCount(std::int64_t more) {
    FriendObjectManager::friendsCount += static_cast<int>(more);
    FriendCount->text = UINumber::grouped(FriendObjectManager::friendsCount);
    AllYesButton->interactable = AllNoButton->interactable = !DicLeftObject.empty();
    leftNoListText->setActive(DicLeftObject.empty());
  }

  void clickAll(bool accept) {
    playSE(tapSound);
    ShowDialog(headOf(accept), "すべてのともだち申請を\n" + verbOf(accept) + "してもよろしいですか？", false,
               whileAlive([this, accept] { run(answerAll(accept)); }));
  }

  // Accepts or refuses all requests. The reply names the players for whom it was possible, as
  // friend lists have limits.
  Step<> answerAll(bool accept) {
    const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("all are answered");
    const auto call = send<FriendRequest>(nullptr, accept ? Command::accept : Command::refuse, 0);
    co_await replyTo(call);
    if (!call->GetResponse().success) {
      AppManager::getInstance().checkError({}, {}, &call->GetResponse());
      co_return;
    }
    const std::vector<Profile>& answered = call->GetResponse().profils;
    for (const Profile& player : answered)
      if (const Ref<Object>* row = DicLeftObject.get(player.user_id))
        scaleTo(**row, 0, 0.3f).ease(Ease::inOutExpo);
    if (!answered.empty()) co_await seconds(0.35);
    for (const Profile& player : answered) {
      DeleteLeftElement(player.user_id);
      co_await nextFrame();
    }
    if (!answered.empty()) co_await seconds(1);
    LeftFrame->get<ScrollRect>().toTop();
    ApplyFrieandCount(accept ? std::ssize(answered) : 0);
    ShowDialog("ともだち申請",
               "ともだち申請を" + verbOf(accept) + (answered.empty() ? "できませんでした" : "しました"),
               true);
  }
};

class ApprovalElement : public Component {
 public:
  Ref<FriendInfoBase> player;
  FIELDS(player)
  void operations(Operations& list) override { OPERATION(answer) }

 private:
  void answer(bool accept) {
    ApprovalListManager& screen = *object().findInParents<ApprovalListManager>();
    screen.run(screen.answerOne(player->profile.user_id, player->profile.name, accept));
  }
};

}  // namespace

COMPONENT(ApprovalListManager)
COMPONENT(ApprovalElement)
