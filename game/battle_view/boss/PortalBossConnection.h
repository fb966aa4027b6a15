#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/battle_view/BattleUpdateManager.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

namespace Net::Api {
class OrvApiBase;
}

// The server calls of a boss fight. Every three seconds the player's damage is sent, and every three seconds
// the state and the log of the fight are loaded. The server decides how the fight ends.
class PortalBossConnection : public Y_BattleBase {
 public:
  using ConnectionDelegate = std::function<void()>;

  void APIRegularlyCheck();  // starts both loops
  void FiringAttackSend();
  void awaitOutcome();  // call it after "victory" or "time up" has been shown
  bool isResultCreate() const { return isResultCreate_; }

  void Start_FinishPortalBoss_LOSE();  // call it when the party is defeated
  void Start_ChallengeAgain();
  void Start_ExitPortalBoss(ConnectionDelegate callback);
  void Start_CallHelp();
  void SendLogMessage(const std::string& message);

 private:
  using Stat = Net::Api::PortalBattleData::PortalBossStat;

  Step<> attackLoop();
  Step<> statusLoop();
  bool isAttackUnderWay();
  Step<> attacksArrived();
  void judge(const Stat& stat);
  void forceLostKill(const Stat& stat);
  Step<> reportFall();
  Step<> Start_GetPortalBattleRewards();
  Step<> ChallengeAgain();
  Step<> ExitPortalBoss(ConnectionDelegate callback);

  // Attack calls without an answer yet. The last blow is sent at once, even while an earlier call is repeated.
  std::vector<std::shared_ptr<Net::Api::OrvApiBase>> attacks_;
  Routine fall_;              // reports the party's defeat
  bool costUnknown_ = false;  // a call failed that decides whether the server takes coins for a retry
  bool pollNow_ = false;
  bool isUserWaitingMode_ = false;  // the waiting indicator is shown until the server confirms the end
  int userWaitingCount_ = 0;
  bool isResultCreate_ = false;  // the outcome is known
};

}  // namespace Orvane
