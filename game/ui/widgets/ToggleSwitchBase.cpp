#include "game/ui/widgets/ToggleSwitchBase.h"

#include "game/audio_fx/SoundManager.h"

COMPONENT(ToggleSwitchBase)

void ToggleSwitchBase::Init(bool flag, OnToggleButtonEvent callback) {
  if (m_initialized) return;
  m_initialized = true;
  m_bFlag = flag;
  m_callback = std::move(callback);
  moveTo(placeOf(flag));
  for (const Ref<Button>& button : {m_bgButton, m_fillButton, m_handleButton})
    if (button) button->onClick.add(*this, [this] { PushToggleButton(); });
}

void ToggleSwitchBase::moveTo(float x) {
  for (const Ref<Object>& part : {m_handlePoint, m_fill})
    if (part) part->setLocalPosition({x, part->localPosition().y});
  if (Drawable* colour = m_fill ? m_fill->find<Drawable>() : nullptr)
    colour->color.a = 1 - x / placeOf(false);
}

void ToggleSwitchBase::flagSwitch() {
  m_bFlag = !m_bFlag;
  if (m_callback) m_callback(m_bFlag);
}

void ToggleSwitchBase::PushToggleButton() {
  if (!m_initialized || m_bAnimNow) return;
  flagSwitch();
  playSE(SoundManager::TAP_OK);
  m_bAnimNow = true;
  tween(object(), m_handlePoint->localPosition().x, placeOf(m_bFlag), 0.2f, [this](float x) { moveTo(x); })
      .ease(Ease::outQuint)
      .then([this] { m_bAnimNow = false; });
}
