#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

// The curtain behind which a draw goes from its screen to its result. It counts frames, not time, and is
// destroyed once it has opened again.
class GachaResultFadeEffect : public Component {
 public:
  static constexpr float DEFAULT_FADETIME = 0.25f;
  static GachaResultFadeEffect& Create();

  Ref<Image> black;
  FIELDS(black)

  void FadeOut(float fadetime = DEFAULT_FADETIME);  // covers the screen; only at first
  void FadeIn(float fadetime = DEFAULT_FADETIME);   // reveals it; only when it is covered
  bool isProcess() const { return m_fadeState == FADEIN || m_fadeState == FADEOUT; }

 private:
  enum FadeState { NONE, FADEIN, WAIT, FADEOUT };
  Step<> fade(FadeState way, float fadetime);

  FadeState m_fadeState = NONE;
};
