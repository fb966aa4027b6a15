/*
 * Runs the text, banner, cover and stage level effects. The static create methods instantiate a
 * template through createEffect, find the component on it and hand it the callback; tweens or
 * skeleton events then carry the effect to its end. When the template is missing, the callback
 * runs from createEffect instead. The slider copy stands apart from this and works in each late
 * frame.
 */
#include "game/audio_fx/ScreenEffects.h"

#include "engine/ui/Slider.h"

namespace Orvane {
namespace {

// Copies the value of its object's slider to a second slider, the shine of an experience bar.
class ExpBarEffect : public Component {
 public:
  Ref<Slider> targetSlider;
  FIELDS(targetSlider)

 protected:
  void lateFrame() override {
    const Slider& own = object().get<Slider>();
    // The range comes before the value, so that the value lands in limits that already match.
    if (targetSlider->minValue != own.minValue || targetSlider->maxValue != own.maxValue)
      targetSlider->setRange(own.minValue, own.maxValue);
    targetSlider->set(own.value());
  }
};

// Turns a callback that expects an effect into one that passes null, for effects that are missing.
template <class T>
std::function<void()> withNothing(const std::function<void(T*)>& callback) {
  // An empty callback has to stay empty: wrapped in a lambda it would count as present, and
  // createEffect would schedule a call that throws.
  if (!callback) return {};
  return [callback] { callback(nullptr); };
}

}  // namespace

COMPONENT(EffText)
COMPONENT(EffLogUI)
COMPONENT(EffTwirlFade)
COMPONENT(EffStageLevelOpen)
COMPONENT(ExpBarEffect)

void EffText::initEffect(const std::string& text, EffectManager::onActionComplate callback) {
  Text& word = object().get<Text>();
  word.text = text;
  object().setScale(0.1f);
  // The word reaches full size after 0.5 seconds, stands until 1 and is transparent at 1.5.
  scaleTo(object(), 1, 0.5f).ease(Ease::outBack);
  tween(object(), 1, 0, 0.5f, [&word](float alpha) { word.color.a = alpha; })
      .delay(1)
      .then([this, callback = std::move(callback)] {
        object().destroy();
        if (callback) callback();
      });
}

EffLogUI* EffLogUI::CreateLogUI(Object& parent, const std::string& prefubName,
                                EffectManager::OnActionUIOnComplete callback) {
  Object* effect = createEffect("prefabs/Effect/" + prefubName, &parent, withNothing(callback));
  if (!effect) return nullptr;
  effect->name = prefubName;
  setEffectSorting(*effect, {"Battle", 0});
  EffLogUI& banner = effect->get<EffLogUI>();
  banner.onEnd_ = std::move(callback);
  return &banner;
}

// The easing keeps the banner readable for most of the time.
void EffLogUI::LogAlphaAnimation(float time, bool isCall) {
  Image& picture = object().get<Image>();
  const Tween fade = tween(object(), 1, 0, time, [&picture](float alpha) { picture.color.a = alpha; });
  // Alpha loses the fourth power of the elapsed share: half way through it is still 1 - 0.0625,
  // about 0.94, and at 80 percent about 0.59.
  fade.ease(Ease::inQuart);
  endWith(fade, isCall);
}

void EffLogUI::LogScaleAnimation(float scale, float time, bool isCall) {
  endWith(scaleTo(object(), scale, time), isCall);
}

void EffLogUI::LogMoveAnimation(Vec2 finishPoint, float time, bool isCall) {
  endWith(moveTo(object(), finishPoint.x, finishPoint.y, time), isCall);
}

void EffLogUI::endWith(const Tween& animation, bool isCall) {
  if (isCall) animation.then([this] { Finish(); });
}

void EffLogUI::Finish() {
  // Two animations may both be started with `isCall`. The one that ends first finishes the banner,
  // and later calls do nothing.
  if (std::exchange(finished_, true)) return;
  onEnd_ ? onEnd_(this) : object().destroy();
}

Object* EffTwirlFade::Create(Object& parent, EffectManager::OnActionOnComplete callback) {
  Object* effect = createEffect("prefabs/Effect/EffTwirlFade", &parent, withNothing(callback));
  if (!effect) return nullptr;
  effect->name = "EffTwirlFade";
  mUI = effect;
  EffTwirlFade& self = effect->get<EffTwirlFade>();
  // Waits 1.2 seconds and then covers within 0.5, so the callback or `finish` comes after about
  // 1.7 seconds.
  self.fade(1, 0.5f).delay(1.2f).then(
      [&self, callback = std::move(callback)] { callback ? callback(&self.object()) : self.finish(); });
  return effect;
}

void EffTwirlFade::finish() {
  fade(0, 0.4f).then([this] { object().destroy(); });
}

Tween EffTwirlFade::fade(float to, float seconds) {
  // The start value is the cover's alpha at the time of this call, so a fade begins without a
  // jump.
  return tween(object(), cover->color.a, to, seconds, [this](float alpha) { cover->color.a = alpha; });
}

Object* EffStageLevelOpen::create(Object& parent, int stagenum, onStageLevelOpenComplete complete) {
  // This copy serves the case of a missing template; otherwise the component gets the callback
  // below.
  Object* effect = createEffect("Prefabs/Effect/eff_stagelevelopen", &parent, complete);
  if (!effect) return nullptr;
  auto& self = effect->get<EffStageLevelOpen>();
  self.SetStageNum(stagenum);
  self.SetOnComplete(std::move(complete));
  return effect;
}

void EffStageLevelOpen::started() {
  // The skeleton's animation sets the timing of the number. Its event named "end" shrinks the
  // number and is not the same as Moment::end, which removes the whole effect.
  m_effect->on(Skeleton::Moment::event, [number = numtext](const Skeleton::Signal& signal) {
    if (signal.event == "number") scaleTo(number->object(), 1, 0.3f).ease(Ease::inOutQuad);
    if (signal.event == "end") scaleTo(number->object(), 0, 0.1f).ease(Ease::inOutQuad);
  });
  m_effect->on(Skeleton::Moment::end, [this](const Skeleton::Signal&) {
    object().destroy();
    if (complete_) complete_();
  });
}

}  // namespace Orvane
