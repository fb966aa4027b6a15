#pragma once
#include "engine/draw/Image.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "game/audio_fx/EffectManager.h"

// Effects on screens: texts, banners and covers.
namespace Orvane {

// A word that pops up, stays and fades: 1.5 seconds in all.
class EffText : public Component {
 public:
  void initEffect(const std::string& text, EffectManager::onActionComplate callback);
};

// A banner that tells how a battle has ended.
class EffLogUI : public Component {
 public:
  static EffLogUI* CreateLogUI(Object& parent, const std::string& prefubName,
                               EffectManager::OnActionUIOnComplete callback);
  // With `isCall`, Finish is called at the end.
  void LogAlphaAnimation(float time, bool isCall);
  void LogScaleAnimation(float scale, float time, bool isCall);
  void LogMoveAnimation(Vec2 finishPoint, float time, bool isCall);
  void Finish();  // passes the banner to the callback, or removes it if there is none

 private:
  void endWith(const Tween& animation, bool isCall);

  EffectManager::OnActionUIOnComplete onEnd_;
  bool finished_ = false;
};

// Covers the window in white before a battle. With a callback the cover stays until `finish`.
class EffTwirlFade : public Component {
 public:
  static Object* Create(Object& parent, EffectManager::OnActionOnComplete callback);
  static inline Ref<Object> mUI;  // the one that is shown
  void finish();

  Ref<Image> cover;
  FIELDS(cover)

 private:
  Tween fade(float to, float seconds);
};

// Shows in a battle's result that a new stage level is open.
class EffStageLevelOpen : public Component {
 public:
  using onStageLevelOpenComplete = std::function<void()>;
  static Object* create(Object& parent, int stagenum, onStageLevelOpenComplete complete);
  void SetStageNum(int num) { numtext->text = std::to_string(num); }
  void SetOnComplete(onStageLevelOpenComplete complete) { complete_ = std::move(complete); }

  Ref<Skeleton> m_effect;
  Ref<Text> numtext;
  FIELDS(m_effect, numtext)

 protected:
  void started() override;

 private:
  onStageLevelOpenComplete complete_;
};

}  // namespace Orvane
