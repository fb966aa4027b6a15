#pragma once
#include <cstdint>
#include <string>

#include "engine/fields/OrderedMap.h"

// The game's own services on the device: the step counter, and notifications while the game is closed. Times
// are passed on unchanged; `subMessage` is ignored.
struct NativePluginManager {
  static bool IsStepCountingAvailable();

  static void ReserveStaminaRecoveryNotification(int staminaTime, const std::string& message,
                                                 const std::string& subMessage);
  static void CancelStaminaRecoveryNotification();
  static void ReserveRareEncountNotification(std::int64_t time, const std::string& message,
                                             const std::string& subMessage);
  static void CancelRareEncountNotification();
  static void ReserveNormalLocalNotification(const std::string& regid, std::int64_t time,
                                             const std::string& message, const std::string& subMessage);
  static void ReserveStepCountLocalNotification(const std::string& regid, const std::string& count,
                                                const std::string& message, const std::string& subMessage);
  static void SetIsEncountedRare(bool isEncounted);
  static engine::OrderedMap<std::string, std::string> GetNextEncountInfo();
  static void SetNotificationSetting(bool isEnable);
  static bool isAuthority() { return false; }  // no device grants it
};
