#pragma once
#include <vector>

#include "game/steps/StepRewards.h"

class UIPageFooter;

namespace Orvane {

// The step counter. It sends the week's steps to the server. Then the gauge runs from the steps counted
// before to today's count, past marks with rewards. A single routine leads from opening to the end, so the
// screen cannot get stuck between two states.
class StepCounterMenu : public Component {
 public:
  using Reply = Net::Api::RuzarovodeSendWalkCountsResponse;

  float _StepEndPoint = 20000;  // steps at the end of the half circle
  Ref<Object> _MeterGage;       // the needle
  Ref<Image> _MeterArc;         // the part of the gauge that the needle has passed
  Ref<Object> _ItemPoint, _ParticlePoint, target, _NextItemFrame, m_bg;
  Template _GetItemIcon, particle, _toDayRewardDialog, _PastRewardDialog, _RuzArOvodeHostory;
  Ref<Text> _NowStepCountText, _GrandTotalText, _NextGiftNameText, _NextGiftStepText, _MonsterPointText;
  Ref<Image> _MonsterPointGage;
  float BG_AddY = 6;  // the background repeats after this distance
  FIELDS(_StepEndPoint, _MeterGage, _MeterArc, _ItemPoint, _ParticlePoint, target, _NextItemFrame, m_bg,
         _GetItemIcon, particle, _toDayRewardDialog, _PastRewardDialog, _RuzArOvodeHostory, _NowStepCountText,
         _GrandTotalText, _NextGiftNameText, _NextGiftStepText, _MonsterPointText, _MonsterPointGage, BG_AddY)

  // Shows this reply, instead of the one that the screen loads in its first frame.
  void SetStart(Reply reply);

 protected:
  void started() override;
  void frame() override;

 private:
  // A mark on the gauge, one for every thousand steps. Some have rewards.
  struct Mark {
    int walkValue;
    std::string giftName;
    std::vector<Ref<MonPGetItemIcon>> icons;
  };
  Step<> loadDeck();
  Step<> present();
  Step<> GageAnim();
  void placeMarks();
  void showSteps(float progress);
  void passMark(const Mark& mark);
  void MonsterPointADD();
  void showMonsterPoints(int points);
  void showNextGift();
  Vec2 pointOf(int steps) const;

  Reply response_;
  std::vector<Mark> marks_;
  int nowMonsterPoint_ = 0;  // the number that is shown
  std::optional<Tween> meter_;
  Ref<UIPageFooter> footer_;
  float nowMoveBgY_ = 0;
};

}  // namespace Orvane
