/*
 * Turns the server's event flags and the list of new monsters into the switches and counts of the
 * badges. The list belongs to GameManager, so all instances share it through the static functions.
 * The counts are a snapshot: after a monster is added or removed, monsterCount stays the same
 * until the next read.
 */
#include "game/ui/navigation/MenuBadgeInfo.h"

#include <algorithm>

#include "game/core/GameManager.h"

namespace Orvane {
namespace {

std::vector<std::string>& newMonsters() { return game().newMonsterList; }

}  // namespace

void MenuBadgeInfo::read(const CommonEventInfo& events) {
  using Events = CommonEventInfo;
  // One flag value fills both fields: 3 gives true and 3, 0 gives false and 0.
  const auto take = [&events](Events::Flags flag, bool& shown, int& count) {
    const std::int64_t value = events.getFlag(flag);
    shown = value != 0;
    count = static_cast<int>(value);
  };
  mainMenu = events.checkFlag(Events::fNewPresent | Events::fGetNewTrophy | Events::fFriendRequest |
                              Events::fNewFriend);
  portalMenu = events.checkFlag(Events::fPortalBossHelpRequest | Events::fNotReceivedPortalBossRewards);
  gacha = events.checkFlag(Events::fDrawableGacha);
  monsterCount = countNewMonsterList();
  monster = monsterCount > 0;
  take(Events::fGetNewTrophy, tropy, tropyCount);
  take(Events::fNewPresent, present, presentCount);
  take(Events::fNewFriend, friend_, friendCount);
  take(Events::fFriendRequest, friendRequest, friendRequestCount);
  take(Events::fNewShare, share, shareCount);
}

// 99 gives "99", and so does 150.
std::string MenuBadgeInfo::text(int count) { return std::to_string(std::min(count, most)); }

// An id is stored once, so the list's size is the number of different ids.
void MenuBadgeInfo::addNewMosnterID(const std::string& id) {
  if (!isNewMosnterID(id)) newMonsters().push_back(id);
}
bool MenuBadgeInfo::isNewMosnterID(const std::string& id) {
  return std::find(newMonsters().begin(), newMonsters().end(), id) != newMonsters().end();
}
bool MenuBadgeInfo::removeNewMosnterID(const std::string& id) { return std::erase(newMonsters(), id) > 0; }
void MenuBadgeInfo::initNewMonsterList() { newMonsters().clear(); }
int MenuBadgeInfo::countNewMonsterList() { return static_cast<int>(newMonsters().size()); }

}  // namespace Orvane
