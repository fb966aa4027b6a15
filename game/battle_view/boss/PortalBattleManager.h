#pragma once
#include "game/battle/PortalBossBattleLog_Manager.h"
#include "game/battle_view/BattleUpdateManager.h"

namespace Orvane {

class ChallengeAgainDialog;
class PortalBossChatObject;
class PortalBossConnection;
class PortalBossHelperAction;
class PortalBossUIUpdater;

// What a battle against a portal boss has beyond any other: it replays what the other players do, as icons
// that strike and as lines of chat.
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
  void FristLogUpdate();  // what had happened before the player came
  void offerRetry();
  void BattleEnd();              // of an attempt, however it has ended
  void StartHelperFinishBrow();  // the boss has fallen on the server while it still stands here

 protected:
  void frame() override;
};

}  // namespace Orvane
