#pragma once
#include "game/battle/PortalBossBattleLog_Manager.h"
#include "game/battle_view/BattleUpdateManager.h"

namespace Orvane {

class ChallengeAgainDialog;
class PortalBossChatObject;
class PortalBossConnection;
class PortalBossHelperAction;
class PortalBossUIUpdater;

// The additional parts of a battle against a portal boss. It replays what the other players do: their attacks
// as icons that hit the boss, their messages as lines of chat.
class PortalBattleManager : public Y_BattleBase {
 public:
  using Log = PortalBossBattleLog_Manager::Log;

  static PortalBattleManager* Create(Object& parent);  // null when its template is missing

  Ref<PortalBossConnection> connection;
  Ref<PortalBossUIUpdater> uiUpdater;
  Ref<PortalBossHelperAction> helperAction;
  Ref<PortalBossChatObject> chat;
  Ref<ChallengeAgainDialog> challengeAgainDialog;
  void fields(Slots& slots) override;

  PortalBossBattleLog_Manager logManager;

  void SetInit();
  void FristLogUpdate();  // loads the log from before the player joined
  void offerRetry();
  void BattleEnd();              // ends the current attempt, won or lost
  void StartHelperFinishBrow();  // the boss is defeated on the server, but not yet on this screen

 protected:
  void frame() override;
};

}  // namespace Orvane
