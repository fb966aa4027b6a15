#pragma once
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/base/Engine.h"
#include "game/device/Plugin.h"

// The player's steps, as the device counts them, and the notifications that depend on the game's state.
// Exists from the first download on.
class PedometerManager : public Component {
 public:
  static bool createPedometerManager();  // false when it exists already
  static PedometerManager* getInstance();

  void Init();  // schedules the notifications of the game's own table
  static bool IsStepCountingAvailable();

  // Requests the steps of the week that ends at `unixTime` (Unix seconds). IsCompleteWalkCounts turns true on
  // a later frame in any case.
  void getStepCountsData(const std::string& unixTime);
  bool IsCompleteWalkCounts = false;
  bool IsStepCountError = false;
  std::string StepCountErrorMessage;
  OrderedMap<std::string, std::vector<int>> m_oneWeekWalkCounts;  // by day, as the device names it

  // Sends the week's steps to the server without collecting rewards.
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
  bool finishedStart_ = false;
};
