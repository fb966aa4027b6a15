#pragma once
#include <functional>
#include <vector>

#include "engine/draw/Drawable.h"
#include "game/base/Engine.h"

namespace Orvane {

// The flight of a thrown coin, as points a sixtieth of a second apart.
struct EffMoneyPhysx {
  float v0 = 100, gravity = -9.8f;  // at the launch; gravity grows with every point
  float deg = 60;                   // launch angle

  // From `start` down to the floor line. `sc` stretches the throw; `strength` is 1 for a throw, less for a
  // bounce.
  std::vector<Vec2> Path(Vec2 sc, float under, Vec2 start, float strength) const;
};

// Throws a coin, which bounces, lies there, and flies to its target when a finger passes over it or its time
// is up. There is one coin: a new throw takes it over.
class EffMoneyGenerator : public Component {
 public:
  float up_move_time = 5, animation_time = 0.8f;  // seconds that the coin lies, and of the throw
  float under = -30;                              // height of the floor, below the coin's parent
  Vec2 scalarparam{12, 15};
  Ref<Object> _MoneyObject, m_MoneyTarget;
  Ref<Object> shadow;
  Ref<Drawable> coinImage;
  FIELDS(up_move_time, animation_time, under, scalarparam, _MoneyObject, m_MoneyTarget, shadow, coinImage)

  EffMoneyPhysx m_MoneyPhysx;
  // Throws the coin from a point of `parent`, below which it then lies. `action` runs when it has arrived.
  void createMoney(Object& parent, std::function<void()> action, Vec2 position);

 protected:
  void frame() override;

 private:
  Step<> fly(std::function<void()> action);
  Tween follow(std::vector<Vec2> path, float seconds);

  bool touched_ = false;
};

}  // namespace Orvane
