/*
 * Sends friend requests and removals for one player and keeps the two flags in his data in step
 * with the replies. show() has to run first, as it stores the pointer that the requests read and
 * write. Each action goes from a confirming dialog to a coroutine, which locks the screen, waits
 * for the server, updates the flags where the reply calls for it, and reports the result.
 */
#include "game/social/profile/ProfileFriendButton.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/net/api/FriendRequest.h"
#include "game/ui/dialogs/UIDialog.h"

using namespace Orvane;
using namespace Orvane::Net::Api;
using Command = FriendRequest::FriendRequestCommand;
using Code = OrvApiConst::ErrorCode;

COMPONENT(ProfileFriendButton)

namespace {

// The message for a reply. Null for errors that the general error dialog shows.
const char* answerTo(const FriendRequest::Response& reply) {
  if (reply.success) return "ともだち申請を送りました。";
  switch (reply.errorcode) {
    case Code::Friend_Request_Blocked:
      return "ブロックしているユーザーには申請できません";
    case Code::Friend_Request_Already_Friend:
      return "既にともだちになっています";
    case Code::Friend_Request_Already_Requested:
      return "既に申請済みです";
    case Code::Friend_Request_Friended:
      return "ともだちになりました";
    case Code::Friend_Request_Too_Many_Request:
      return "申請人数上限を超えています";
    case Code::Friend_Request_Too_Many_Requested:
      return "相手が申請を受け取れません";
    default:
      return nullptr;
  }
}

}  // namespace

void ProfileFriendButton::show(UserData::UserProfilData& player) {
  // Only the address is kept, so the data must outlive any request started here.
  player_ = &player;
  // friend_flag outweighs friend_request_flag: with both set, only remove is visible.
  remove->setActive(player.friend_flag);
  now->setActive(!player.friend_flag && player.friend_request_flag);
  request->setActive(!player.friend_flag && !player.friend_request_flag);
}

void ProfileFriendButton::RequestFriendDialog() {
  playSE(tapSound);
  Dialog()
      .head("ともだち申請")
      .text("ともだち申請を送ります。\nともだちは、あいてが許可しなければ\nともだちになることができません。")
      .yes(whileAlive([this] { run(RequestFriend()); }))
      .no()
      .locks(object().findInParents<CanvasGroup>())
      .open();
}

void ProfileFriendButton::RemoveFriendDialog() {
  playSE(tapSound);
  Dialog()
      .head("ともだち解除")
      .text("ともだちを解除します\nよろしいですか？")
      .yes(whileAlive([this] { run(RemoveFriend()); }))
      .no()
      .locks(object().findInParents<CanvasGroup>())
      .open();
}

void ProfileFriendButton::tell(const char* head, const char* text) {
  Dialog().head(head).text(text).close().locks(object().findInParents<CanvasGroup>()).open();
}

Step<> ProfileFriendButton::RequestFriend() {
  // Held by the coroutine, so the screen stays locked through the wait and until the function
  // ends.
  const CanvasGroup::Lock lock = object().findInParents<CanvasGroup>()->lock("a request");
  const auto call = send<FriendRequest>(nullptr, Command::request, player_->user_id);
  co_await *call;
  const FriendRequest::Response& reply = call->GetResponse();
  // Some errors also reveal the true state. Already_Requested means that a request exists, so the
  // flag is set as after a success, and show() no longer offers to send one.
  if (reply.success || reply.errorcode == Code::Friend_Request_Already_Requested)
    player_->friend_request_flag = true;
  if (reply.errorcode == Code::Friend_Request_Already_Friend ||
      reply.errorcode == Code::Friend_Request_Friended)
    player_->friend_flag = true;
  show(*player_);
  if (const char* answer = answerTo(reply))
    tell("ともだち申請", answer);
  else
    AppManager::getInstance().checkError({}, {}, &reply);
}

Step<> ProfileFriendButton::RemoveFriend() {
  const CanvasGroup::Lock lock = object().findInParents<CanvasGroup>()->lock("a parting");
  const auto call = send<FriendRequest>(nullptr, Command::remove, player_->user_id);
  co_await *call;
  if (!call->GetResponse().success) {
    AppManager::getInstance().checkError({}, {}, &call->GetResponse());
    co_return;
  }
  // Both flags have to go: a leftover friend_request_flag would make show() pick now instead of
  // request.
  player_->friend_flag = player_->friend_request_flag = false;
  show(*player_);
  tell("ともだち解除", "ともだちを解除しました");
}
