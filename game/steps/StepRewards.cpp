/*
 * Fills the reward icons on the gauge and the contents of the step counter's dialogs. The view for
 * today and the column for a past day share DayRewardView::show and differ in their colours and in
 * how they treat a day without items. The methods that build lists add children and leave earlier
 * ones in place, so each view should be filled once.
 */
#include "game/steps/StepRewards.h"

#include "game/core/GameManager.h"
#include "game/ui/icons/ItemIcon.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/widgets/UIExtensions.h"

namespace Orvane {

// An item and the number of steps that it was given for.
class StepRewardItemIcon : public Component {
 public:
  Ref<ItemIcon> _Icon;
  Ref<Text> _CountText;
  FIELDS(_Icon, _CountText)

  void SetInit(int step, const ItemIcon::Stack& item, std::uint32_t countTextcolor,
               std::uint32_t itemIconColor) {
    _CountText->text = std::to_string(step) + "歩";
    _CountText->color = UIExtensions::ToRGB(countTextcolor);
    _Icon->SetInit(item);
    _Icon->_BackGround->color = UIExtensions::ToRGB(itemIconColor);
  }
};

class StepHistoryColumn : public Component {
 public:
  Ref<Text> day, steps;
  Ref<Object> bar;
  FIELDS(day, steps, bar)
};

COMPONENT(MonPGetItemIcon)
COMPONENT(StepRewardItemIcon)
COMPONENT(ToDayRewardDialog)
COMPONENT(PastRewardColumn)
COMPONENT(PastRewardDialog)
COMPONENT(StepHistoryColumn)
COMPONENT(RuzarOvode_History)

namespace {

// Formats "20170512" as "2017/05/12", or as "05/12" without the year.
std::string slashed(const std::string& date, bool withYear) {
  // Text of another length comes back unchanged, which also keeps the substr positions in range.
  if (date.size() != 8) return date;
  return (withYear ? date.substr(0, 4) + '/' : "") + date.substr(4, 2) + '/' + date.substr(6);
}

}  // namespace

void MonPGetItemIcon::SetInit(const std::string& filePath, int StepCount, bool isGet) {
  _ReqestStepCount->text = std::to_string(StepCount);
  _ItemImage->sprite = game().GetTextureSet().GetItemIcon(filePath);
  viewGetImage(isGet);
}

// The two pictures exclude each other: either the item or the sign that it has been received.
void MonPGetItemIcon::viewGetImage(bool isView) {
  _GetImage->setActive(isView);
  _ItemImage->object().setActive(!isView);
}

void MonPGetItemIcon::ItemGetAnim() {
  // The burst is a copy, so the frame itself stays as it is. Both tweens last equally long and
  // work on the copy, which is destroyed when the scaling ends.
  Object& burst = _FrameImg->clone(&object());
  CanvasGroup& group = burst.add<CanvasGroup>();
  tween(burst, 0.8f, 0, time, [&group](float alpha) { group.alpha = alpha; });
  scaleTo(burst, 4, time).ease(Ease::inQuart).then([&burst] { burst.destroy(); });
  viewGetImage(true);
}

void DayRewardView::show(const StepRewardInfo& info, std::uint32_t countTextcolor,
                         std::uint32_t itemIconColor) {
  _StepCountText->text = std::to_string(info.walk_counts) + "歩";
  _MonsterPointText->text = "+" + std::to_string(info.monp);
  // A mark that gave two kinds of items yields two icons with the same step count.
  for (const auto& [step, items] : info.items)
    for (const auto& item : Net::Api::UserData::convertUserItemFromAPI(items))
      _GetItemIcon.instantiate<StepRewardItemIcon>(_ItemPoint.get())
          .SetInit(step, item, countTextcolor, itemIconColor);
}

void ToDayRewardDialog::SetInit(const StepRewardInfo& info) {
  show(info, 0xFFF1D4, 0x084750);
  // Without items the caption is replaced by an encouraging line and moved to the origin of its
  // parent.
  if (!info.items.empty()) return;
  caption->text = "ごほうびは、もう少し先だよ！";
  caption->object().setLocalPosition({});
}

void PastRewardColumn::SetInit(const StepRewardInfo& info) {
  _DayText->text = slashed(info.date, true);
  show(info, 0x775A40, 0xB19169);
  // Only the height shrinks, as there are no icons to make room for; the width stays.
  if (info.items.empty()) object().setSize({object().size().x, 205});
}

void PastRewardDialog::SetInit(const std::vector<StepRewardInfo>& days) {
  for (const StepRewardInfo& day : days)
    _PastRewardColumn.instantiate<PastRewardColumn>(_PastRewardPoint.get()).SetInit(day);
}

void RuzarOvode_History::SetInit(const OrderedMap<std::string, int>& history) {
  // Separate from the gauge's _StepEndPoint, so a change to one does not reach the other.
  constexpr float fullBar = 20000;
  for (const auto& [day, steps] : history) {
    const auto& column = _Column.instantiate<StepHistoryColumn>(_Content.get());
    column.day->text = slashed(day, false);
    column.steps->text = std::to_string(steps);
    // The right anchor sets the length of the bar: 5000 steps fill a quarter of the width, 30000
    // are held at the full width.
    column.bar->setAnchors({0, 0}, {std::clamp(static_cast<float>(steps) / fullBar, 0.f, 1.f), 1});
  }
}

}  // namespace Orvane
