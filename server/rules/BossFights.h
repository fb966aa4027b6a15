#pragma once

#include <cstdint>
#include <string>

#include "server/rules/Places.h"

// A boss at a portal that several players fight together. The server holds the boss's hit points and a
// numbered log of all actions. Each game plays its own fight and follows the log.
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

  // Each portal level has six boss levels.
  static constexpr std::int64_t levelsAPortal = 6;
  std::int64_t portalLevel() const { return (level - 1) / levelsAPortal + 1; }

  bool isOver(std::int64_t now) const { return finishedAt > 0 || now > endAt; }
  bool isDefeated() const { return remainHp == 0; }
};

// Finds a fight; refuses the call with the given code when it does not exist.
BossFight fightOf(Call& call, std::int64_t id, Code otherwise);

// How often the player has defeated a boss of this type at the portal, alone or with others.
std::int64_t victoriesAt(Call& call, std::int64_t portal, BossFight::Type type);

// The fight that is running at a portal; its id is 0 when there is none.
BossFight fightAt(Call& call, std::int64_t portal);

// Starts a fight with the boss of one stage of the line-up. No player has joined yet.
BossFight beginFight(Call& call, const Place& place, const Json& stage, std::int64_t finder);

// The bosses that a player meets at a portal one after the other, as the game lists them: some ordinary
// bosses, their guardian, and after that one stage that repeats for ever.
Json lineUpOf(Call& call, const Place& place);

Json bossInfoOf(Call& call, const BossFight& fight);
Json bossStatOf(Call& call, const BossFight& fight);
Json bossDetailOf(Call& call, const BossFight& fight);
Json bossLogsOf(Call& call, const BossFight& fight, std::int64_t after);
constexpr std::int64_t mostBossLogs = 500;  // in one reply
// The last log entries. A player who joins gets them, because his game would treat later ones as new attacks.
Json latestBossLogsOf(Call& call, const BossFight& fight, std::int64_t count = mostBossLogs);

void logBoss(Call& call, const BossFight& fight, BossFight::Deed deed, BossFight::Action action,
             std::int64_t damage = 0, const std::string& message = "");

// Whether the player has struck this boss or lost an attempt. Until then he may come in as often as he likes,
// because his game may not have heard that it was let in.
bool hasFought(Call& call, const BossFight& fight);

// The price in coins of the player's next retry. Each one costs more than the one before.
std::int64_t retryCostOf(Call& call, const BossFight& fight);
// The price of coming in: nothing at first, later that of a retry.
std::int64_t entryCostOf(Call& call, const BossFight& fight);
