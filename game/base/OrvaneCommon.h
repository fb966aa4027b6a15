#pragma once

namespace Orvane {

// What holds for the whole product.
struct OrvaneCommon {
  static constexpr const char* AppName = "ゴルレン";
  static constexpr int TargetFrameRate = 30;

  // Names in the preference store.
  static constexpr const char* UUIDPrefsKey = "UUID";
  static constexpr const char* USERMIGRATIONPrefsKey = "MIGRATION";
  static constexpr const char* USERIDPrefsKey = "USER_ID";
  static constexpr const char* MAPSPAWNPrefsKey = "MAPSPAWNLIST";
  static constexpr const char* OPTIONPrefsKey = "OPTIONINFO";

  static constexpr double RareCoolTime = 1440, NestCoolTime = 10;  // minutes

  // The player's progress steps.
  static constexpr const char* USERSTEP_FirstMovie = "FstMovie";
  static constexpr int USERSTEP_FIRSTNEST_LEVEL = 3;

  static constexpr float MinMonsterAttackSpeed = 0.375f;
};

}  // namespace Orvane
