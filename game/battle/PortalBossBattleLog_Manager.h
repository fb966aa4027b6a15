#pragma once
#include <deque>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "game/net/api/PortalBattleData.h"

namespace Orvane {

// What everybody has done in a fight against a portal boss. The server's entries come in batches and are
// replayed one by one, the others' blows five times as fast as they fell.
class PortalBossBattleLog_Manager {
 public:
  using Log = Net::Api::PortalBattleData::PortalBattleLog;
  using ActionType = Net::Api::PortalBattleData::PortalBattleActionType;

  // What had happened before the player came is not replayed. Returns its lines, without the blows.
  std::vector<std::string> add_initial_logs(const std::vector<Log>& logs, const std::string& bossName);
  void add_logs(const std::vector<Log>& logs);  // each number counts once
  int last_log_seq() const { return held_.empty() ? 0 : *held_.rbegin(); }

  std::optional<Log> getAction();       // once a frame: the entry whose turn has come
  std::vector<Log> getAllAttackLogs();  // takes the others' blows out of the queue, for the last scene

  // Plain text, as names and words come from other players. Empty for what is not told.
  static std::string makeLogMessage(const Log& log, const std::string& bossName);

 private:
  std::set<int> held_;
  std::deque<Log> queued_logs;
  int now_frame = 0;              // since the last blow was replayed
  std::int64_t previous_sec = 0;  // when that one fell
};

}  // namespace Orvane
