#pragma once
#include <functional>

#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// A switch with a knob that slides. It answers no touch while the knob is on its way.
class ToggleSwitchBase : public Component {
 public:
  using OnToggleButtonEvent = std::function<void(bool)>;
  Ref<Object> m_handlePoint, m_fill;  // at 0 when it is on, left by the track's width when it is off
  Ref<Object> m_backGround;           // the track
  Ref<Button> m_bgButton, m_fillButton, m_handleButton;
  FIELDS(m_handlePoint, m_fill, m_backGround, m_bgButton, m_fillButton, m_handleButton)

  void Init(bool flag, OnToggleButtonEvent callback);  // once
  void InitDummy() { Init(true, {}); }
  void PushToggleButton();  // with sound and movement
  void flagSwitch();        // the state alone
  void SetToggleButtonEnable(bool enable) { m_bAnimNow = !enable; }
  bool isOn() const { return m_bFlag; }
  void operations(Operations& list) override { OPERATION(PushToggleButton) }

 private:
  float placeOf(bool flag) const { return flag ? 0 : -m_backGround->size().x; }
  void moveTo(float x);

  OnToggleButtonEvent m_callback;
  bool m_bAnimNow = false, m_initialized = false, m_bFlag = false;
};
