#pragma once
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/rewards/LoginBonusInfo.h"

namespace Orvane {

// Shows today's reward, and announces tomorrow's, in front of the sheet.
class LoginBonusGetView : public Component, public BackListener {
 public:
  Ref<Text> m_headText, m_itemText, m_nextitemText;
  Ref<Object> m_window, m_itemIcon;
  Ref<Button> m_button;  // covers the whole screen
  Ref<Skeleton> m_animationObject;
  FIELDS(m_headText, m_itemText, m_nextitemText, m_window, m_itemIcon, m_button, m_animationObject)

  void init(const loginBonusState& state);  // `state` must have today's reward
  Step<> ItemGetMain();                     // opens, waits for a tap, and closes
  bool backPressed() override;

 protected:
  void created() override;

 private:
  Step<> grow(float from, float to, float time);
  void OnCloseButtonClick();
};

}  // namespace Orvane
