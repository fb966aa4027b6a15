/*
 * Turns the nest table's keys and minutes into the enums that index the records, so that unknown
 * numbers still give a valid index.
 */
#include "game/data/player/MonsterNestInfo.h"

namespace Orvane {

SELECT_LEVEL MonsterNestInfo::GetSelectLevel(int value) {
  return value == 12 ? SELECT_LEVEL::NORMAL : value == 13 ? SELECT_LEVEL::HARD : SELECT_LEVEL::EASY;
}

SELECT_TIME MonsterNestInfo::GetSelectTime(int minutes) {
  return minutes == 1   ? SELECT_TIME::TIME_1MIN
         : minutes == 3 ? SELECT_TIME::TIME_3MIN
                        : SELECT_TIME::TIME_5MIN;
}

}  // namespace Orvane
