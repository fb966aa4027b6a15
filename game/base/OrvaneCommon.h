#pragma once
#include <cstdint>

namespace Orvane {

// What holds for the whole product.
struct OrvaneCommon {
  static constexpr const char* AppName = "ゴルレン";
  static constexpr int ResolutionSizeWidth = 540, ResolutionSizeHeight = 960;
  static constexpr int TargetFrameRate = 30;
  static constexpr int MainWaitFrame = 10;
  static constexpr int LimitWaitApiTime = 600;
  static constexpr const char* GameCamera = "SUbCamera";

  static constexpr const char* AssetBundlePath = "AssetBundles/";
  static constexpr const char* ABBGPath = "AssetBundles/BG/";
  static constexpr const char* ABMasterPath = "AssetBundles/Masters/";
  static constexpr const char* ABMonsterPath = "AssetBundles/Monsters/";
  static constexpr const char* ABPortalPath = "AssetBundles/Portals/";
  static constexpr const char* ABUIPath = "AssetBundles/UI/";
  static constexpr const char* ABEffectPath = "AssetBundles/Effects/";

  // Names in the preference store.
  static constexpr const char* OrvanePlayerPrefsKey = "{orvaneGameData}";
  static constexpr const char* UUIDPrefsKey = "UUID";
  static constexpr const char* USERMIGRATIONPrefsKey = "MIGRATION";
  static constexpr const char* USERIDPrefsKey = "USER_ID";
  static constexpr const char* MAPSPAWNPrefsKey = "MAPSPAWNLIST";
  static constexpr const char* OPTIONPrefsKey = "OPTIONINFO";

  static constexpr int UserDeckNum = 3, DeckMemberNum = 5;
  static constexpr const char* InitUserMonster = "111000030";
  static constexpr int InitUserMonsterNum = 50, InitUserBPNum = 10, InitUserStatminaNum = 10,
                       InitWalkPointNum = 100;
  static constexpr int StaminaRecoveryTime = 300, BPRecoveryTime = 60;
  static constexpr int AttributeNum = 6;
  static constexpr const char* NullActorID = "0";

  // The map: lengths in map units, times in minutes.
  static constexpr float scaleMapMin = 1.0f, scaleMapMax = 2.5f, scaleMapValue = 1.58f;
  static constexpr float popfactorLengthMin = 60, popfactorLengthMax = 150;
  static constexpr float popEnemyRadius = 270, popRareEnemyRadius = 150, popNestRadius = 100,
                         popPortalEnemyRadius = 30;
  static constexpr float PortalMonsterPositon = 20;
  static constexpr int MapMonsterMax = 10;
  static constexpr double RareCoolTime = 1440, NestCoolTime = 10;
  static constexpr float BadgeUpdateWaitTime = 10;  // seconds
  static constexpr float UIMoveTime = 0.1666f;      // seconds

  // The player's progress steps, and scenarios named after them.
  static constexpr const char* USERSTEP_Monpo = "MonpoTut";
  static constexpr const char* USERSTEP_FirstMovie = "FstMovie";
  static constexpr const char* USERSTEP_FirstNest = "FstNest";
  static constexpr const char* USERSTEP_FirstRare = "FstRare";
  static constexpr const char* USERSTEP_FirstPortalIcon = "FstPortalIcon";
  static constexpr const char* USERSTEP_FirstPortal = "FstPortal";
  static constexpr const char* USERSTEP_FirstPortalLv2 = "FstPortalLv2";
  static constexpr const char* USERSTEP_FirstMap = "FstMap";
  static constexpr const char* USERSTEP_FirstMyPage = "FstMyPage";
  static constexpr const char* USERSTEP_FstFakePortalAppear = "FstFakePortalAppear";
  static constexpr int USERSTEP_FIRSTNEST_LEVEL = 3;
  static constexpr const char* SCENARIO_MonpoFirst = "monpom";
  static constexpr const char* SCENARIO_FirstPortalLv1Exit = "FstPortalLv1Exit";

  // Animations and bones of the skeletons.
  static constexpr const char* MonsterAnim_Idle = "st_stand";
  static constexpr const char* MonsterAnim_Walk = "st_walk";
  static constexpr const char* MonsterAnim_Attack = "st_attack";
  static constexpr const char* MonsterAnim_SPAttack = "st_attack";
  static constexpr const char* MonsterAnim_Damage = "st_damage";
  static constexpr const char* MonsterAnim_Dead = "st_dead";
  static constexpr const char* MonsterAnim_Start = "st_start";
  static constexpr const char* MonsterAnim_AppearBoss = "st_stand_Emerge";
  static constexpr const char* MonsterBone_Head = "head";
  static constexpr const char* Anim_Default = "animation";
  static constexpr const char* PortalAnim_Idle = "portal_icon_001";
  static constexpr const char* PortalAnim_Boss = "portal_icon_003";
  static constexpr const char* PortalAnim_Cooldown = "portal_icon_002";
  static constexpr const char* Anim_Portal = "portal_001";
  static constexpr const char* Anim_PortalBoss = "portal_003";
  static constexpr const char* Anim_PortalSel = "portal_002";
  static constexpr const char* Anim_PortalBossSel = "portal_004";
  static constexpr const char* Anim_Portal_dis = "portal_005";
  static constexpr const char* Anim_PortalBoss_dis = "portal_007";
  static constexpr const char* Anim_PortalSel_dis = "portal_006";
  static constexpr const char* Anim_PortalBossSel_dis = "portal_008";
  static constexpr const char* Anim_Result_Win = "result_win";
  static constexpr const char* Anim_Resut_Lose = "result_lose";
  static constexpr const char* Anim_Result_Rank_Start = "result_rankup";
  static constexpr const char* Anim_Result_Rank_Loop = "result_rankuploop";
  static constexpr const char* Anim_Result_Level_Up = "result_lvup";
  static constexpr const char* SkeletonShader_Type = "_Type";
  static constexpr const char* SkeletonShader_Color = "_Color";

  static constexpr float PlayerAttackParam = 0.03f;
  static constexpr float HelpingInterbalTime = 4, HelperMaxCount = 5;
  static constexpr float HpUpdateSpeed = 1.5f;
  static constexpr float DefoultAttackIntarbal = 30;
  static constexpr float MinMonsterAttackSpeed = 0.375f;
  static constexpr float AssistDeleteTime = 10;

  // Patterns for formatDate.
  static constexpr const char* DATATIME_DEFAULT_FORMAT_NON_MADE = "yyyy年MM月dd日(ddd) HH:mm";
  static constexpr const char* DATATIME_DEFAULT_FORMAT = "yyyy年MM月dd日(ddd) HH:mm まで";
  static constexpr const char* DATATIME_FORMAT_NONE_HOUR_MIN_SEC = "yyyy年MM月dd日(ddd) まで";

  enum class SpecialPortalID : std::int64_t { VUVAVADA_TRAINING_CENTER = 100000001 };
};

}  // namespace Orvane
