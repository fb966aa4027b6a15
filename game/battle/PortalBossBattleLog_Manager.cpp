#include "game/battle/PortalBossBattleLog_Manager.h"

#include "game/data/GameData.h"

namespace Orvane {
namespace {

using Log = PortalBossBattleLog_Manager::Log;
using enum PortalBossBattleLog_Manager::ActionType;

constexpr int framesForASecond = 6;  // of the log's time
constexpr int heavyBlow = 100;
constexpr int droppedMonster = 100;  // in the place of a drop's damage

bool isBlow(const Log& log) { return log.action_type == NormalAttack || log.action_type == PowerAttack; }
bool isOthersBlow(const Log& log) { return isBlow(log) && !log.self_log; }

std::string dropOf(const Log& log) {
  const MasterGameInfo& master = gameData().master;
  if (log.damage == droppedMonster) {
    const MonsterInfo* monster = master.getMonsterInfo(log.message);
    return monster ? monster->name : "モンスター";
  }
  const ItemInfo* item = master.getItemInfo(log.message);
  return item ? item->itemNamePrintable : "アイテム";
}

std::string bodyOf(const Log& log, const std::string& bossName) {
  const std::string number = std::to_string(log.damage);
  switch (log.action_type) {
    case NormalAttack:
    case PowerAttack:
      if (log.damage <= 0) return {};
      return number + "ダメージをあたえた" + (log.action_type == PowerAttack ? "！！" : "") +
             (log.damage >= heavyBlow ? "！" : "");
    case FinishBlow:
      return bossName + "を倒した！！！";
    case CallHelp:
      return log.damage > 0 ? number + "人に救援を頼んだ！" : "救援を呼んだが誰もいなかった！";
    case JoinBattle:
      return "救援に駆けつけました！";
    case LeaveBattle:
      return "離脱しました！";
    case RareDrop:
      return "レアドロップ " + dropOf(log) + " を獲得した！！！";
    case ItemDrop:
      return dropOf(log) + " を獲得した！！！";
    case SendMessage:
    case SysMessage:
      return log.message;
    default:
      return {};
  }
}

}  // namespace

std::string PortalBossBattleLog_Manager::makeLogMessage(const Log& log, const std::string& bossName) {
  const std::string body = bodyOf(log, bossName);
  if (body.empty() || log.action_type == SysMessage) return body;
  if (log.self_log) return log.action_type == FinishBlow ? body : "(あなた) " + body;
  return log.user_name + (log.action_type == SendMessage ? "さん: " : "さんが") + body;
}

std::vector<std::string> PortalBossBattleLog_Manager::add_initial_logs(const std::vector<Log>& logs,
                                                                       const std::string& bossName) {
  std::vector<std::string> lines;
  for (const Log& log : logs) {
    if (!held_.insert(log.log_seq).second || isBlow(log)) continue;
    if (std::string line = makeLogMessage(log, bossName); !line.empty()) lines.push_back(std::move(line));
  }
  return lines;
}

void PortalBossBattleLog_Manager::add_logs(const std::vector<Log>& logs) {
  for (const Log& log : logs) {
    if (!held_.insert(log.log_seq).second) continue;
    queued_logs.push_back(log);
    previous_sec = log.action_time;
  }
}

std::optional<Log> PortalBossBattleLog_Manager::getAction() {
  if (queued_logs.empty()) return std::nullopt;
  if (const Log& next = queued_logs.front(); isOthersBlow(next)) {
    if (next.action_time >= previous_sec + ++now_frame / framesForASecond) return std::nullopt;
    previous_sec = next.action_time;
    now_frame = 0;
  }
  Log released = std::move(queued_logs.front());
  queued_logs.pop_front();
  return released;
}

std::vector<Log> PortalBossBattleLog_Manager::getAllAttackLogs() {
  std::vector<Log> blows;
  std::copy_if(queued_logs.begin(), queued_logs.end(), std::back_inserter(blows), isOthersBlow);
  std::erase_if(queued_logs, isOthersBlow);
  return blows;
}

}  // namespace Orvane
