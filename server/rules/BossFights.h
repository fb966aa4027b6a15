#pragma once

#include <cstdint>
#include <string>

#include "server/rules/Places.h"

// A boss at a portal, which several players fight together. The server holds its hit points and a numbered
// log of what everybody did; each game plays a fight of its own and follows.
struct BossFight {
  enum Type { boss = 0, guardian = 1 };
  enum Action { normalAttack = 1, finishBlow = 9, callHelp = 11, join = 12, leave = 13, message = 30 };
  struct Deed {
    std::int64_t player, time;
  };

  std::int64_t id, portal, type, level;
  std::string enemy;
  std::int64_t finder, maxHp, remainHp, startAt, endAt, finishedAt;
  bool helpCalled;

  // Every level of a portal has six levels of bosses.
  static constexpr std::int64_t levelsAPortal = 6;
  std::int64_t portalLevel() const { return (level - 1) / levelsAPortal + 1; }

  bool isOver(std::int64_t now) const { return finishedAt > 0 || now > endAt; }
  bool isDefeated() const { return remainHp == 0; }
};

// Refuses the call with this code when there is no such fight.
BossFight fightOf(Call& call, std::int64_t id, Code otherwise);

// How often the player has defeated such a boss there, alone or with others.
std::int64_t victoriesAt(Call& call, std::int64_t portal, BossFight::Type type);

// The fight that runs at a portal now, or one with the id 0.
BossFight fightAt(Call& call, std::int64_t portal);

// Brings the boss of a stage of the line-up to the portal. Nobody has joined yet.
BossFight beginFight(Call& call, const Place& place, const Json& stage, std::int64_t finder);

// The bosses that a player meets at a portal one after the other, as the game lists them: some ordinary ones,
// their guardian, and from then on one without end.
Json lineUpOf(Call& call, const Place& place);

Json bossInfoOf(Call& call, const BossFight& fight);
Json bossStatOf(Call& call, const BossFight& fight);
Json bossDetailOf(Call& call, const BossFight& fight);
Json bossLogsOf(Call& call, const BossFight& fight, std::int64_t after);
constexpr std::int64_t mostBossLogs = 500;  // in one reply
// The last entries. Who comes in gets them, since his game would take any later blow for a new one.
Json latestBossLogsOf(Call& call, const BossFight& fight, std::int64_t count = mostBossLogs);

void logBoss(Call& call, const BossFight& fight, BossFight::Deed deed, BossFight::Action action,
             std::int64_t damage = 0, const std::string& message = "");

// What the player's next attempt costs: nothing the first time, then more with each that he has paid for.
std::int64_t retryCostOf(Call& call, const BossFight& fight);
