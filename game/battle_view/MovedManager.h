#pragma once
#include <vector>

#include "engine/draw/Image.h"
#include "game/base/Engine.h"

namespace Orvane {

// Shakes the battle, and flashes red when the party is hurt.
class MovedManager : public Component {
 public:
  std::vector<Ref<Object>> movedObects;  // their normal anchored position is (0, 0)
  float setShakeTIme = 0.3f, _Range = 12;
  Ref<Image> _DamageFlash;
  FIELDS(movedObects, setShakeTIme, _Range, _DamageFlash)

  void CatchShake();  // shake and red flash
  void shake();

 private:
  Tween shake_, flash_;
};

}  // namespace Orvane
