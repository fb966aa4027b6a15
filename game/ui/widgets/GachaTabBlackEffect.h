#pragma once
#include "engine/draw/Image.h"
#include "game/ui/widgets/Buttons.h"

// Darkens the tabs in the background, and the front tab while it is pressed.
class GachaTabBlackEffect : public PointerHandlerBase {
 public:
  bool m_foreground = false;
  Ref<Image> m_black;
  FIELDS(m_foreground, m_black)

  void SetBlackEffect() { m_black->setEnabled((pressed && inRect) == m_foreground); }

  bool pointerDown(const PointerEvent& event) override;
  void pointerUp(const PointerEvent& event) override;
  void pointerEntered(const PointerEvent& event) override;
  void pointerExited(const PointerEvent& event) override;
};
