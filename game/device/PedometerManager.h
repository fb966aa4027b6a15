#pragma once
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/base/Engine.h"
#include "game/device/Plugin.h"

// The player's steps, as the device counts them, and the notifications that follow from the state of the
// game. Lives from the first download on.
class PedometerManager : public Component {
 public:
  static bool createPedometerManager();  // false when it is there already
  static PedometerManager* getInstance();

  void Init();  // reserves the notifications of the game's own table
  static bool IsStepCountingAvailable();

  // Asks for the week up to that moment (Unix seconds). The answer comes on a later frame, and always.
  void getStepCountsData(const std::string& unixTime);
  bool IsCompleteWalkCounts = false;
  bool IsStepCountError = false;
  std::string StepCountErrorMessage;
  OrderedMap<std::string, std::vector<int>> m_oneWeekWalkCounts;  // by the device's name for the day

  // Tells the server of the week without asking for its rewards. The game does not use it at present.
  Step<> SendRuzarovodeWalkCounts();

  void getTotalStepCountJsonData(std::string stepCountsJson);
  void getStepCountErrorMessage(std::string errorMessage);
  void operations(Operations& list) override;

 protected:
  void created() override;
  void paused(bool paused) override;

 private:
  Step<> registerLocalNotificationInfo();
  static void reserveRareEncount();

  std::unique_ptr<Orvane::Plugin> plugin_;
  bool finishedStart = false;
};
