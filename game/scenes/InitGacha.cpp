#include <functional>

#include "game/base/Engine.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/SaveSteps.h"
#include "game/ui/Connecting_Anim.h"
#include "game/ui/UIDialog.h"

namespace Orvane {

// The first-run scene: notes on the server that the player has come this far, then goes on to the home scene.
// Without that note there is no way on, so it asks again as often as it fails.
class InitGacha : public Component {
 public:
  using OnAPIComplete = std::function<void()>;

 protected:
  void started() override { run(Initialize2()); }

 private:
  Step<> Initialize2();
  Step<> SaveTutorialStep(OnAPIComplete callback);
  void RetryDialog(OnAPIComplete setCallback);
  bool saved_ = false;
};

COMPONENT(InitGacha)

Step<> InitGacha::Initialize2() {
  Connecting_Anim::create();
  co_await nextFrame();
  Connecting_Anim::getInstance()->show(true);
  run(SaveTutorialStep([this] { saved_ = true; }));
  co_await until([this] { return saved_; });
  Connecting_Anim::getInstance()->hide();
  AppManager::getInstance().changeScene("MyPage");
}

Step<> InitGacha::SaveTutorialStep(OnAPIComplete callback) {
  UserGameInfo& player = *game().user;
  player.setTutorialStep(2);
  const auto call = Net::Api::send<Net::Api::SaveSteps>(nullptr, player);
  co_await *call;
  if (call->GetResponse().success) {
    callback();
    co_return;
  }
  Connecting_Anim::getInstance()->hide();
  // Another dialog may lead to the title already.
  if (!game().state.isCommonConnectErrorDialog && !AppManager::getInstance().checkFatalError(0, false))
    RetryDialog(callback);
}

void InitGacha::RetryDialog(OnAPIComplete setCallback) {
  const auto again = [this, setCallback] {
    Connecting_Anim::getInstance()->show(true);
    after(object(), 0.2f, [this, setCallback] { run(SaveTutorialStep(setCallback)); });
  };
  Dialog(UIDialog::SMALL)
      .head("通信エラー")
      .text("通信をリトライします。")
      .ok(UIPageFooter::ENTER, again)
      .open();
}

}  // namespace Orvane
