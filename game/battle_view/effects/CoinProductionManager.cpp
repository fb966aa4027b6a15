/*
 * Runs a pool of coins through the phases SIMULATION, UNDER_FLOOR and COLLECT, and back to NONE.
 * created gathers the pool, createCoin starts a coin, and frame moves each one on according to its
 * phase. fall, takeOff and fly make the changes of phase, and finish frees the coin and runs its
 * callback.
 */
#include "game/battle_view/effects/CoinProductionManager.h"

#include "engine/input/Input.h"
#include "game/base/Random.h"
#include "game/battle_view/effects/MathfUtils.h"

namespace Orvane {

namespace {

class PooledCoin : public Component {
 public:
  Ref<Object> coin, shadow;
  FIELDS(coin, shadow)
};

float between(float low, float high) { return low + (high - low) * Random::real(); }
float side() { return Random::between(0, 1) ? 1.f : -1.f; }

}  // namespace

COMPONENT(PooledCoin)
COMPONENT(CoinProductionManager)

void CoinProductionManager::created() {
  for (const PooledCoin* pooled : object().allInChildren<PooledCoin>(true)) {
    coins_.push_back({pooled->coin, pooled->shadow});
    pooled->object().setActive(false);
  }
}

void CoinProductionManager::createCoin(Vec2 pos, onProductionEndEvent callback) {
  auto coin = std::ranges::find(coins_, CoinProductinPhase::NONE, &CoinProductionParam::m_phase);
  if (coin == coins_.end()) {
    // With the pool used up, the coin that came to rest longest ago gives way, and finish runs its
    // callback early. Falling coins still have time 0, so they are chosen last.
    coin = std::ranges::max_element(coins_, {}, &CoinProductionParam::m_time);
    finish(*coin);
  }
  coin->m_endCallback = std::move(callback);
  coin->m_phase = CoinProductinPhase::SIMULATION;
  coin->m_time = 0;
  coin->m_v = {side() * between(m_minPower.x, m_maxPower.x),
               between(m_minPower.y, m_maxPower.y) + m_gravity / 2};
  coin->m_coin->setAngle(between(0, 359));
  // created switched off the pooled object, so the coin must be its direct child to be shown again
  // here.
  coin->m_coin->parent()->setActive(true);
  place(*coin, pos);
}

void CoinProductionManager::frame() {
  for (CoinProductionParam& coin : coins_) {
    if (coin.m_phase == CoinProductinPhase::SIMULATION) {
      fall(coin);
    } else if (coin.m_phase == CoinProductinPhase::UNDER_FLOOR) {
      coin.m_time += world().frameSeconds();
      // A touch fills up the waiting time, so the next line sends the coin off in the same frame.
      if (input().held() && coin.m_coin->containsWorldPoint(input().worldPosition()))
        coin.m_time = m_alivetime;
      if (coin.m_time >= m_alivetime) takeOff(coin);
    } else if (coin.m_phase == CoinProductinPhase::COLLECT) {
      fly(coin);
    }
  }
}

void CoinProductionManager::fall(CoinProductionParam& coin) {
  coin.m_v.y += m_gravity;
  Vec2 next = coin.m_coin->localPosition() + coin.m_v;
  // The speed is compared with the limit just at a contact with the floor, so a coin that is slow
  // at the top of its arc does not stop in the air.
  if (next.y < m_underBaseY) {
    coin.m_v = coin.m_v * m_attenuation_coefficient * Vec2{1, -m_frinction};
    next.y = m_underBaseY;
    if (coin.m_v.length() < m_borderMagnitude) coin.m_phase = CoinProductinPhase::UNDER_FLOOR;
  }
  place(coin, next);
}

// Starts a coin's flight to the counter, on a random curve.
void CoinProductionManager::takeOff(CoinProductionParam& coin) {
  const Vec2 from = coin.m_coin->localPosition(), way = m_targetPos - from;
  // A sideways offset at right angles to the way. Dividing by the length makes it independent of
  // the distance: for a way of (30, 40) and a coefficient of 100 it is (-80, 60) or (80, -60). The
  // lower limit of 1 avoids a division by zero when the coin already lies at the target.
  const Vec2 aside = Vec2{-way.y, way.x} * (m_bezierCurve_coefficient * side() / std::max(way.length(), 1.f));
  const auto control = [&](float share) {
    const float along = share + side() * 0.025f * between(0, m_bezierRandomWidth);
    return from + way * along + aside * (1 + between(0, m_bezierRandomWidth));
  };
  coin.m_bezierPoint = {from, control(0.45f), control(0.55f), m_targetPos};
  // Not zero, because fly adds a share of the progress itself, which would give nothing at the
  // start.
  coin.m_bezierProgressParam = 0.01f;
  coin.m_phase = CoinProductinPhase::COLLECT;
}

void CoinProductionManager::fly(CoinProductionParam& coin) {
  float& progress = coin.m_bezierProgressParam;
  if (progress >= 1) return finish(coin);
  coin.m_time += world().frameSeconds();
  place(coin, MathfUtils::BezierCurve(coin.m_bezierPoint, progress));
  // The steps grow: with a flow of 0.1 and a fixed part of 0.01, progress goes from 0.01 to 0.021
  // and 0.0331. The cap of 1 lets the next frame finish the coin.
  progress = std::min(progress + progress * m_bezierFlowParam + m_bezierFixParam, 1.f);
}

void CoinProductionManager::finish(CoinProductionParam& coin) {
  coin.m_phase = CoinProductinPhase::NONE;
  coin.m_coin->parent()->setActive(false);
  // The callback is taken out before it runs, so it cannot run twice, and the coin is already free
  // by then.
  if (const auto arrived = std::exchange(coin.m_endCallback, {})) arrived();
}

// The shadow keeps to the floor, half a coin's height below the resting centre, and shows while
// the coin is less than 100 from its resting height.
void CoinProductionManager::place(const CoinProductionParam& coin, Vec2 position) const {
  coin.m_coin->setLocalPosition(position);
  coin.m_shadow->setLocalPosition({position.x, m_underBaseY - coin.m_coin->size().y / 2});
  coin.m_shadow->setActive(std::abs(position.y - m_underBaseY) < 100);
}

}  // namespace Orvane
