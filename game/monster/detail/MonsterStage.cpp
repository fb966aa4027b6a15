#include "game/monster/detail/MonsterStage.h"

#include "engine/draw/Sheets.h"

namespace Orvane {

COMPONENT(MonsterStage)

void MonsterStage::setElement(ACTOR_ATTRIBUTE element) {
  auto number = static_cast<std::size_t>(element);
  if (number >= air.size()) number = 0;
  sky->sprite = sprite("Textures/Back/stage:sky" + std::to_string(number));
  air[number]->setActive(true);
  // Runs the particles for some seconds, so that the air is full from the first frame.
  Particles& motes = air[number]->get<Particles>();
  motes.play();
  for (int i = 0; i < 25; ++i) motes.step(0.2f);
}

void MonsterStage::frame() { rays->setAngle(rays->angle() - 4 * world().frameSeconds()); }

}  // namespace Orvane
