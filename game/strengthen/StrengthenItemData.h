#pragma once
#include "game/data/master/ItemMasters.h"

// An item chosen for strengthening, and how many of it.
struct StrengthenItemData {
  Orvane::ItemInfo info;
  int value = -1;

  void addInfo(const Orvane::ItemInfo& iteminfo, int itemValue) {
    info = iteminfo;
    value = itemValue;
  }
};
