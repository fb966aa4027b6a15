/*
 * Writes a boss's name and life onto a plate, and places a boss's background; the two components
 * share no state.
 */
#include "game/battle_view/hud/BattleBossHudView.h"

#include "engine/text/Text.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/widgets/UINumber.h"

namespace Orvane {

COMPONENT(BattleBossHudView)
COMPONENT(BattleBossBGView)

void BattleBossHudView::setBossName(const std::string& name) { m_objectBossName->get<Text>().text = name; }

// Life above the maximum counts as the maximum, and a maximum of 0 gives an empty bar. With 250 of
// 1000 the bar is 0.25 * 292 = 73 units wide; its height is kept.
void BattleBossHudView::setBossHPBar(int max, int value) {
  constexpr float fullWidth = 292;
  value = std::min(value, max);
  const float share = max > 0 ? static_cast<float>(value) / static_cast<float>(max) : 0;
  m_objectBossHPBar->setSize({share * fullWidth, m_objectBossHPBar->size().y});
  m_objectBossHPNum->get<UINumber>().setNumber(value);
}

Object* BattleBossBGView::createBG() {
  const BGObjectInfo* record = game().master.getBGObject(1);
  const Template place = record ? LoadManager::load(record->m_name) : Template();
  if (!place) return nullptr;
  Object& made = place.instantiate(&object());
  made.setLocalPosition({static_cast<float>(record->m_width / 2), static_cast<float>(record->m_height / 2)});
  return &made;
}

}  // namespace Orvane
