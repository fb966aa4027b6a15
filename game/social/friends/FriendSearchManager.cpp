// The screen that finds a player by his id and asks him to be a friend.

#include "engine/fields/WholeNumber.h"
#include "engine/ui/InputField.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/CheckUser.h"
#include "game/net/api/FriendRequest.h"
#include "game/net/api/GetFriendList.h"
#include "game/social/UserID.h"
#include "game/social/friends/FriendDialogView.h"
#include "game/social/friends/FriendObjectManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/widgets/UIListViewBase.h"
#include "game/ui/widgets/UINumber.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

// Counts digits without the dashes. The search button is enabled at exactly this length.
constexpr std::size_t idLength = 12;

// Takes a typed id through two requests: SearchUser() looks the player up and shows him in a
// dialog, and the dialog's yes starts RequestFriend(). The input field holds the id either plain
// or grouped with dashes. digits() brings both forms to the plain one, so the length checks and
// the search work the same on either.
class FriendSearchManager : public UIListViewBase<FriendSearchManager> {
 public:
  Ref<Button> SearchButton;
  Ref<InputField> InputUserId;
  Ref<Text> FriendCount, MyUserID;
  FIELDS_OF(ListView, SearchButton, InputUserId, FriendCount, MyUserID)
  void operations(Operations& list) override {
    OPERATION(OnSearchButtonClick)
    OPERATION(OnCopyButtonClick)
  }

 protected:
  Step<> Initialize() override {
    ParentMenu = FooterType::Friend;
    MyUserID->text = UserID::shown(game().user->userInfo.userID);
    // Accepts only digits. The wide digits of a Japanese keyboard are converted.
    InputUserId->filter = [](const std::string&, int, char16_t unit) -> char16_t {
      // Keeps the distance from the wide zero: '７' is 7 above '０' and so becomes '7'. The 0
      // returned below stands for a character that is not accepted.
      if (unit >= u'０' && unit <= u'９') return static_cast<char16_t>(unit - u'０' + u'0');
      return unit >= u'0' && unit <= u'9' ? unit : 0;
    };
    InputUserId->onBegan.add(*this, [this] { InputUserId->setSilently(digits()); });
    InputUserId->onChanged.add(*this, [this](const std::string&) { OnInputValueChange(); });
    InputUserId->onEnded.add(*this, [this](const std::string&) { OnInputIDEndEdit(); });

    const auto call = std::make_shared<GetFriendList>(keepReply(), GetFriendList::Counts);
    {
      // Lives just in this block, so the indicator is gone before CheckResponse() looks at the
      // reply.
      const Connecting busy;
      co_await RequestAndWait(call);
    }
    // After a failure the shared count keeps its former value, and the text on this screen is not
    // written.
    if (!CheckResponse()) co_return;
    FriendObjectManager::friendsCount = call->GetResponse().friend_counts;
    FriendCount->text = UINumber::grouped(FriendObjectManager::friendsCount);
  }

 private:
  std::string digits() const {
    std::string text = InputUserId->text();
    std::erase(text, '-');
    // A thirteenth digit is cut off here, and OnInputValueChange() then writes the shortened text
    // back to the field.
    return text.substr(0, idLength);
  }

  // The field shows plain digits while the player types, and groups of four digits afterwards.
  void OnInputValueChange() {
    if (digits() != InputUserId->text()) InputUserId->setSilently(digits());
    SearchButton->interactable = digits().size() == idLength;
  }
  void OnInputIDEndEdit() {
    std::string text = digits();
    // Works from the right, so that an insertion does not shift the places still to come. Twelve
    // digits get a dash at 8 and then at 4, "1234-5678-9012"; six digits get one at 2, "12-3456".
    for (std::size_t at = text.size(); at > 4;) text.insert(at -= 4, "-");
    InputUserId->setSilently(text);
  }

  void OnCopyButtonClick() { UserID::copyOwn(&object().get<CanvasGroup>()); }
  void OnSearchButtonClick() { run(SearchUser()); }

  void EnableButtons(bool enable) {
    InputUserId->interactable = enable;
    // Looks at the length again, because tell() empties the field before it enables the input: the
    // search button then stays off until a full id is typed.
    SearchButton->interactable = enable && digits().size() == idLength;
  }

  void tell(const char* head, const char* text) {
    ShowDialog(head, text, true, whileAlive([this] {
                 InputUserId->setText("");
                 EnableButtons(true);
               }));
  }
  // Unlike tell(), this keeps the typed id, so the player can try again with it.
  void tellFailure(const char* text, const OrvApiBase::APIResponseBase& reply) {
    AppManager::getInstance().checkError(whileAlive([this] { EnableButtons(true); }), text, &reply);
  }

  Step<> SearchUser() {
    playSE(tapSound);
    // The callbacks given to tell(), tellFailure() and the question below enable the input again.
    // A new way out of this function needs one, too.
    EnableButtons(false);
    // The server takes the id 0 for "everybody" in the calls about friends.
    const std::int64_t id = wholeNumber<std::int64_t>(digits()).value_or(0);
    // Twelve zeros pass the length check but give 0, and so does text that yields no number. Both
    // end here, before a request is sent.
    if (id == 0) co_return tell("入力エラー", "正しいIDを入力して下さい。");
    const auto call = send<CheckUser>(nullptr, id);
    co_await *call;
    if (!call->GetResponse().success) {
      tellFailure("", call->GetResponse());
      co_return;
    }
    Dialog question(UIDialog::MEDIUM);
    // The yes callback copies the id, since this coroutine and its locals may be gone by the time
    // the player answers.
    question.head("ともだち申請")
        .body(Template("Prefabs/UI/FriendList/FriendDialogView"))
        .yes(whileAlive([this, id] { run(RequestFriend(id)); }))
        .no(whileAlive([this] { EnableButtons(true); }))
        .gone(whileAlive([this] { EnableButtons(true); }));
    if (question.open())
      question.openedBody()->get<FriendDialogView>().SetDialogInfo(FriendDialogView::APPRY,
                                                                   call->GetResponse().profil);
  }

  Step<> RequestFriend(std::int64_t id) {
    const auto call = send<FriendRequest>(nullptr, FriendRequest::FriendRequestCommand::request, id);
    co_await *call;
    const FriendRequest::Response& reply = call->GetResponse();
    if (reply.success)
      tell("ともだち申請", "ともだち申請しました。");
    else if (reply.errorcode == OrvApiConst::ErrorCode::Friend_Request_Friended)  // he had asked, too
      tell("ともだち申請", "ともだちになりました");
    else
      tellFailure("ともだち申請に失敗しました。", reply);
  }
};

}  // namespace

COMPONENT(FriendSearchManager)
