#pragma once
#include <vector>

#include "game/steps/StepRewards.h"

class UIPageFooter;

namespace Orvane {

// The step counter: reports the week's steps, then lets the gauge run from what was collected before to today's
// count, past the marks and their rewards. One routine leads from opening to rest, so no state lacks a way on.
class StepCounterMenu : public Component {
 public:
  using Reply = Net::Api::RuzarovodeSendWalkCountsResponse;

  float _StepEndPoint = 20000;  // steps at the end of the half circle
  Ref<Object> _MeterGage;       // the needle
  Ref<Image> _MeterArc;         // what it has passed
  Ref<Object> _ItemPoint, _ParticlePoint, target, _NextItemFrame, m_bg;
  Template _GetItemIcon, particle, _toDayRewardDialog, _PastRewardDialog, _RuzArOvodeHostory;
  Ref<Text> _NowStepCountText, _GrandTotalText, _NextGiftNameText, _NextGiftStepText, _MonsterPointText;
  Ref<Image> _MonsterPointGage;
  float BG_AddY = 6;  // after which the background repeats itself
  FIELDS(_StepEndPoint, _MeterGage, _MeterArc, _ItemPoint, _ParticlePoint, target, _NextItemFrame, m_bg,
         _GetItemIcon, particle, _toDayRewardDialog, _PastRewardDialog, _RuzArOvodeHostory, _NowStepCountText,
         _GrandTotalText, _NextGiftNameText, _NextGiftStepText, _MonsterPointText, _MonsterPointGage, BG_AddY)

  // Shows a reply, in place of the one that it would ask for when it starts.
  void SetStart(Reply reply);

 protected:
  void started() override;
  void frame() override;

 private:
  // Every thousand steps; some have rewards.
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

  Reply loadresponse;
  std::vector<Mark> marks_;
  int _NowMonsterPoint = 0;  // as shown
  std::optional<Tween> meter_;
  Ref<UIPageFooter> pgfooter;
  float m_nowMoveBgY = 0;
};

}  // namespace Orvane
