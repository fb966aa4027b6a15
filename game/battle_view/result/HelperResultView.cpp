/*
 * Lists the players who took part in a boss fight and lets the player send friend requests from
 * the rows. HelperResultView creates a HelperElement for each profile, and setData decides between
 * the player's own row, a friend or pending mark, and a request button. A click sends the request,
 * and tell turns the reply into a new mark, a dialog or both.
 */
#include "game/audio_fx/SoundManager.h"
#include "game/battle_view/result/ResultPage.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/FriendRequest.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/ProfileIconFactory.h"

namespace Orvane {
namespace {

using namespace Net::Api;
using Profile = UserData::UserProfilData;
using ErrorCode = OrvApiConst::ErrorCode;

// One row of the page: a player who fought the boss. A stranger's row has a button for a friend request.
class HelperElement : public Component {
 public:
  Ref<Object> m_userIcon;
  Ref<Text> m_userName, m_userRank, m_isFriend;
  Ref<Button> m_btRequest;
  FIELDS(m_userIcon, m_userName, m_userRank, m_isFriend, m_btRequest)

  void setData(const Profile& profile) {
    m_userName->text = profile.name;
    m_userRank->text = std::to_string(profile.level);
    // The icon is handed over in a callback and moved into its holder there, so the row can be
    // shown before it has one.
    ProfileIconFactory::Create(profile.profilImage, [this](Object& icon) {
      icon.setParent(m_userIcon.get());
      icon.setLocalPosition({});
    });
    // The own row is tested first: it gets a colour and neither mark nor button.
    if (profile.user_id == game().user->userInfo.userID) {
      object().get<Image>().color = Color::rgba(0xA5FFE4FF);
    } else if (profile.friend_flag || profile.friend_request_flag) {
      showMark(profile.friend_flag);
    } else {
      m_btRequest->object().setActive(true);
      // The id is copied because the click comes long after the profile reference has ended.
      m_btRequest->onClick.add([this, id = profile.user_id] { run(request(id)); });
    }
  }

 private:
  // Replaces the button with the mark. A friend keeps the label's own text; a pending request
  // overwrites it.
  void showMark(bool isFriend) {
    m_btRequest->object().setActive(false);
    m_isFriend->object().parent()->setActive(true);
    if (!isFriend) m_isFriend->text = "申請中";
  }

  // The step lasts until the call is answered, while tell handles the reply itself.
  Step<> request(std::int64_t id) {
    playSE(tapSound);
    const auto call = send<FriendRequest>(whileAlive([this](const auto& reply) { tell(reply); }),
                                          FriendRequest::FriendRequestCommand::request, id);
    co_await replyTo(call);
  }

  void tell(const FriendRequestResponse& reply) {
    // Refusals that the player can understand: these show the server's message in a plain dialog,
    // and other errors go to the general error dialog.
    constexpr std::array explained{
        ErrorCode::Friend_Request_Friended,         ErrorCode::Friend_Request_Already_Friend,
        ErrorCode::Friend_Request_Too_Many_Request, ErrorCode::Friend_Request_Too_Many_Requested,
        ErrorCode::Friend_Accept_Too_Many_Friend,   ErrorCode::Friend_Accept_Too_Many_Friend_Friend};
    // Success means the request is pending, so the mark says so. Friend_Request_Friended is an
    // error code, yet it marks the row as a friend. Other refusals leave the button in place for
    // another try.
    if (reply.success || reply.errorcode == ErrorCode::Friend_Request_Friended) showMark(!reply.success);
    if (reply.success || std::ranges::count(explained, reply.errorcode))
      Dialog()
          .head("ともだち申請")
          .text(reply.success ? "ともだち申請を送りました" : reply.message)
          .close()
          .open();
    else
      AppManager::getInstance().createErrorDialog({}, {}, &reply);
  }
};

// The last page after a fight against a portal boss: everybody who took part, beginning with the player.
class HelperResultView : public ResultPage {
 public:
  Ref<Object> m_helperWindow, m_content;
  Template m_row;
  FIELDS(m_helperWindow, m_content, m_row)

  void initialize(const ResultViewState& state) override {
    const std::int64_t self = game().user->userInfo.userID;
    const auto addRow = [this](const Profile& profile) {
      m_row.instantiate<HelperElement>(m_content.get()).setData(profile);
    };
    // The player's row is added on its own first and skipped in the loop below, so it appears once
    // and on top. The rest keep the order of the list, and if the player is not in it there is no
    // own row.
    if (const auto own = std::ranges::find(state.helpers, self, &Profile::user_id);
        own != state.helpers.end())
      addRow(*own);
    for (const Profile& helper : state.helpers)
      if (helper.user_id != self) addRow(helper);
  }

  Step<> show() override { return openWindow(m_helperWindow); }
};

}  // namespace

COMPONENT(HelperElement)
COMPONENT(HelperResultView)

}  // namespace Orvane
