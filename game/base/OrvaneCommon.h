/*
 * Holds fixed values shared across the game: screen, preference keys, team sizes, map distances,
 * progress steps, motion names and date patterns. Everything is a compile-time constant or an
 * enum, so there is no state and nothing to set up before use.
 */
#pragma once
#include <cstdint>

namespace Orvane {

// What holds for the whole product.
struct OrvaneCommon {
  static constexpr const char* AppName = "ゴルレン";
  static constexpr float ResolutionSizeWidth = 540, ResolutionSizeHeight = 960;
  // One frame lasts about 33 milliseconds at this rate.
  static constexpr int TargetFrameRate = 30;

  // Both paths end in a slash, so a name can be appended directly.
  static constexpr const char *ABMonsterPath = "AssetBundles/Monsters/",
                              *ABPortalPath = "AssetBundles/Portals/";

  // Names in the preference store.
  static constexpr const char* UUIDPrefsKey = "UUID";
  // Changing the text of a key leaves the value that an installed game stored under the old one
  // unread.
  static constexpr const char* USERMIGRATIONPrefsKey = "MIGRATION";
  static constexpr const char* USERIDPrefsKey = "USER_ID";
  static constexpr const char* MAPSPAWNPrefsKey = "MAPSPAWNLIST";
  static constexpr const char* OPTIONPrefsKey = "OPTIONINFO";

  static constexpr int UserDeckNum = 3;          // teams
  // ActiveSkillManager writes this 5 out as a number, both as the bound for places and as the mark
  // of an effect on the whole team, so the two must change together.
  static constexpr int DeckMemberNum = 5;        // in a team
  static constexpr int InitUserMonsterNum = 50;  // the room in a newcomer's box

  // The map. Lengths are metres.
  static constexpr float scaleMapMin = 1, scaleMapMax = 2.5f, scaleMapValue = 1.58f;
  static constexpr float popEnemyRadius = 270, popRareEnemyRadius = 150, popNestRadius = 100,
                         popPortalEnemyRadius = 30;
  // 1440 minutes are one full day.
  static constexpr double RareCoolTime = 1440, NestCoolTime = 10;  // minutes
  enum SpecialPortalID : std::int64_t { VUVAVADA_TRAINING_CENTER = 100000001 };

  static constexpr double BadgeUpdateWaitTime = 10;  // seconds
  // About five frames at the target rate of 30.
  static constexpr float UIMoveTime = 0.1666f;       // in which most things slide and fade

  // The player's progress steps, and scenarios that are not named like their step.
  static constexpr const char* USERSTEP_FirstMovie = "FstMovie";
  static constexpr const char* USERSTEP_FirstMyPage = "FstMyPage";
  static constexpr const char* USERSTEP_FirstMap = "FstMap";
  static constexpr const char* USERSTEP_FirstNest = "FstNest";
  static constexpr const char* USERSTEP_FirstRare = "FstRare";
  static constexpr const char* USERSTEP_FirstPortalIcon = "FstPortalIcon";
  static constexpr const char* USERSTEP_FirstPortal = "FstPortal";
  static constexpr const char* USERSTEP_FirstPortalLv2 = "FstPortalLv2";
  static constexpr const char* USERSTEP_FstFakePortalAppear = "FstFakePortalAppear";
  static constexpr int USERSTEP_FIRSTNEST_LEVEL = 3;
  static constexpr const char* SCENARIO_FirstPortalLv1Exit = "FstPortalLv1Exit";

  // Motions.
  static constexpr const char* MonsterAnim_Idle = "st_stand";
  // The strings name motions in the animation data, so they must change together with it.
  static constexpr const char* MonsterAnim_Walk = "st_walk";
  static constexpr const char* MonsterAnim_Attack = "st_attack";
  static constexpr const char* MonsterAnim_Damage = "st_damage";
  static constexpr const char* MonsterAnim_Start = "st_start";
  static constexpr const char* MonsterAnim_AppearBoss = "st_stand_Emerge";
  static constexpr const char* Anim_Default = "animation";
  static constexpr const char* PortalAnim_Idle = "portal_icon_001";
  static constexpr const char* PortalAnim_Cooldown = "portal_icon_002";
  static constexpr const char* PortalAnim_Boss = "portal_icon_003";
  static constexpr const char* Anim_Portal = "portal_001";
  static constexpr const char* Anim_Result_Rank_Start = "result_rankup";
  static constexpr const char* Anim_Result_Rank_Loop = "result_rankuploop";

  // Serves as the shortest interval between attacks, not as a speed: where buffs would bring a
  // member down to 0.3, attackInterval returns 0.375.
  static constexpr float MinMonsterAttackSpeed = 0.375f;

  // Patterns for formatDate, which copies the Japanese text as it stands. This one gives
  // "2016年07月01日(金) 09:00".
  static constexpr const char* DATATIME_DEFAULT_FORMAT_NON_MADE = "yyyy年MM月dd日(ddd) HH:mm";
  static constexpr const char* DATATIME_DEFAULT_FORMAT = "yyyy年MM月dd日(ddd) HH:mm まで";
  // For deadlines where only the day is to be shown.
  static constexpr const char* DATATIME_FORMAT_NONE_HOUR_MIN_SEC = "yyyy年MM月dd日(ddd) まで";
};

}  // namespace Orvane
