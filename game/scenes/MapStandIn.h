#pragma once
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/ui/UIFade.h"

namespace Orvane {

// The scene "MainGame" as long as there is no map: the first visit counts, and a button leads home.
class MapStandIn : public Component {
 public:
  Ref<Button> homeButton;
  Ref<UIFade> curtain;
  FIELDS(homeButton, curtain)

 protected:
  void started() override;

 private:
  Step<> arrive();
};

}  // namespace Orvane
