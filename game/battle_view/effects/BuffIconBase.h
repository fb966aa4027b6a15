#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

namespace Orvane {

// The small icon of a running buff: pops up with a flash, and blinks before the buff ends. Its template is
// "Prefabs/NewBattle/Effect/BuffIcon"; it starts hidden.
class BuffIconBase : public Component {
 public:
  enum class BASE_BUFF_ICON_STATE { NONE, WAKE, STAY, BLINK };

  Sprite sprite;
  Ref<Image> m_iconImg, m_iconFlashImg;
  FIELDS(sprite, m_iconImg, m_iconFlashImg)
  BASE_BUFF_ICON_STATE m_state = BASE_BUFF_ICON_STATE::NONE;

  // Call it each frame. It starts and stops the animations below to match the buff's state.
  void follow(bool running, bool ending);

  void startAnimation();
  void cancelAnimation();
  void startBlinkAnimation();
  void cancelBlinkAnimation();

 protected:
  void created() override;

 private:
  Tween animIconBlink_;
};

}  // namespace Orvane
