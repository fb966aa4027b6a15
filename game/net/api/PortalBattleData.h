#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/PortalData2.h"

namespace Orvane::Net::Api {

// A portal boss that several players fight at once, as the server keeps it. Times are Unix seconds.
struct PortalBattleData {
  enum class BossType : int { PortalBoss, Guardian };

  // The part of a boss that does not change during the fight.
  struct PortalBossInfo {
    PortalData2::PortalInfo2 portal_info;
    std::vector<PortalData2::PortalBGImageInfo> bg_image_info;
    std::int64_t portal_boss_id = 0;
    BossType boss_type = BossType::PortalBoss;
    int boss_level = 0;
    std::int64_t find_user_id = 0;
    std::string find_user_name;
    std::string enemy_id;  // key in the master table of enemies
    int max_hp = 0;
    std::int64_t start_at = 0, end_at = 0, finished_at = 0;
    FIELDS(portal_info, bg_image_info, portal_boss_id, boss_type, boss_level, find_user_id, find_user_name,
           enemy_id, max_hp, start_at, end_at, finished_at)
  };

  // The current state of the fight.
  struct PortalBossStat {
    std::int64_t portal_boss_id = 0;
    int before_hp = 0, remain_hp = 0;
    bool finished = false, defeated = false, help_called = false, reward_received = false,
         is_find_by_oneself = false, is_helped = false, is_attacked = false, is_called = false,
         is_friend_help = false;
    int challenged_count = 0, combos = 0;
    float combo_bonus = 0;
    int special_flag = 0;
    std::vector<UserData::UserProfilData> battlers, helpers;
    UserData::UserProfilData finisher;
    int retry_cost = 0;
    std::int64_t info_created_at = 0;
    FIELDS(portal_boss_id, before_hp, remain_hp, finished, defeated, help_called, reward_received,
           is_find_by_oneself, is_helped, is_attacked, is_called, is_friend_help, challenged_count, combos,
           combo_bonus, special_flag, battlers, helpers, finisher, retry_cost, info_created_at)
  };

  struct PortalBossDetail {
    PortalBossInfo boss_info;
    PortalBossStat boss_stat;
    FIELDS(boss_info, boss_stat)
  };

  // One stage of the bosses that a player meets at a portal.
  struct PortalBossSummary {
    int stage_num = 0;
    std::string enemy_id;
    BossType boss_type = BossType::PortalBoss;
    bool endless_flag = false, finished = false;
    FIELDS(stage_num, enemy_id, boss_type, endless_flag, finished)
  };

  enum class PortalBattleActionType : int {
    System = 0,
    NormalAttack = 1,
    PowerAttack = 3,
    Damage = 8,
    FinishBlow = 9,
    CallHelp = 11,
    JoinBattle = 12,
    LeaveBattle = 13,
    AttackStart = 20,
    AttackEnd = 21,
    SendMessage = 30,
    RareDrop = 45,
    ItemDrop = 46,
    SysMessage = 90
  };

  // One action in the fight.
  struct PortalBattleLog {
    int log_seq = 0;
    std::int64_t action_time = 0;
    std::int64_t user_id = 0;
    std::string user_name;
    bool self_log = false;  // the action was this player's
    PortalBattleActionType action_type = PortalBattleActionType::System;
    int before_hp = 0, damage = 0, after_hp = 0;
    bool finishing_blow = false;
    int called_helpers = 0;
    std::string message;
    FIELDS(log_seq, action_time, user_id, user_name, self_log, action_type, before_hp, damage, after_hp,
           finishing_blow, called_helpers, message)
  };
};

}  // namespace Orvane::Net::Api
