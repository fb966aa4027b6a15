#pragma once
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "game/net/api/PortalBattleData.h"

namespace Orvane {

// The log of a fight against a portal boss: what all its players have done. The server's entries come in
// batches and are replayed one by one, other players' attacks five times as fast as they happened.
class PortalBossBattleLog_Manager {
 public:
  using Log = Net::Api::PortalBattleData::PortalBattleLog;
  using ActionType = Net::Api::PortalBattleData::PortalBattleActionType;
  enum LogType : unsigned { Log_None = 0, Log_System = 1, Log_Damage = 2, Log_Chat = 4, Log_All = 7 };
  struct BattleLog {
    Log rawlog;
    LogType log_type = Log_None;
    std::string message;        // without colour tags
    std::string color_message;  // with colour tags; tags in players' texts have no effect
  };

  std::string bossName;  // used in the log's texts

  // Adds an entry. False when an entry with its number is there already. Entries that are not
  // queued count as replayed.
  bool add_log(const Log& log, bool on_queue);
  void add_logs(const std::vector<Log>& logs, bool on_queue = true);
  void add_initial_logs(const std::vector<Log>& logs) { add_logs(logs, false); }
  // Adds what the player has just said or done. When the server sends the same chat line later,
  // it is not shown again.
  const BattleLog& add_local_echo(ActionType actionType, const std::string& message);
  int last_log_seq() const { return indexOfLog_.empty() ? 0 : indexOfLog_.rbegin()->first; }

  const BattleLog* getAction();         // once a frame: the entry whose turn has come, or null
  std::vector<Log> getAllAttackLogs();  // takes other players' attacks out of the queue, for the last scene
  // The texts of the replayed entries, oldest first, without attacks. `start` and `end` are entry numbers; 0
  // means from the first and to the last entry.
  std::string get_log_message(unsigned filter, int start, int end, bool is_color) const;

  std::optional<Log> getUserAttackLog(std::int64_t userID);  // takes one player's attacks, added up to one
  const BattleLog* getLog(int seq) const;
  std::vector<int> empty_log_sequences() const;  // the numbers that are missing; at most a thousand

  // The coloured and the plain text. Both are empty for an entry that is not shown.
  static std::pair<std::string, std::string> makeLogMessage(const Log& log, const std::string& bossName);

 private:
  std::vector<Log> takeBlows(const std::function<bool(const Log&)>& wanted);
  std::size_t positionOf(int seq, std::size_t otherwise) const;  // in processedLogs_

  std::deque<BattleLog> managedLogs_;
  std::map<int, std::size_t> indexOfLog_;  // index in managedLogs_, by entry number
  std::deque<std::size_t> queuedLogs_;
  std::vector<std::size_t> processedLogs_;  // the replayed entries, in order
  std::optional<std::size_t> localEcho_;    // the player's first own line in this fight
  int nowFrame_ = 0;                        // frames since the last attack was replayed
  std::int64_t previousSecond_ = 0;         // log time of the entry queued or replayed last
};

}  // namespace Orvane
