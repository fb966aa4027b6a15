#pragma once
#include <string_view>

#include "game/data/master/MasterConvertManager2.h"

namespace Orvane {

// Converts a table's text into typed records, nested as the registry's table needs them, and
// publishes the finished table for all readers at once. On an error nothing changes, the log tells
// the reason, and the result is false. Rows with too few or too many cells, or without a key, are
// skipped. May run on a worker thread.
struct MasterConverter2 {
  static bool SetMasterMain(MasterGameInfo& master, const MasterInfo2& setting, std::string_view text);
};

}  // namespace Orvane
