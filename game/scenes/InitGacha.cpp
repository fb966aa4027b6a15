#include "game/base/Engine.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/SaveSteps.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"

namespace Orvane {

// The first-run scene: saves on the server that the player has got this far, then goes on to the home scene.
// The game can't go on without this save, so a failed one is retried until it works.
class InitGacha : public Component {
 protected:
  void started() override { run(Initialize2()); }

 private:
  Step<> Initialize2();
  Step<> SaveTutorialStep(double pause);
  void RetryDialog();
};

COMPONENT(InitGacha)

Step<> InitGacha::Initialize2() {
  Connecting_Anim::create();
  co_await nextFrame();
  co_await SaveTutorialStep(0);
}

Step<> InitGacha::SaveTutorialStep(double pause) {
  const Connecting busy;
  if (pause > 0) co_await seconds(pause);
  UserGameInfo& player = *game().user;
  player.setTutorialStep(2);
  const auto call = Net::Api::send<Net::Api::SaveSteps>(nullptr, player);
  co_await *call;
  AppManager& app = AppManager::getInstance();
  if (call->GetResponse().success) co_return app.changeScene("MyPage");
  // Another dialog may lead to the title already.
  if (!game().state.isCommonConnectErrorDialog && !app.checkFatalError(0, false)) RetryDialog();
}

void InitGacha::RetryDialog() {
  Dialog(UIDialog::SMALL)
      .head("通信エラー")
      .text("通信をリトライします。")
      .ok(UIPageFooter::ENTER, [this] { run(SaveTutorialStep(0.2)); })
      .open();
}

}  // namespace Orvane
