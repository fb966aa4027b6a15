#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/fields/Fields.h"

namespace Orvane {

struct MasterGameStringInfo {
  std::string id, text;
  FIELDS(id, text)
};

// One line that the guide speaks.
struct MasterScenarioInfo {
  std::string scenarioID;
  int num = 0;   // page
  int line = 0;  // line on the page
  std::string headText, mainText;
  bool is2ndText = false;  // mainText2 is shown in place of mainText
  std::string mainText2;
  std::string assetBundleName, assetName, pathName;
  int charObjectID = 0;
  int animType = 0;
  float charScale = 0;
  std::string animName;
  bool isAppear = false;
  FIELDS(scenarioID, num, line, headText, mainText, is2ndText, mainText2, assetBundleName, assetName,
         pathName, charObjectID, animType, charScale, animName, isAppear)
};

// The text of a scenario's page: its first `most` lines, with line breaks between them.
std::string textOfPage(const std::vector<MasterScenarioInfo>& lines, std::size_t most);

// A notification that the device shows after a time (1) or at a step count (2).
struct LocalNotificationInfo {
  std::string regId;
  int notifyType = -1;
  std::int64_t interval = 0;
  std::string stepCount;
  std::string message, subMessage;
  FIELDS(regId, notifyType, interval, stepCount, message, subMessage)
};

// Keys of the map and street-view services, as the server hands them out. Never stored or logged.
struct MasterAPIKeyInfo {
  struct KeyInfo {
    std::string APIKey;
    FIELDS(APIKey)
  };
  std::vector<KeyInfo> iOSMapKeys, AndroidMapKeys, iOSViewKeys, AndroidViewKeys;
  FIELDS(iOSMapKeys, AndroidMapKeys, iOSViewKeys, AndroidViewKeys)
};

}  // namespace Orvane
