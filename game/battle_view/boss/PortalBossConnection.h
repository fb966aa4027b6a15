#pragma once
#include <functional>
#include <memory>
#include <string>

#include "game/battle_view/BattleUpdateManager.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

namespace Net::Api {
class OrvApiBase;
}

// What makes a boss fight a shared one. Every three seconds the player's damage goes to the server, and every
// three seconds the fight's state and log come back. The server's word decides how the fight ends.
class PortalBossConnection : public Y_BattleBase {
 public:
  using ConnectionDelegate = std::function<void()>;

  void APIRegularlyCheck();  // starts both loops
  void FiringAttackSend();
  void awaitOutcome();  // the words of victory or of time up have been shown
  bool isResultCreate() const { return _isResultCreate; }

  void Start_FinishPortalBoss_LOSE();  // the party has fallen
  void Start_ChallengeAgain();
  void Start_ExitPortalBoss(ConnectionDelegate callback);
  void Start_CallHelp();
  void SendLogMessage(const std::string& message);

 private:
  using Stat = Net::Api::PortalBattleData::PortalBossStat;

  Step<> attackLoop();
  Step<> statusLoop();
  Step<> lastAttackArrived();
  void judge(const Stat& stat);
  void forceLostKill(const Stat& stat);
  Step<> reportFall();
  Step<> Start_GetPortalBattleRewards();
  Step<> ChallengeAgain();
  Step<> loadPurse();
  Step<> ExitPortalBoss(ConnectionDelegate callback);

  std::shared_ptr<Net::Api::OrvApiBase> attack_;  // the one sent last
  Routine fall_;                                  // until the server knows of it
  bool mayHavePaid_ = false;                      // for a retry that has failed
  bool pollNow_ = false;
  bool _isUserWaitingMode = false;  // behind the indicator, for the server to confirm the end
  int _UserWaitingCount = 0;
  bool _isResultCreate = false;  // the outcome is known
};

}  // namespace Orvane
