#pragma once
#include <functional>

#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"

namespace Orvane {

// The curtain: a full-screen image that fades the whole screen out and in. While it is visible, the back key
// is blocked.
class UIFade : public Component, public BackListener {
 public:
  enum UIFADESTATE { START, FADEIN, WAIT, FADEOUT, CLOSE, DESTROY, UISTATE_NUM };
  using onComplate = std::function<void()>;

  static UIFade* create();  // on the fade panel of the scene
  static void destroy(UIFade* uifade);

  float m_moveTime = OrvaneCommon::UIMoveTime;
  bool m_bRunFadeIn = false, m_bRunFadeOut = false;
  FIELDS(m_moveTime)

  void startFadeIn(onComplate callback = {});   // reveals the screen
  void startFadeOut(onComplate callback = {});  // covers the screen; ignored during startFadeIn()
  void endPosition();                           // covers the screen without animation
  UIFADESTATE state() const { return state_; }
  bool backPressed() override;

 private:
  void fade(float from, float to, onComplate callback);
  UIFADESTATE state_ = START;
};

}  // namespace Orvane
