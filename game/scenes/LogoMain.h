#pragma once
#include "game/base/Engine.h"

// The first scene: shows the logo while a new installation is reported, then leads to the title.
class LogoMain : public Component {
 public:
  static constexpr int longestTracking = 150;  // frames

 protected:
  void started() override;

 private:
  Step<> GotoNextScene();
  Step<> askForTRID();
};
