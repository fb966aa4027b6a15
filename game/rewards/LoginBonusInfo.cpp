/*
 * Builds the sheet of a login bonus from the master tables and finds sheets by type.
 * loginBonusState::of() walks the reward rows in order and compares each row's place with the
 * player's day to decide whether it was received earlier, is received today or is still to come.
 * The same comparison picks `today` and `next`. Names are not stored in the sheet; name() looks
 * them up when asked.
 */
#include "game/rewards/LoginBonusInfo.h"
#include <algorithm>
#include "game/base/Util.h"
#include "game/data/GameData.h"

namespace Orvane {
namespace {

// Empty and unreadable texts both give nullopt, and a bonus without a readable end date never
// counts as ending today.
std::optional<DateTime> dateIn(const std::string& text) {
  DateTime date;
  if (text.empty() || !engine::TextForm<DateTime>::parse(date, text)) return {};
  return date;
}

}  // namespace

std::string loginBonusDayState::name() const {
  const MasterGameInfo& master = gameData().master;
  if (m_bMonster) {
    const MonsterInfo* monster = master.getMonsterInfo(m_itemID);
    return monster ? monster->name : "モンスター";
  }
  const ItemInfo* item = master.getItemInfo(m_itemID);
  return item ? item->itemNamePrintable : "アイテム";
}

std::optional<loginBonusState> loginBonusState::of(int loginBonusID, int day) {
  const MasterGameInfo& master = gameData().master;
  const MasterLoginBonusInfo* bonus = master.getLoginBonusInfo(loginBonusID);
  const auto* days = master.getLoginBonusRewardGroupInfo(loginBonusID);
  if (!bonus || !days) return {};

  loginBonusState sheet;
  sheet.m_type = bonus->type;
  sheet.m_day = day;
  if (bonus->period) sheet.m_fromDate = dateIn(bonus->fromDate), sheet.m_toDate = dateIn(bonus->toDate);

  // The beginners' bonus is given once; any other without an end begins anew.
  const bool beginsAnew =
      !bonus->period && bonus->type != LoginBonusInfo::BEGINNER && day == bonus->rewardCount;
  // The end is cut down to midnight, so the whole last day counts: an end at 15:00 on the 10th
  // holds from 00:00 on the 10th.
  const bool endsToday =
      sheet.m_toDate && Util::nowInJapan() >= std::chrono::floor<std::chrono::days>(*sheet.m_toDate);
  // Places start at 1, so 0 matches no row and leaves `next` empty. With 7 rewards and no period,
  // day 3 leads to 4 and day 7 back to 1, but for beginners day 7 leads to 8.
  const int nextDay = endsToday ? 0 : beginsAnew ? 1 : day + 1;

  int place = 0;
  for (const MasterLoginBonusRewardGroupInfo& row : *days) {
    // Counted before the reward is checked, so a row without a reward still uses up its place and
    // later days do not shift.
    ++place;
    const MasterLoginBonusRewardItemInfo* reward = master.getLoginBonusRewardItemInfo(row.groupID);
    if (!reward) continue;
    const loginBonusDayState state{.m_day = row.count,
                                   .m_bMonster = reward->itemCategory == static_cast<int>(ITEMTYPE::MONSTER),
                                   .m_itemID = reward->itemID,
                                   .m_itemValue = reward->value,
                                   .m_bGot = place < day,
                                   .m_bNowGet = place == day};
    sheet.m_loginBonusDayList.push_back(state);
    if (place == day) sheet.today = state;
    if (place == nextDay) sheet.next = state;
  }
  return sheet;
}

const loginBonusState* LoginBonusInfo::getTypeLoginBonusInfo(int type) const {
  const int index = getTypeLoginBonusInfoIdx(type);
  // The pointer leads into m_loginBonusList and is valid only until that vector changes.
  return index < 0 ? nullptr : &m_loginBonusList[index];
}

int LoginBonusInfo::getTypeLoginBonusInfoIdx(int type) const {
  const auto found = std::ranges::find(m_loginBonusList, type, &loginBonusState::m_type);
  return found == m_loginBonusList.end() ? -1 : static_cast<int>(found - m_loginBonusList.begin());
}

}  // namespace Orvane
