#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

// The curtain that hides the change from a draw to its result screen. Its speed depends on frames, not on
// time. It is destroyed after it has opened again.
class GachaResultFadeEffect : public Component {
 public:
  static constexpr float DEFAULT_FADETIME = 0.25f;
  static GachaResultFadeEffect& Create(Object* parent = nullptr);  // without one on top of the menus

  Ref<Image> black;
  FIELDS(black)

  void FadeOut(float fadetime = DEFAULT_FADETIME);  // covers the screen; only once
  void FadeIn(float fadetime = DEFAULT_FADETIME);   // opens again; only when the screen is covered
  bool isProcess() const { return fadeState_ == FADEIN || fadeState_ == FADEOUT; }

 private:
  enum FadeState { NONE, FADEIN, WAIT, FADEOUT };
  Step<> fade(FadeState way, float fadetime);

  FadeState fadeState_ = NONE;
};
