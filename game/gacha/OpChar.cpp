/*
 * Places a figure under a parent by type and loops its motion, adding a second skeleton as the
 * light for INITGACHA. The light is a sibling of the figure, not its child, so destroy() has to
 * remove both.
 */
#include "game/gacha/OpChar.h"

#include "game/core/LoadManager.h"

COMPONENT(OpChar)

OpChar* OpChar::Create(Object& parent, int type) {
  const Template character = Orvane::LoadManager::load("prefabs/Production/OpChar");
  if (!character) return nullptr;
  const auto begin = [](Object& figure, Vec2 position, const char* motion) -> Skeleton& {
    figure.setLocalPosition(position);
    Skeleton& skeleton = figure.get<Skeleton>();
    skeleton.resetSlots();
    skeleton.play(motion, true);
    return skeleton;
  };
  OpChar& made = character.instantiate<OpChar>(&parent);
  made.m_charType = type;
  if (type == DOWNLOAD) begin(made.object(), {270, 350}, "st_titlewait");
  if (type == INITGACHA) {
    begin(made.object(), {270, 480}, "st_portalwait");
    // A missing effect template leaves light_ null, and the figure is still returned.
    if (const Template effect = Orvane::LoadManager::load("prefabs/Production/OpCharEff"))
      made.light_ = begin(effect.instantiate(&parent), {270, 480}, "st_portalwait_eff");
  }
  return &made;
}

void OpChar::destroy() {
  if (light_) light_->object().destroy();
  object().destroy();
}
