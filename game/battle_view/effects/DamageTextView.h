#pragma once
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Texture.h"
#include "game/base/Engine.h"

namespace Orvane {

// The damage number of a hit. Its digits drop in one after the other, stay for a moment, rise and fade out;
// then the object is removed. The digits are sprites, because text would be rendered again for every size.
class DamageTextView : public Drawable {
 public:
  float size = 1;       // factor on the size of the sprites
  float stays = 0.45f;  // seconds before it fades
  float rise = 0;       // units per second upwards
  FIELDS(color, size, stays, rise)

  DamageTextView() { raycastTarget = false; }
  void Play(int damage);
  void draw(Painter& painter, const Affine& toWorld, Color tint) override;

 protected:
  void frame() override;

 private:
  Step<> vanish();

  std::vector<Sprite> digits_;
  float age_ = 0;
};

}  // namespace Orvane
