#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

namespace Orvane {

// Shows on the map that a new stage level is open, then lets the player go on. The game does
// not use it at present.
class BattleResultStageLevel : public Component {
 public:
  static void Create(int stage);

  Ref<Image> img;  // darkens the background
  FIELDS(img)

 private:
  Step<> tell(int stage);
};

}  // namespace Orvane
