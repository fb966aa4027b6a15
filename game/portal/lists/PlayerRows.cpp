/*
 * Builds the dialogs that list players and sends friend requests from their rows. Both open
 * functions pass shared profiles to openList(), whose fill function keeps them for rows that are
 * made later. A request changes only the flags in the profile; each FriendOffer reads these every
 * frame, so every row that holds the same profile follows without being told.
 */
#include "game/portal/lists/PlayerRows.h"

#include <algorithm>

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/FriendRequest.h"
#include "game/portal/lists/RowList.h"
#include "game/portal/world/PortalUtils.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"

namespace Orvane {

COMPONENT(FriendOffer)
COMPONENT(PlayerRow)

namespace {

using namespace Net::Api;
using Profile = UserData::UserProfilData;

constexpr const char* requestHead = "ともだち申請";

bool isOwn(const Profile& profile) { return profile.user_id == game().user->userInfo.userID; }

Object& openList(const std::string& head, Profiles players, Color ownColor, const char* sentText) {
  Dialog dialog(UIDialog::LARGE);
  Object& opened =
      dialog.head(head).body(Template("Prefabs/UI/Portal/AccessUserList")).close().open()->object();
  // Must be read before the vector is moved into the fill function, as the order in which call
  // arguments are evaluated is not fixed.
  const std::size_t count = players.size();
  // The list keeps this function and calls it in later frames, so it owns the profiles. `sentText`
  // is only a pointer and must outlive the dialog, as a literal does.
  dialog.openedBody()->findInChildren<RowList>(true)->fill(
      count, [players = std::move(players), ownColor, sentText](Object& row, std::size_t i) {
        row.get<PlayerRow>().show(*players[i]);
        row.get<PlayerRow>().offer->show(players[i], sentText);
        if (isOwn(*players[i])) row.get<Image>().color = ownColor;
      });
  return opened;
}

}  // namespace

Profile ownProfile() {
  const UserGameInfo& user = *game().user;
  Profile own;
  own.user_id = user.userInfo.userID, own.name = user.userInfo.userName, own.level = user.level;
  own.profilImage = user.userInfo.profilImage;
  return own;
}

void FriendOffer::show(SharedProfile profile, const char* sentText) {
  profile_ = std::move(profile), sentText_ = sentText;
  // Applies the new profile at once, so that a reused row does not show the old state until the
  // next frame.
  frame();
}

void FriendOffer::frame() {
  // Without a profile, and for the player's own row, all three objects are hidden. Otherwise
  // exactly one is shown, and friendship takes precedence over a pending request.
  const bool other = profile_ && !isOwn(*profile_);
  m_friendNow->setActive(other && profile_->friend_flag);
  m_offerNow->setActive(other && !profile_->friend_flag && profile_->friend_request_flag);
  m_friendOffer->setActive(other && !profile_->friend_flag && !profile_->friend_request_flag);
}

void FriendOffer::onClickRequest() {
  if (game().state.isConnect) return;
  playSE(tapSound);
  run(FriendRequestAPICall());
}

// Locks the list around the button until the player has closed the dialog with the result.
Step<> FriendOffer::FriendRequestAPICall() {
  using enum OrvApiConst::ErrorCode;
  const CanvasGroup::Lock lock = object().findInParents<CanvasGroup>()->lock("a friend request");
  const auto call =
      send<FriendRequest>(nullptr, FriendRequest::FriendRequestCommand::request, profile_->user_id);
  co_await replyTo(call);
  const auto& reply = call->GetResponse();
  std::string answer = reply.message;
  // A request that already exists counts as sent: the profile catches up with the server, and the
  // player reads the usual confirmation instead of the error message.
  if (reply.success || reply.errorcode == Friend_Request_Already_Requested) {
    profile_->friend_request_flag = true;
    answer = sentText_;
  } else if (reply.errorcode == Friend_Request_Already_Friend || reply.errorcode == Friend_Request_Friended) {
    profile_->friend_flag = true;
  } else if (static_cast<int>(reply.errorcode) / 1000 != static_cast<int>(Friend_Request) / 1000) {
    // Integer division by 1000 groups the codes, so 7001 and 7999 would belong together. Errors
    // outside the friend request group end here; the remaining ones in the group fall through and
    // show the server's message.
    co_await failureShown(&reply);
    co_return;
  }
  const Ref<UIDialog> dialog = Dialog().head(requestHead).text(answer).close().open();
  co_await until([dialog] { return !dialog; });
}

void PlayerRow::show(const Profile& profile) {
  m_userName->text = profile.name;
  m_userName->ellipsize();
  m_userRank->text = "ランク " + std::to_string(profile.level);
  PortalUtils::showPlayer(*m_iconParent, profile.profilImage);
}

Object& AccessUserList::open(Profiles visitors) {
  // Turns round this function's own vector; the profiles themselves are still shared with the
  // caller.
  std::ranges::reverse(visitors);
  return openList("アクセス者", std::move(visitors), Color::rgba(0xE4E4E4FF), "申請しました。");
}

Object& ParticipantDialog::open(const std::vector<Profile>& helpers) {
  // The player comes first and is skipped among the helpers, so helpers A, player, B become
  // player, A, B. The profiles are copies, so a request sent here does not change the caller's
  // data.
  Profiles players{std::make_shared<Profile>(ownProfile())};
  for (const Profile& helper : helpers)
    if (!isOwn(helper)) players.push_back(std::make_shared<Profile>(helper));
  return openList("参加者(" + std::to_string(helpers.size()) + "人)", std::move(players),
                  Color::rgba(0xA5FFE4FF), "ともだち申請を送りました");
}

}  // namespace Orvane
