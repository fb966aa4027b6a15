#pragma once
#include <array>
#include <functional>
#include <vector>

#include "game/base/Engine.h"

namespace Orvane {

// The coins that the player earns by tapping. A coin bounces, lies on the floor until its time is up or a
// finger touches it, and then flies to the counter. Each child of this object is one coin of the pool. Speeds
// are per frame.
class CoinProductionManager : public Component {
 public:
  using onProductionEndEvent = std::function<void()>;

  Vec2 m_targetPos;
  Vec2 m_minPower, m_maxPower;  // speed of a new coin, to the left or to the right
  float m_underBaseY = 0;       // the floor
  float m_gravity = 0;
  float m_frinction = 0;
  Vec2 m_attenuation_coefficient;
  float m_borderMagnitude = 0;  // a slower coin comes to rest
  float m_alivetime = 0;        // seconds that a coin lies on the floor
  float m_bezierCurve_coefficient = 0, m_bezierRandomWidth = 0;
  float m_bezierFlowParam = 0, m_bezierFixParam = 0;  // how the flight gathers speed
  FIELDS(m_targetPos, m_minPower, m_maxPower, m_underBaseY, m_gravity, m_frinction, m_attenuation_coefficient,
         m_borderMagnitude, m_alivetime, m_bezierCurve_coefficient, m_bezierRandomWidth, m_bezierFlowParam,
         m_bezierFixParam)

  // The callback runs exactly once: when the coin arrives, or when a newer one needs its place in the pool.
  void createCoin(Vec2 pos, onProductionEndEvent callback);

 protected:
  void created() override;
  void frame() override;

 private:
  enum class CoinProductinPhase { NONE, SIMULATION, UNDER_FLOOR, COLLECT };
  struct CoinProductionParam {
    Ref<Object> m_coin, m_shadow;
    onProductionEndEvent m_endCallback{};
    CoinProductinPhase m_phase = CoinProductinPhase::NONE;
    Vec2 m_v{};
    float m_time = 0;  // seconds since the coin came to rest
    std::array<Vec2, 4> m_bezierPoint{};
    float m_bezierProgressParam = 0;
  };
  void fall(CoinProductionParam& coin);
  void takeOff(CoinProductionParam& coin);
  void fly(CoinProductionParam& coin);
  void finish(CoinProductionParam& coin);
  void place(const CoinProductionParam& coin, Vec2 position) const;

  std::vector<CoinProductionParam> coins_;
};

}  // namespace Orvane
