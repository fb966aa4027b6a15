/*
 * Puts the level into the text and the digit slots of a skeleton, then moves it through a start, a
 * loop and an end animation. The end signal of one animation starts the next, and the last one
 * destroys the object and runs the action.
 */
#include "game/battle_view/productions/ProductionAccessLevelUP.h"

namespace Orvane {

COMPONENT(ProductionAccessLevelUP)

void ProductionAccessLevelUP::init(int level) {
  m_text->text = "ポータルレベル" + std::to_string(level) + "のボスに挑戦できるようになった！";
  const int digits = level < 10 ? 1 : level < 100 ? 2 : 3;
  // Level 25 has two digits: slot number2_01 gets 5_1 and slot number2_10 gets 2_1.
  for (int place = 0, value = 1; place < digits; ++place, value *= 10) {
    const std::string zeros(static_cast<std::size_t>(digits - 1 - place), '0');
    m_productionObject->attach("number" + std::to_string(digits) + "_" + zeros + std::to_string(value),
                               std::to_string(level / value % 10) + "_1");
  }
  m_productionObject->on(Skeleton::Moment::end, [this](const auto& signal) { onEnd(signal.animation); });
  m_productionObject->play("maplevelup_num" + std::to_string(digits) + "_start", false);
  SoundManager::Instance()->LoadSE("SE-7LEVEL_UP", [] { playSE("SE-7LEVEL_UP"); });
}

void ProductionAccessLevelUP::onEnd(const std::string& animation) {
  if (animation == "maplevelup_end") {
    object().destroy();
    if (action_) action_();
    return;
  }
  m_productionObject->play("maplevelup_loop", true);
  after(object(), 0.2f, [this] { m_next->interactable = true; });
}

void ProductionAccessLevelUP::onButtonEvent() {
  // Taking the flag away makes a second tap do nothing, and a back press before the button is
  // enabled is ignored too.
  if (!std::exchange(m_next->interactable, false)) return;
  playSE(closingSound);
  m_productionObject->play("maplevelup_end", false);
}

}  // namespace Orvane
