#pragma once
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// A bar with a return button that slides out and fades when the button is tapped, and back in when asked.
class UIReturnBar : public Component {
 public:
  Ref<Object> m_bar, m_info, m_return;
  float m_movex = 160;
  FIELDS(m_bar, m_info, m_return, m_movex)

  void UIReturnisDraw(bool show);
  void isDraw(bool show);  // without animation

 protected:
  void started() override;

 private:
  float shownX_ = 0;
};
