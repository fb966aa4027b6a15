#pragma once
#include <optional>
#include <vector>

#include "game/base/TSVReader.h"
#include "game/data/master/MasterGameInfo.h"

namespace Orvane {

// Converts the tables that are not simple lists of records.
struct MasterConverter {
  // Keys of the map services, sorted by platform and use. Stops at a row whose numbers cannot be read.
  static bool ConvAPIKeyInfoToGM(MasterGameInfo& master, const TSVReader::Grid& grid);
  // The notifications to schedule on the device. Nothing when a column is missing or a number cannot be read.
  static std::vector<LocalNotificationInfo> ConvLocatinNotificationToGM(const TSVReader::Grid& grid);
  // The guide's texts during the first download. False when a column is missing.
  static bool ConvInitScenarioToGM(MasterGameInfo& master, const TSVReader::Grid& grid);
};

}  // namespace Orvane
