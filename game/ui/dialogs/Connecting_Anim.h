#pragma once
#include "game/base/Engine.h"

// Shown while the game waits for its server: an animation over a curtain that catches every touch. Calls are
// not counted: one hide() ends every show().
class Connecting_Anim : public Component {
 public:
  static void create();
  static Connecting_Anim* getInstance();

  Ref<Object> commonLoad;  // the animation
  Ref<Object> curtain;
  Ref<Object> notice;  // that the connection is missing
  FIELDS(commonLoad, curtain, notice)

  void show(bool curtainDraw);  // half dark, or clear
  void hide();
  void showNoImage();  // the curtain alone, as it is
  void hideNoImage();

 protected:
  void created() override;
  void frame() override;
  void destroyed() override;

 private:
  double idleAt_ = 0;  // when nothing was last to be waited for
};

// Shows the indicator as long as it lives, so that it goes on every way out of a routine, also by a failure.
// End it before the reply is handled: the curtain would catch the touches of a dialog.
//
//   { const Connecting busy; co_await *call; }
class [[nodiscard]] Connecting {
 public:
  explicit Connecting(bool curtainDraw = true);
  ~Connecting();
  Connecting(const Connecting&) = delete;
  Connecting& operator=(const Connecting&) = delete;

 private:
  const Ref<Connecting_Anim> indicator_;
};
