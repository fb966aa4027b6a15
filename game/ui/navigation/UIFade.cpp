/*
 * Both directions run through fade(), which tweens the alpha of the image and, at the end, returns
 * to WAIT and calls the callback. The image's enabled flag also decides whether the back key is
 * blocked.
 */
#include "game/ui/navigation/UIFade.h"

#include "engine/draw/Image.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

COMPONENT(UIFade)

UIFade* UIFade::create() {
  const Template prefab = LoadManager::load("Prefabs/UI/UIFade");
  if (!prefab) return nullptr;
  return &prefab.instantiate<UIFade>(LayerSet::getParentCanvasPanel("FadePanel"));
}

void UIFade::destroy(UIFade* uifade) {
  if (uifade) uifade->object().destroy();
}

void UIFade::fade(float from, float to, onComplate callback) {
  cancelTweens(object());
  Image& image = object().get<Image>();
  image.setEnabled(true);
  // Set at once, so a fade that interrupts another jumps to its own starting alpha.
  image.color.a = from;
  tween(object(), from, to, m_moveTime, [&image](float alpha) {
    image.color.a = alpha;
  }).then([this, &image, to, callback = std::move(callback)] {
    // A fully transparent curtain is switched off, which also releases the back key.
    if (to == 0) image.setEnabled(false);
    // WAIT comes before the callback, so that the callback can call startFadeOut(), which is
    // refused in FADEIN.
    state_ = WAIT;
    if (callback) callback();
  });
}

void UIFade::startFadeIn(onComplate callback) {
  state_ = FADEIN;
  fade(1, 0, std::move(callback));
  m_bRunFadeIn = true;
}

void UIFade::startFadeOut(onComplate callback) {
  if (state_ == FADEIN) return;
  state_ = FADEOUT;
  fade(0, 1, std::move(callback));
  m_bRunFadeOut = true;
}

bool UIFade::backPressed() { return object().get<Image>().enabled() && !game().state.isDialog; }

void UIFade::endPosition() {
  Image& image = object().get<Image>();
  image.setEnabled(true);
  image.color.a = 1;
}

}  // namespace Orvane
