#pragma once
#include <functional>

#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// A switch with a sliding knob. Ignores touches while the knob moves.
class ToggleSwitchBase : public Component {
 public:
  using OnToggleButtonEvent = std::function<void(bool)>;
  Ref<Object> m_handlePoint, m_fill;  // x = 0 when on; minus the track's width when off
  Ref<Object> m_backGround;           // the track
  Ref<Button> m_bgButton, m_fillButton, m_handleButton;
  FIELDS(m_handlePoint, m_fill, m_backGround, m_bgButton, m_fillButton, m_handleButton)

  void Init(bool flag, OnToggleButtonEvent callback);  // further calls have no effect
  void InitDummy() { Init(true, {}); }
  void PushToggleButton();  // changes the state with sound and animation
  void flagSwitch();        // changes only the state
  void SetToggleButtonEnable(bool enable) { animating_ = !enable; }
  bool isOn() const { return isOn_; }
  void operations(Operations& list) override { OPERATION(PushToggleButton) }

 private:
  float placeOf(bool flag) const { return flag ? 0 : -m_backGround->size().x; }
  void moveTo(float x);

  OnToggleButtonEvent callback_;
  bool animating_ = false, initialized_ = false, isOn_ = false;
};
