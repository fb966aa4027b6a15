#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"

namespace Orvane {

// The scene's dim background: a single half-dark image, directly behind the front-most screen that wants it.
class UIBG : public Component {
 public:
  enum UIBGSTATE { START, FADEIN, WAIT, FADEOUT, CLOSE, DESTROY, UISTATE_NUM };
  static UIBG* getUIBG();

  float m_moveTime = OrvaneCommon::UIMoveTime;
  bool m_bRunFadeIn = false, m_bRunFadeOut = false;
  FIELDS(m_moveTime)

  UIBGSTATE state() const { return state_; }
  void setState(UIBGSTATE state) { state_ = state; }
  void startFadeIn();
  void startFadeOut();
  void initPosition();                   // hides it without animation
  void setTargetSbling(Object& target);  // directly behind the target
  void EscapePosition();                 // moves it away from its current parent and hides it

 protected:
  void created() override;
  void destroyed() override;

 private:
  Image& image() const { return object().get<Image>(); }
  void fade(float from, float to, UIBGSTATE end);
  UIBGSTATE state_ = START;
};

}  // namespace Orvane
