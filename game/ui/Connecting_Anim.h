#pragma once
#include "game/core/Engine.h"

// Shown while the game waits for its server: an animation over a curtain that catches every touch. Calls are
// not counted: one hide() ends every show().
class Connecting_Anim : public Component {
 public:
  static void create();
  static Connecting_Anim* getInstance();

  Ref<Object> commonLoad;  // the animation
  Ref<Object> curtain;
  FIELDS(commonLoad, curtain)

  void show(bool curtainDraw);  // half dark, or clear
  void hide();
  void showNoImage();  // the curtain alone, as it is
  void hideNoImage();

 protected:
  void created() override;
  void destroyed() override;
};
