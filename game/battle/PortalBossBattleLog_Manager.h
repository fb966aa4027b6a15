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

// What everybody has done in a fight against a portal boss. The server's entries come in batches and are
// replayed one by one, the others' blows five times as fast as they fell.
class PortalBossBattleLog_Manager {
 public:
  using Log = Net::Api::PortalBattleData::PortalBattleLog;
  using ActionType = Net::Api::PortalBattleData::PortalBattleActionType;
  enum LogType : unsigned { Log_None = 0, Log_System = 1, Log_Damage = 2, Log_Chat = 4, Log_All = 7 };
  struct BattleLog {
    Log rawlog;
    LogType log_type = Log_None;
    std::string message;        // plain, as names and words come from other players
    std::string color_message;  // with tags for its colour, and none from other players
  };

  std::string bossName;  // for the lines that speak of it

  // Each number counts once: false when it is held already. What is not queued counts as replayed.
  bool add_log(const Log& log, bool on_queue);
  void add_logs(const std::vector<Log>& logs, bool on_queue = true);
  void add_initial_logs(const std::vector<Log>& logs) { add_logs(logs, false); }
  // What the player himself has just said or done. The server's copy of it is not told again.
  const BattleLog& add_local_echo(ActionType actionType, const std::string& message);
  int last_log_seq() const { return log_seq_num_pair.empty() ? 0 : log_seq_num_pair.rbegin()->first; }

  const BattleLog* getAction();         // once a frame: the entry whose turn has come, or null
  std::vector<Log> getAllAttackLogs();  // takes the others' blows out of the queue, for the last scene
  // The lines that have been told, oldest first, without the blows. 0: from the first, to the last number.
  std::string get_log_message(unsigned filter, int start, int end, bool is_color) const;

  // The game asks for none of these at present.
  std::optional<Log> getUserAttackLog(std::int64_t userID);  // as above, one player's in a single blow
  const BattleLog* getLog(int seq) const;
  std::vector<int> empty_log_sequences() const;  // the numbers that are missing; at most a thousand

  // The coloured and the plain text; both empty for what is not told.
  static std::pair<std::string, std::string> makeLogMessage(const Log& log, const std::string& bossName);

 private:
  std::vector<Log> takeBlows(const std::function<bool(const Log&)>& wanted);
  std::size_t positionOf(int seq, std::size_t otherwise) const;  // among the replayed ones

  std::deque<BattleLog> managed_logs;
  std::map<int, std::size_t> log_seq_num_pair;  // place in managed_logs by number
  std::deque<std::size_t> queued_logs;
  std::vector<std::size_t> processed_logs;        // in the order of their replay
  std::optional<std::size_t> use_local_echo_num;  // the first line that the player said in this fight
  int now_frame = 0;                              // since the last blow was replayed
  std::int64_t previous_sec = 0;                  // when that one fell
};

}  // namespace Orvane
