/*
 * Resets the player's data and provides coroutines that a scene awaits one after another. They
 * wait by polling a condition with until() or by awaiting a server call, so frames go on
 * meanwhile.
 */
#include "game/core/SceneSteps.h"

#include "game/battle/BattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/net/MasterUpdateManager.h"
#include "game/net/api/SaveSteps.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/NaviWindow.h"

namespace Orvane {

// The battle manager is replaced by a new one, and both start-up flags are cleared so that nothing
// of the old account's session counts for the next.
void dropPlayer() {
  game().user = nullptr;
  game().initGame();
  game().battle = std::make_shared<BattleManager>();
  game().newMonsterList.clear();
  game().state.isLoginBonus = game().state.isInformation = false;
  GameController::getInstance()->isUpdateSaveFlg = false;
}

Step<> checkMaster() {
  using Events = CommonEventInfo;
  const Events& events = game().commonEventInfo;
  if (!events.checkFlag(Events::fNewMasterUpdateImmidiate | Events::fNewMasterUpdate)) co_return;
  MasterUpdateManager& update = MasterUpdateManager::getInstance();
  co_await until([&update] { return update.init(); });
  // A refused or needless update ends the step quietly, and the scene goes on with the tables it
  // has.
  if (!update.StartRequestAsync()) co_return;
  co_await until([&update] { return !update.isReading(); });
  if (!update.needUpdate() || !update.StartUpdateMasterAsync()) co_return;
  co_await until([&update] { return !update.isUpdating(); });
}

Step<> tellScenario(std::string id) {
  if (!game().master.isTextAsset(id)) co_return;
  NaviWindow* window = NaviWindow::Create();
  if (!window) co_return;
  window->setAfterCompleteDestory();
  window->setTextAsset(id);
  // The lambda holds a Ref and not the raw pointer, because the window destroys itself when done;
  // the Ref then tests as empty, which ends the wait.
  const Ref<NaviWindow> guide = window;
  co_await until([guide] { return !guide; });
}

Step<> saveSteps() {
  // Lives until the coroutine ends, and so spans the whole call.
  const Connecting busy;
  const auto call = Net::Api::send<Net::Api::SaveSteps>(nullptr, *game().user);
  co_await *call;
}

Step<> saveStepsOrTell() {
  const auto call = Net::Api::send<Net::Api::SaveSteps>(nullptr, *game().user);
  co_await replyTo(call);
  if (call->GetResponse().success) co_return;
  AppManager::getInstance().checkError({}, {}, &call->GetResponse());
  // The dialog's flag is the only sign that the player has closed it.
  co_await until([] { return !game().state.isCommonConnectErrorDialog; });
}

}  // namespace Orvane
