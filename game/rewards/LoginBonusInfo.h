#pragma once
#include <optional>
#include <string>
#include <vector>
#include "game/base/DateTime.h"
#include "game/data/Enums.h"

namespace Orvane {

// One day of a login bonus.
struct loginBonusDayState {
  int m_day = 0;
  bool m_bMonster = false;
  std::string m_itemID;  // id of the item or the monster
  int m_itemValue = 0;
  int m_money = 0;         // coins instead of an item; used by no bonus at present
  bool m_bGot = false;     // received on an earlier day
  bool m_bNowGet = false;  // received today

  std::string name() const;
};

// The sheet of one login bonus on the day that the player has reached.
struct loginBonusState {
  int m_type = 1;  // LoginBonusInfo::LBTYPE
  int m_day = 0;
  std::optional<DateTime> m_fromDate, m_toDate;  // only for a bonus with an end date
  std::vector<loginBonusDayState> m_loginBonusDayList;
  std::optional<loginBonusDayState> today, next;  // `next` is empty when the bonus is over

  // Returns nullopt when the master tables lack the bonus; leaves out days that they lack.
  static std::optional<loginBonusState> of(int loginBonusID, int day);
};

// All login bonuses that one login has brought.
struct LoginBonusInfo {
  enum LBTYPE { NORMAL = 1, BEGINNER, EVENT };

  std::vector<loginBonusState> m_loginBonusList;

  // Find the first bonus of a type; null or -1 when there is none.
  const loginBonusState* getTypeLoginBonusInfo(int type) const;
  int getTypeLoginBonusInfoIdx(int type) const;
};

}  // namespace Orvane
