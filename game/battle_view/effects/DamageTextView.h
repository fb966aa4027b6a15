#pragma once
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Texture.h"
#include "game/base/Engine.h"

namespace Orvane {

// The number of a hit. Its figures drop in one after the other; it stands a moment, rises, fades and takes
// its object with it. The figures are sprites, as lettering would be set anew for every size on the way.
class DamageTextView : public Drawable {
 public:
  float size = 1;       // times that of the sprites
  float stays = 0.45f;  // seconds before it fades
  float rise = 0;       // units a second meanwhile
  FIELDS(color, size, stays, rise)

  DamageTextView() { raycastTarget = false; }
  void Play(int damage);
  void draw(Painter& painter, const Affine& toWorld, Color tint) override;

 protected:
  void frame() override;

 private:
  Step<> vanish();

  std::vector<Sprite> figures_;
  float age_ = 0;
};

}  // namespace Orvane
