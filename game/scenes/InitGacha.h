#pragma once
#include <functional>

#include "game/base/Engine.h"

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

}  // namespace Orvane
