#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"

namespace Orvane {

// The one half-dark image of a scene that lies directly behind the front-most screen that wants it.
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
  void initPosition();                   // hidden at once
  void setTargetSbling(Object& target);  // directly behind the target
  void EscapePosition();                 // out of the way, hidden

 protected:
  void created() override;
  void destroyed() override;

 private:
  Image& image() const { return object().get<Image>(); }
  void fade(float from, float to, UIBGSTATE end);
  UIBGSTATE state_ = START;
};

}  // namespace Orvane
