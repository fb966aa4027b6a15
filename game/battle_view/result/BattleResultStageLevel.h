#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

namespace Orvane {

// Tells on the map that a new stage level is open, and gives the map back. The game does not use it at present.
class BattleResultStageLevel : public Component {
 public:
  static void Create(int stage);

  Ref<Image> img;  // the dim behind
  FIELDS(img)

 private:
  Step<> tell(int stage);
};

}  // namespace Orvane
