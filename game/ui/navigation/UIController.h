#pragma once
#include <functional>
#include <string>

#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"

namespace Orvane {

class UIBG;
struct UIControlState;

// Belongs on every full screen and every dialog. Registers it under its key, fades it in and out, fades out
// other screens on request, and keeps the dim background behind the front-most screen that wants it.
class UIController : public Component {
 public:
  enum UISTATE { STARTWAIT, FADEIN, WAIT, FADEOUT, END, DESTROY, UISTATE_NUM };
  using onComplate = std::function<void(Object&)>;
  using Callback = std::function<void()>;
  using onFadeOutEndEvent = std::function<void(UIController&)>;

  bool m_bStartUpFadeIn = false;        // fades in automatically
  bool m_bDestroyAfterFadeOut = false;  // otherwise it stays hidden and can fade in again
  bool m_bCancelFade = false;           // no fades
  bool m_bDestroyOtherScreen = false;   // fades out all other screens when it fades in
  int m_fadeType = 0;                   // 0: from the right, 1: in height, 2: only alpha, 3: from the left
  std::string m_screenKey;              // empty: a unique key is generated
  float m_moveTime = OrvaneCommon::UIMoveTime;
  bool m_bViewHeader = false;
  bool m_bDontMoveHeader = false;
  bool m_bViewBackGround = false;  // wants the dim background
  bool _UIBGIgnore = false;        // never touches the dim background
  FIELDS(m_bStartUpFadeIn, m_bDestroyAfterFadeOut, m_bCancelFade, m_bDestroyOtherScreen, m_fadeType,
         m_screenKey, m_moveTime, m_bViewHeader, m_bDontMoveHeader, m_bViewBackGround, _UIBGIgnore)

  // Instantiates a screen below the last object with this tag and name.
  static Object* create(const std::string& pathName, const std::string& targetTagName,
                        const std::string& targetObjName, const onComplate& callback = {});

  void startFadeIn();
  // `receiver`: the screen that gets the dim background; by default the front-most one that wants it.
  void startFadeOut(Object* receiver = nullptr, bool mapend = false);
  UISTATE state() const { return state_; }
  bool m_bRunFadeIn = false, m_bRunFadeOut = false;
  bool isCompFadeIn = false;  // has been fully visible at least once

  void setReturnEvent(Callback callback) { onReturn_ = std::move(callback); }
  void setDestroyEvent(Callback callback) { onDestroy_ = std::move(callback); }
  void setFadeInEnd(Callback callback) { onFadeInEnd_ = std::move(callback); }
  void setFadeOutEnd(onFadeOutEndEvent callback) { onFadeOutEnd_ = std::move(callback); }
  void setFadeOutStartEnd(Callback callback) { onFadeOutStart_ = std::move(callback); }
  void forceDestroy() { runDestroy_ = true; }
  void callReturnEvent();
  void callDestroyEvent();
  void destroyOtherScreen();
  // Whether only the player closes it, and no switch of menus: true for the dialogs in front of everything, which
  // tell of errors and maintenance.
  bool outlastsMenus() const;
  UIBG* getUIBG() const;
  void operations(Operations& list) override {
    OPERATION(callReturnEvent)
    OPERATION(startFadeIn)
  }

 protected:
  void started() override;
  void frame() override;
  void destroyed() override;

 private:
  void begin();
  void move(bool in);
  void fadedIn();
  void fadedOut();
  void handOverBackground(Object* receiver, bool mapend);
  UIControlState* frontMost() const;

  UISTATE state_ = STARTWAIT;
  bool begun_ = false, runDestroy_ = false;
  Vec2 position_, scale_;
  Callback onReturn_, onDestroy_, onFadeInEnd_, onFadeOutStart_;
  onFadeOutEndEvent onFadeOutEnd_;
};

// Marks a screen's return button.
class UIButtonReturn : public Component {};

}  // namespace Orvane
