/*
 * Animates one coin with a coroutine. createMoney ends the previous flight, resets the coin and
 * starts fly, which awaits the throw, a small bounce, the rest on the floor and the way to the
 * target in turn. Path computes the points of a throw, and follow plays them as a tween. Meanwhile
 * frame() watches for a finger and sets touched_, which ends the rest early. The action of an
 * interrupted flight isn't run, as fly calls it last.
 */
#include "game/audio_fx/EffMoneyGenerator.h"

#include <numbers>

#include "engine/input/Input.h"
#include "engine/ui/Pointers.h"
#include "game/base/Random.h"

namespace Orvane {

COMPONENT(EffMoneyGenerator)

std::vector<Vec2> EffMoneyPhysx::Path(Vec2 sc, float under, Vec2 start, float strength) const {
  const float launch = deg * std::numbers::pi_v<float> / 180;
  // The lower limit lets the bounce get off the floor line on which it starts. It also guarantees
  // follow enough points to interpolate.
  constexpr std::size_t fewest = 5, most = 600;  // number of points; a flat throw would never land
  const float speed = v0 * strength, sine = std::sin(launch), cosine = std::cos(launch);
  // Gravity grows with every point, so the coin rises quickly and falls suddenly.
  const float growth = std::abs(speed) * std::sqrt(std::abs(sine * (sine + cosine * cosine)));
  std::vector<Vec2> path;
  // The first point is `start` itself, as time is 0. With the default values and strength 1,
  // growth is about 98.3, so pull goes from -9.8 to about 88.5 at the second point.
  for (float pull = gravity, time = 0; path.size() < most; pull += growth, time += 1 / 60.f) {
    path.push_back(start + sc * Vec2{cosine * speed, sine * speed - pull * time / 2} * time);
    if (path.size() >= fewest && path.back().y < under) break;
  }
  // Puts the last point exactly on the floor, also when the limit on points ended the loop.
  path.back().y = under;
  return path;
}

void EffMoneyGenerator::createMoney(Object& parent, std::function<void()> action, Vec2 position) {
  // The old routine and tweens must end first, or they would go on moving the coin during the new
  // throw.
  stopRoutines();
  cancelTweens(*_MoneyObject);
  _MoneyObject->setParent(&parent);
  _MoneyObject->setLocalPosition(position);
  _MoneyObject->setActive(true);
  shadow->setActive(false);
  coinImage->object().setAngle(static_cast<float>(Random::between(0, 359)));
  // Touches don't count until fly switches the target on again after the first landing.
  coinImage->raycastTarget = touched_ = false;
  run(fly(std::move(action)));
}

// The coin may lie below any object, so its touches are not offered to this one.
void EffMoneyGenerator::frame() {
  // Once set, touched_ stays set, so a touch during the bounce still ends the rest that follows.
  touched_ |=
      coinImage->raycastTarget && input().held() && hitAt(input().worldPosition()) == &coinImage->object();
}

Step<> EffMoneyGenerator::fly(std::function<void()> action) {
  const Vec2 sc{(Random::real() * 2 - 1) * scalarparam.x, scalarparam.y};
  Tween move = follow(m_MoneyPhysx.Path(sc, under, _MoneyObject->localPosition(), 1), animation_time);
  co_await move;
  coinImage->raycastTarget = true;
  // The bounce starts where the coin landed, with a tenth of the strength and a quarter of the
  // time: 0.2 seconds for the default 0.8.
  move = follow(m_MoneyPhysx.Path(sc, under, _MoneyObject->localPosition(), 0.1f), animation_time / 4);
  co_await move;

  shadow->setActive(true);
  const double fetchedAt = world().time() + static_cast<double>(up_move_time);
  co_await until([this, fetchedAt] { return touched_ || world().time() >= fetchedAt; });
  shadow->setActive(false);
  // The target may hang below another parent, so its world position is converted to the
  // coordinates of the coin's parent. This happens once; a target that moves later isn't followed.
  const Vec2 goal = _MoneyObject->parent()->toWorld().inverse()(m_MoneyTarget->worldPosition());
  move = moveTo(*_MoneyObject, goal.x, goal.y, 0.8f);
  co_await move;
  _MoneyObject->setActive(false);
  if (action) action();
}

Tween EffMoneyGenerator::follow(std::vector<Vec2> path, float seconds) {
  const std::size_t last = path.size() - 1;
  const auto step = [this, last, path = std::move(path)](float at) {
    // Keeps from + 1 inside the path at the very end. With 5 points, `at` reaches 4: `from` stays
    // 3 and the fraction is 1, which gives the last point.
    const std::size_t from = std::min(static_cast<std::size_t>(at), last - 1);
    _MoneyObject->setLocalPosition(path[from] +
                                   (path[from + 1] - path[from]) * (at - static_cast<float>(from)));
  };
  return tween(*_MoneyObject, 0, static_cast<float>(last), seconds, step);
}

}  // namespace Orvane
