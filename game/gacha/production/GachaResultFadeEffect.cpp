/*
 * Fades a black image in and out by changing its alpha by a fixed step each frame, with fadeState_
 * refusing calls that come out of order.
 */
#include "game/gacha/production/GachaResultFadeEffect.h"

#include <algorithm>

#include "game/ui/navigation/LayerSet.h"

COMPONENT(GachaResultFadeEffect)

GachaResultFadeEffect& GachaResultFadeEffect::Create(Object* parent) {
  if (!parent) parent = Orvane::LayerSet::getLayerSet()->m_UIFPoint.get();
  Object& curtain = Template("Prefabs/GachaResultFadeEffect").instantiate(parent);
  curtain.name = "GachaResultFadeEffect";
  return curtain.get<GachaResultFadeEffect>();
}

void GachaResultFadeEffect::FadeOut(float fadetime) {
  if (fadeState_ == NONE) run(fade(FADEOUT, fadetime));
}

void GachaResultFadeEffect::FadeIn(float fadetime) {
  if (fadeState_ == WAIT) run(fade(FADEIN, fadetime));
}

Step<> GachaResultFadeEffect::fade(FadeState way, float fadetime) {
  fadeState_ = way;
  // The default of 0.25 gives a step of 0.0664. From 0, 15 steps reach 0.996, and the 16th passes
  // 1, ends the loop and is clamped.
  const float step = (way == FADEOUT ? 0.0166f : -0.0166f) / fadetime;
  float& alpha = black->color.a;
  for (alpha += step; alpha >= 0 && alpha <= 1; alpha += step) co_await nextFrame();
  alpha = std::clamp(alpha, 0.f, 1.f);
  fadeState_ = way == FADEOUT ? WAIT : NONE;
  if (way == FADEIN) object().destroy();
}
