/*
 * Runs a switch whose handle and fill slide between two places. Init() takes effect once and sets
 * the state without calling the callback; each accepted tap flips the state, reports it at once
 * and then animates the parts through moveTo().
 */
#include "game/ui/widgets/ToggleSwitchBase.h"

#include "game/audio_fx/SoundManager.h"

COMPONENT(ToggleSwitchBase)

void ToggleSwitchBase::Init(bool flag, OnToggleButtonEvent callback) {
  if (initialized_) return;
  initialized_ = true;
  isOn_ = flag;
  callback_ = std::move(callback);
  moveTo(placeOf(flag));
  for (const Ref<Button>& button : {m_bgButton, m_fillButton, m_handleButton})
    if (button) button->onClick.add(*this, [this] { PushToggleButton(); });
}

void ToggleSwitchBase::moveTo(float x) {
  for (const Ref<Object>& part : {m_handlePoint, m_fill})
    if (part) part->setLocalPosition({x, part->localPosition().y});
  // Ties the fill's opacity to its position: with the off place at -40, x = -10 gives 0.75, and x
  // = 0 gives 1.
  if (Drawable* colour = m_fill ? m_fill->find<Drawable>() : nullptr)
    colour->color.a = 1 - x / placeOf(false);
}

void ToggleSwitchBase::flagSwitch() {
  isOn_ = !isOn_;
  if (callback_) callback_(isOn_);
}

void ToggleSwitchBase::PushToggleButton() {
  if (!initialized_ || animating_) return;
  flagSwitch();
  playSE(SoundManager::TAP_OK);
  animating_ = true;
  tween(object(), m_handlePoint->localPosition().x, placeOf(isOn_), 0.2f, [this](float x) { moveTo(x); })
      .ease(Ease::outQuint)
      .then([this] { animating_ = false; });
}
