#include "game/battle_view/MovedManager.h"

#include "game/base/Random.h"

namespace Orvane {

COMPONENT(MovedManager)

void MovedManager::CatchShake() {
  shake();
  flash_.cancel();
  flash_ = tween(object(), 0, 0.3f, 0.1f, [this](float alpha) { _DamageFlash->color.a = alpha; })
               .ease(Ease::outQuint)
               .pingPong(2);
}

// The range shrinks to 0, so that everything ends in its normal position.
void MovedManager::shake() {
  shake_.cancel();
  shake_ = tween(object(), _Range, 0, setShakeTIme, [this](float range) {
    const Vec2 offset{(Random::real() * 2 - 1) * range, (Random::real() * 2 - 1) * range};
    for (const Ref<Object>& moved : movedObects) moved->setAnchoredPosition(offset);
  });
}

}  // namespace Orvane
