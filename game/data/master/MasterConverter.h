#pragma once
#include <optional>
#include <vector>

#include "game/base/TSVReader.h"
#include "game/data/master/MasterGameInfo.h"

namespace Orvane {

// The tables that are no plain lists of records.
struct MasterConverter {
  // Keys of the map services, sorted by platform and use. Stops at a row whose numbers cannot be read.
  static bool ConvAPIKeyInfoToGM(MasterGameInfo& master, const TSVReader::Grid& grid);
  // The notifications to reserve on the device; nothing when a column is missing or a number cannot be read.
  static std::vector<LocalNotificationInfo> ConvLocatinNotificationToGM(const TSVReader::Grid& grid);
  // The talk of the first download. False when a column is missing.
  static bool ConvInitScenarioToGM(MasterGameInfo& master, const TSVReader::Grid& grid);
};

}  // namespace Orvane
