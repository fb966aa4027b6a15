#pragma once
#include <optional>
#include <vector>

#include "engine/ui/Slider.h"
#include "game/battle_view/result/ResultPage.h"

namespace Orvane {

// A closed box with a reward inside.
class RewardBox : public Component {
 public:
  Ref<Image> lid;
  Ref<Object> found;  // the mark of a reward for having found the boss
  FIELDS(lid, found)
};

// Base class of the pages about the player: a gauge that fills through every level gained, a production for
// the new level, and boxes that open to show the rewards.
class PlayerResultView : public ResultPage {
 public:
  Ref<Object> m_rankWindow, m_rewardWindow, m_boxesParent, m_dialogParent;
  Ref<Object> m_coins, m_none;  // the coins of a fight, or that there is nothing
  Ref<Text> m_getExp, m_needText, m_needExp, m_playerRank;
  Ref<Slider> m_expSlider;
  Template m_box;
  FIELDS(m_rankWindow, m_rewardWindow, m_boxesParent, m_dialogParent, m_coins, m_none, m_getExp, m_needText,
         m_needExp, m_playerRank, m_expSlider, m_box)

  Step<> show() override;

 protected:
  using BeforeAfter = ResultViewState::BeforeAfter;

  // The experience needed from this level to the next. Nothing on the last level.
  virtual std::optional<int> needExp(int level) const = 0;
  // Shows the new level in an object below m_dialogParent. The page goes on when that object is gone.
  virtual Step<> createLevelUpDialog(BeforeAfter level) = 0;

  void setGauge(const BeforeAfter& exp, const BeforeAfter& level, const char* atMaximum);
  // Puts each reward into a closed box, as long as there is room, and returns the boxes.
  std::vector<RewardBox*> setItems(const ResultViewState::Rewards& rewards);

 private:
  struct Box {
    Ref<RewardBox> closed;
    Ref<Object> reward;
  };
  void showGauge(int level, float exp, const char* atMaximum);
  void fitRewards();  // hides the places that stay empty
  Step<> sliderAnimation();
  Step<> openBoxes();

  BeforeAfter exp_, level_;
  std::vector<Box> boxes_;
};

}  // namespace Orvane
