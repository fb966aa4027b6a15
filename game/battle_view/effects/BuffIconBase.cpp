/*
 * Moves an icon between hidden, popping up, steady and blinking. follow compares the wanted state
 * with m_state and starts at most one change per call, while the end of the flash leads from WAKE
 * to STAY.
 */
#include "game/battle_view/effects/BuffIconBase.h"

namespace Orvane {

COMPONENT(BuffIconBase)

using enum BuffIconBase::BASE_BUFF_ICON_STATE;

void BuffIconBase::created() {
  m_iconImg->sprite = m_iconFlashImg->sprite = sprite;
  cancelAnimation();
}

// While running, WAKE matches no branch, so a buff that is already ending during the pop-up starts
// to blink after STAY is reached.
void BuffIconBase::follow(bool running, bool ending) {
  if (!running) {
    if (m_state != NONE) cancelAnimation();
  } else if (m_state == NONE) {
    startAnimation();
  } else if (m_state == STAY && ending) {
    startBlinkAnimation();
  } else if (m_state == BLINK && !ending) {
    cancelBlinkAnimation();
  }
}

void BuffIconBase::startAnimation() {
  // Must come before the new state is set, because it resets m_state to NONE.
  cancelAnimation();
  m_state = WAKE;
  m_iconImg->object().setActive(true);
  m_iconImg->object().setScale(0);
  tween(object(), 0, 1, 0.25f, [this](float v) { m_iconImg->object().setScale(v); }).ease(Ease::inCirc);

  m_iconFlashImg->object().setActive(true);
  m_iconFlashImg->object().setScale(0);
  // At v = 1 the flash has twice its size and an opacity of 0.35.
  const auto flash = [this](float v) {
    m_iconFlashImg->object().setScale(2 * v);
    m_iconFlashImg->color.a = 1 - 0.65f * v;
  };
  tween(object(), 0, 1, 0.375f, flash).ease(Ease::outSine).then([this] {
    m_iconFlashImg->object().setActive(false);
    m_state = STAY;
  });
}

void BuffIconBase::cancelAnimation() {
  // The pop, the flash and the blink are attached to this object and not to the images, so one
  // call ends them together.
  cancelTweens(object());
  m_state = NONE;
  m_iconImg->color.a = 1;
  m_iconImg->object().setActive(false);
  m_iconFlashImg->object().setActive(false);
}

void BuffIconBase::startBlinkAnimation() {
  animIconBlink_ = tween(object(), 1, 0.1f, 0.3f, [this](float a) { m_iconImg->color.a = a; }).pingPong();
  m_state = BLINK;
}

void BuffIconBase::cancelBlinkAnimation() {
  animIconBlink_.cancel();
  // The blink can stop at any opacity between 1 and 0.1.
  m_iconImg->color.a = 1;
  if (m_state == BLINK) m_state = STAY;
}

}  // namespace Orvane
