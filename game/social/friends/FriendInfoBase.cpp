#include "game/social/friends/FriendInfoBase.h"

#include <algorithm>

#include "game/base/Util.h"
#include "game/ui/icons/ProfileIconFactory.h"

COMPONENT(FriendInfoBase)

std::string FriendInfoBase::GetLateTime(std::int64_t lateTime) {
  const std::int64_t seconds = std::max<std::int64_t>(Orvane::Util::UnixNow() - lateTime, 0);
  for (const auto& [length, unit] : {std::pair(86400, "日前"), {3600, "時間前"}, {60, "分前"}})
    if (seconds >= length) return std::to_string(seconds / length) + unit;
  return std::to_string(seconds) + "秒前";
}

void FriendInfoBase::sort(std::vector<Profile>& players) {
  std::ranges::stable_sort(players, std::greater(),
                           [](const Profile& one) { return std::pair(one.is_new, one.lastAccess); });
}

std::string FriendInfoBase::plain(const std::string& name) {
  std::string text;
  for (const char character : name) text += character == '<' ? "＜" : std::string(1, character);
  return text;
}

void FriendInfoBase::SetFriendInfo(const FriendInfoBase& other) {
  UserRank->text = other.UserRank->text;
  FriendName->text = other.FriendName->text;
  LastLogin->text = other.LastLogin->text;
}

void FriendInfoBase::SetFriendInfo(const Profile& player) {
  profile = player;
  FriendName->text = player.name;
  FriendName->ellipsize();
  FriendComment->text = player.profilComment;
  FriendComment->ellipsize();
  UserRank->text = std::to_string(player.level);
  LastLogin->text = GetLateTime(player.lastAccess);
  NewLabel->setActive(player.is_new);
  Orvane::ProfileIconFactory::Create(player.profilImage,
                                     [this](Object& icon) { icon.setParent(Thumbnail.get()); });
}
