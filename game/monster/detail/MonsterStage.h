#pragma once
#include "engine/draw/Image.h"
#include "engine/particles/Particles.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace Orvane {

// The background of a monster's page: the sky of its element, with particles in the air.
class MonsterStage : public Component {
 public:
  Ref<Image> sky;
  Ref<Object> rays;
  std::vector<Ref<Object>> air;  // the particles, by element; the first is for no element
  FIELDS(sky, rays, air)

  void setElement(ACTOR_ATTRIBUTE element);

 protected:
  void frame() override;
};

}  // namespace Orvane
