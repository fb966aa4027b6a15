#pragma once
#include <vector>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/net/api/RuzarovodeSendWalkCounts.h"

// Parts of the step counter: the marks on its gauge and the contents of its dialogs.
namespace Orvane {

using StepRewardInfo = Net::Api::DailyRewards;

// A reward on the gauge.
class MonPGetItemIcon : public Component {
 public:
  Ref<Object> _FrameImg, _GetImage;
  Ref<Image> _ItemImage;
  Ref<Text> _ReqestStepCount;
  float time = 0.5f;  // duration of the animation
  FIELDS(_FrameImg, _GetImage, _ItemImage, _ReqestStepCount, time)

  void SetInit(const std::string& filePath, int StepCount, bool isGet);
  void ItemGetAnim();

 private:
  void viewGetImage(bool isView);
};

// The steps, monster points and items of one day.
class DayRewardView : public Component {
 public:
  Ref<Text> _StepCountText, _MonsterPointText;
  Ref<Object> _ItemPoint;
  Template _GetItemIcon;
  FIELDS(_StepCountText, _MonsterPointText, _ItemPoint, _GetItemIcon)

 protected:
  void show(const StepRewardInfo& info, std::uint32_t countTextcolor, std::uint32_t itemIconColor);
};

class ToDayRewardDialog : public DayRewardView {
 public:
  Ref<Text> caption;
  FIELDS_OF(DayRewardView, caption)
  void SetInit(const StepRewardInfo& info);
};

class PastRewardColumn : public DayRewardView {
 public:
  Ref<Text> _DayText;
  FIELDS_OF(DayRewardView, _DayText)
  void SetInit(const StepRewardInfo& info);
};

class PastRewardDialog : public Component {
 public:
  Template _PastRewardColumn;
  Ref<Object> _PastRewardPoint;
  FIELDS(_PastRewardColumn, _PastRewardPoint)
  void SetInit(const std::vector<StepRewardInfo>& days);
};

class RuzarOvode_History : public Component {
 public:
  Ref<Object> _Content;
  Template _Column;
  FIELDS(_Content, _Column)
  void SetInit(const OrderedMap<std::string, int>& history);
};

}  // namespace Orvane
