#pragma once
#include <cstdint>
#include <string>

#include "game/base/DateTime.h"
#include "game/data/Enums.h"

namespace Orvane {

// A point of the step meter.
struct MasterRuzarOvodeWalkInfo {
  int pointID = 0;
  int walkValue = 0;      // the number of steps at this point
  int rewardGroupID = 0;  // 0: no reward here
  int monpoPoint = 0;
  FIELDS(pointID, walkValue, rewardGroupID, monpoPoint)
};

struct MasterMonpoMRewardItemInfo {
  int groupID = 0;
  ITEMTYPE itemCategory = ITEMTYPE::MONEY;
  std::string itemID = "0";
  int num = 0;
  FIELDS(groupID, itemCategory, itemID, num)
};

struct MasterMonpoMPortalThemeItemInfo {
  int themeID = 0, kindID = 0;
  int useMonpoPoint = 0;
  int itemTableID = 0;
  bool isDisabled = false;
  FIELDS(themeID, kindID, useMonpoPoint, itemTableID, isDisabled)
};

// A gacha, as a master row and as the server's gacha replies carry it.
struct GachaInfo {
  int gacha_id = -1;
  int priolity = 0;
  int category = 0;
  int category_group = 0;  // the machine it belongs to
  std::string name, description;
  int roll = 0;  // monsters a draw
  bool matomebiki_flg = false, daily_flg = false;
  int round = 0;
  int value = 0;  // cost of a draw
  int confirm = 1;
  int preset_id = 0, display = 0, button_id = 0;
  bool discharge_flg = false;
  bool date_flg = false;
  DateTime start_date, end_date;
  std::string scenario_id;
  std::string cost_id;
  int cost_remain = 0;
  std::string detail_type, detail_value;

  GachaInfo();

  // The server names the two dates start_date_long and end_date_long, in Unix seconds.
  void fields(engine::Slots& slots);
};

}  // namespace Orvane
