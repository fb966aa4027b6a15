#pragma once
#include <vector>

#include "engine/draw/Image.h"
#include "game/base/Engine.h"

namespace Orvane {

// Shakes the battle, and flashes red when the party is hurt.
class MovedManager : public Component {
 public:
  std::vector<Ref<Object>> movedObects;  // they rest on their anchors
  float setShakeTIme = 0.3f, _Range = 12;
  Ref<Image> _DamageFlash;
  FIELDS(movedObects, setShakeTIme, _Range, _DamageFlash)

  void CatchShake();  // with the flash
  void shake();

 private:
  Tween shake_, flash_;
};

}  // namespace Orvane
