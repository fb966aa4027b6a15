#pragma once
#include <string_view>

#include "game/data/master/MasterConvertManager2.h"

namespace Orvane {

// Turns one table's text into typed records, filed as the registry's table wants them, and shows the finished
// table to all readers at once. A table with any fault changes nothing, says why in the log, and gives false;
// a row with too few or too many cells or without a key is left out. May run on a worker.
struct MasterConverter2 {
  static bool SetMasterMain(MasterGameInfo& master, const MasterInfo2& setting, std::string_view text);
};

}  // namespace Orvane
