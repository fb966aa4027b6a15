#pragma once
#include <array>

namespace Orvane {

enum class SELECT_LEVEL : int { EASY, NORMAL, HARD };
enum class SELECT_TIME : int { TIME_1MIN, TIME_3MIN, TIME_5MIN };

// The difficulty and the time that the player last chose at a nest, and his record for each
// combination. Outside this class a difficulty is the key of the nest table (11, 12, 13) and a time is
// in minutes (1, 3, 5).
class MonsterNestInfo {
 public:
  using Records = std::array<std::array<int, 3>, 3>;  // by difficulty, then by time
  Records RecordList{};

  SELECT_LEVEL SelectedLevel = SELECT_LEVEL::EASY;
  SELECT_TIME SelectedTime = SELECT_TIME::TIME_1MIN;
  void SetCurrentLevel(SELECT_LEVEL level) { SelectedLevel = level; }
  void SetCurrentTime(SELECT_TIME time) { SelectedTime = time; }

  static int GetSelectLevelValue(SELECT_LEVEL level) { return 11 + static_cast<int>(level); }
  static int GetSelectTimeValue(SELECT_TIME time) { return 1 + 2 * static_cast<int>(time); }
  static SELECT_LEVEL GetSelectLevel(int value);  // EASY for an unknown value
  static SELECT_TIME GetSelectTime(int minutes);  // five minutes for an unknown one
  int GetCurrentLevel() const { return GetSelectLevelValue(SelectedLevel); }
  int GetCurrentTime() const { return GetSelectTimeValue(SelectedTime); }

  void saveNewRecordCount(int record) { saveNewRecordCount(record, SelectedLevel, SelectedTime); }
  void saveNewRecordCount(int record, SELECT_LEVEL level, SELECT_TIME time) {
    RecordList.at(static_cast<int>(level)).at(static_cast<int>(time)) = record;
  }
  void saveNewRecordCount(int record, int level, int minutes) {
    saveNewRecordCount(record, GetSelectLevel(level), GetSelectTime(minutes));
  }
  int getRecordCount() const { return getRecordCount(SelectedLevel, SelectedTime); }
  int getRecordCount(SELECT_LEVEL level, SELECT_TIME time) const {
    return RecordList.at(static_cast<int>(level)).at(static_cast<int>(time));
  }
};

}  // namespace Orvane
