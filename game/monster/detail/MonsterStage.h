#pragma once
#include "engine/draw/Image.h"
#include "engine/particles/Particles.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace Orvane {

// What lies behind the figure of the detail page: the sky of its element, with something of it in the air.
class MonsterStage : public Component {
 public:
  Ref<Image> sky;
  Ref<Object> rays;
  std::vector<Ref<Object>> air;  // by element, from none on
  FIELDS(sky, rays, air)

  void setElement(ACTOR_ATTRIBUTE element);

 protected:
  void frame() override;
};

}  // namespace Orvane
