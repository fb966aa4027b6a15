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
  std::string m_itemID;  // or the monster's
  int m_itemValue = 0;
  int m_money = 0;         // a sum of coins in place of an item; no bonus has one at present
  bool m_bGot = false;     // on an earlier day
  bool m_bNowGet = false;  // today

  std::string name() const;
};

// The sheet of one login bonus on the day that the player has reached.
struct loginBonusState {
  int m_type = 1;  // LoginBonusInfo::LBTYPE
  int m_day = 0;
  std::optional<DateTime> m_fromDate, m_toDate;  // of a bonus that has an end
  std::vector<loginBonusDayState> m_loginBonusDayList;
  std::optional<loginBonusDayState> today, next;  // no next day when the bonus is over

  // Nothing for a bonus that the master tables lack; a day that they lack is left out.
  static std::optional<loginBonusState> of(int loginBonusID, int day);
};

// All login bonuses that one login has brought.
struct LoginBonusInfo {
  enum LBTYPE { NORMAL = 1, BEGINNER, EVENT };

  std::vector<loginBonusState> m_loginBonusList;

  // The first of a type, null or -1 without one. The game shows them one after the other and asks for none.
  const loginBonusState* getTypeLoginBonusInfo(int type) const;
  int getTypeLoginBonusInfoIdx(int type) const;
};

}  // namespace Orvane
