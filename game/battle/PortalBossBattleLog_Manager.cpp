/*
 * Stores the log of a portal boss fight, replays it at a measured pace and turns it into text for
 * display. An entry is kept once in `managedLogs_`; the queue of waiting entries and the list of
 * processed ones hold only its index there. New entries go to the queue or straight to the
 * processed list, and getAction or takeBlows moves them from the first to the second. The text is
 * built from processed entries alone, so a message appears only after its turn in the replay.
 */
#include "game/battle/PortalBossBattleLog_Manager.h"

#include <algorithm>

#include "game/data/GameData.h"

namespace Orvane {
namespace {

using Log = PortalBossBattleLog_Manager::Log;
using enum PortalBossBattleLog_Manager::ActionType;

constexpr int framesForASecond = 6;  // frames that replay one second of the log
constexpr int heavyBlow = 100;
constexpr int droppedMonster = 100;        // a drop with this `damage` is a monster, else an item
constexpr std::size_t mostMissing = 1000;  // limits the work when the server sends a very high number

bool isBlow(const Log& log) { return log.action_type == NormalAttack || log.action_type == PowerAttack; }
bool isOthersBlow(const Log& log) { return isBlow(log) && !log.self_log; }

// For a drop, `message` holds the id of the item or monster, and a general word stands in when the
// master tables lack it.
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
      // A blow without damage gives no text, and makeLogMessage then returns two empty strings. A
      // power attack of 120 ends in three exclamation marks, two for its kind and one for its
      // weight.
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

PortalBossBattleLog_Manager::LogType typeOf(const Log& log) {
  if (isBlow(log)) return PortalBossBattleLog_Manager::Log_Damage;
  return log.action_type == SendMessage ? PortalBossBattleLog_Manager::Log_Chat
                                        : PortalBossBattleLog_Manager::Log_System;
}

std::string withoutTags(std::string text) {
  // The wide sign replaces the opening bracket, so that text from players cannot form a tag when
  // the message is displayed.
  for (std::size_t at = 0; (at = text.find('<', at)) != std::string::npos;) text.replace(at, 1, "＜");
  return text;
}

}  // namespace

std::pair<std::string, std::string> PortalBossBattleLog_Manager::makeLogMessage(const Log& log,
                                                                                const std::string& bossName) {
  std::string plain = bodyOf(log, bossName);
  if (plain.empty()) return {};
  const bool isFinish = log.action_type == FinishBlow;
  // System messages carry neither a name nor a colour, even when they are marked as the player's
  // own.
  if (log.action_type == SysMessage) return {withoutTags(plain), plain};
  if (!log.self_log)
    plain = log.user_name + (log.action_type == SendMessage ? "さん: " : "さんが") + plain;
  else if (!isFinish)
    plain = "(あなた) " + plain;
  // The brackets must be replaced before the colour tags are added, or these would be replaced as
  // well.
  std::string coloured = withoutTags(plain);
  if (isFinish || log.self_log)
    coloured = (isFinish ? "<color=red>" : "<color=orange>") + coloured + "</color>";
  return {coloured, plain};
}

// --- entries

bool PortalBossBattleLog_Manager::add_log(const Log& log, bool on_queue) {
  const std::size_t index = managedLogs_.size();
  // A number already held is refused before anything is stored, so the server may send overlapping
  // logs. Entries without a positive number are not indexed and cannot be refused as duplicates.
  if (log.log_seq > 0 && !indexOfLog_.emplace(log.log_seq, index).second) return false;
  const auto [coloured, plain] = makeLogMessage(log, bossName);
  managedLogs_.push_back({log, typeOf(log), plain, coloured});
  if (on_queue) {
    queuedLogs_.push_back(index);
    // The clock moves to the entry queued last. After times 10, 12 and 15 it stands at 15, so a
    // blow from 10 passes at once and sets it back to 10.
    previousSecond_ = log.action_time;
  } else {
    processedLogs_.push_back(index);
  }
  return true;
}

void PortalBossBattleLog_Manager::add_logs(const std::vector<Log>& logs, bool on_queue) {
  for (const Log& log : logs) add_log(log, on_queue);
}

const PortalBossBattleLog_Manager::BattleLog& PortalBossBattleLog_Manager::add_local_echo(
    ActionType actionType, const std::string& message) {
  // Remembers where the first local echo lies; get_log_message uses this to recognise the server's
  // copies of the player's later chat.
  if (!localEcho_) localEcho_ = managedLogs_.size();
  add_log({.self_log = true, .action_type = actionType, .message = message}, false);
  return managedLogs_.back();
}

// --- replay

const PortalBossBattleLog_Manager::BattleLog* PortalBossBattleLog_Manager::getAction() {
  if (queuedLogs_.empty()) return nullptr;
  const std::size_t index = queuedLogs_.front();
  // Only blows of other players wait; other entries pass at once and leave the clock alone. The
  // division rounds down, so a blow in the same second as the last one comes on the sixth call,
  // and one two seconds later on the eighteenth.
  if (const Log& next = managedLogs_[index].rawlog; isOthersBlow(next)) {
    if (next.action_time >= previousSecond_ + ++nowFrame_ / framesForASecond) return nullptr;
    previousSecond_ = next.action_time;
    nowFrame_ = 0;
  }
  queuedLogs_.pop_front();
  processedLogs_.push_back(index);
  return &managedLogs_[index];
}

std::vector<Log> PortalBossBattleLog_Manager::takeBlows(const std::function<bool(const Log&)>& wanted) {
  std::vector<Log> blows;
  // Blows taken here skip the waiting time but count as processed, like those from getAction. The
  // entries that stay keep their order.
  std::erase_if(queuedLogs_, [&](std::size_t index) {
    const Log& log = managedLogs_[index].rawlog;
    if (!isOthersBlow(log) || !wanted(log)) return false;
    blows.push_back(log);
    processedLogs_.push_back(index);
    return true;
  });
  return blows;
}

std::vector<Log> PortalBossBattleLog_Manager::getAllAttackLogs() {
  return takeBlows([](const Log&) { return true; });
}

std::optional<Log> PortalBossBattleLog_Manager::getUserAttackLog(std::int64_t userID) {
  const std::vector<Log> blows = takeBlows([userID](const Log& log) { return log.user_id == userID; });
  if (blows.empty()) return std::nullopt;
  // The blows are merged into the first one: 40, 25 and 10 become a single blow of 75 with the
  // time and number of the first.
  Log all = blows.front();
  for (std::size_t i = 1; i < blows.size(); ++i) all.damage += blows[i].damage;
  return all;
}

// --- queries

const PortalBossBattleLog_Manager::BattleLog* PortalBossBattleLog_Manager::getLog(int seq) const {
  const auto held = indexOfLog_.find(seq);
  return held == indexOfLog_.end() ? nullptr : &managedLogs_[held->second];
}

std::vector<int> PortalBossBattleLog_Manager::empty_log_sequences() const {
  std::vector<int> missing;
  int next = 1;
  // Relies on ascending numbers. Holding 1, 2 and 5 gives 3 and 4; what may follow the highest
  // number held is not reported.
  for (const auto& [seq, index] : indexOfLog_) {
    for (; next < seq && missing.size() < mostMissing; ++next) missing.push_back(next);
    next = seq + 1;
  }
  return missing;
}

std::size_t PortalBossBattleLog_Manager::positionOf(int seq, std::size_t otherwise) const {
  // A number beyond the last is treated as the last. An entry that is unknown or still queued has
  // no position yet, so the caller's substitute is returned.
  const auto held = indexOfLog_.find(std::min(seq, last_log_seq()));
  if (held == indexOfLog_.end()) return otherwise;
  const auto at = std::ranges::find(processedLogs_, held->second);
  return at == processedLogs_.end() ? otherwise : static_cast<std::size_t>(at - processedLogs_.begin());
}

std::string PortalBossBattleLog_Manager::get_log_message(unsigned filter, int start, int end,
                                                         bool is_color) const {
  // Without this test `size() - 1` would wrap around to a huge number.
  if (processedLogs_.empty()) return {};
  // An `end` of 0 or less means up to the newest entry, and a `start` of 1 or less from the
  // oldest. The limits are positions in the order of processing, and `from` is held at or below
  // `to`.
  const std::size_t last = processedLogs_.size() - 1, to = end > 0 ? positionOf(end, last) : last,
                    from = std::min(start > 1 ? positionOf(start, 0) : 0, to);
  std::string text;
  for (std::size_t at = from; at <= to; ++at) {
    const std::size_t index = processedLogs_[at];
    const BattleLog& log = managedLogs_[index];
    // The player's own chat is shown at once as an echo, so the numbered copy that arrives later
    // is left out. Own chat stored before the first echo has no such double and stays visible.
    const bool isCopy = log.log_type == Log_Chat && log.rawlog.self_log && log.rawlog.log_seq > 0 &&
                        localEcho_ && index >= *localEcho_;
    const std::string& line = is_color ? log.color_message : log.message;
    if (isCopy || line.empty() || log.log_type == Log_Damage || !(filter & log.log_type)) continue;
    text += (text.empty() ? "" : "\n") + line;
  }
  return text;
}

}  // namespace Orvane
