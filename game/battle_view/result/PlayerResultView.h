#pragma once
#include <optional>
#include <vector>

#include "engine/ui/Slider.h"
#include "game/battle_view/result/ResultPage.h"

namespace Orvane {

// Base class of the pages about the player: a gauge that fills through every level gained, a production for
// the new level, and boxes that open to show the rewards.
class PlayerResultView : public ResultPage {
 public:
  Ref<Object> m_rankWindow, m_rewardWindow, m_boxesParent, m_dialogParent;
  Ref<Text> m_getExp, m_needText, m_needExp, m_playerRank;
  Ref<Slider> m_expSlider;
  Template m_box;
  FIELDS(m_rankWindow, m_rewardWindow, m_boxesParent, m_dialogParent, m_getExp, m_needText, m_needExp,
         m_playerRank, m_expSlider, m_box)

  Step<> show() override;

 protected:
  using BeforeAfter = ResultViewState::BeforeAfter;

  // The experience needed from this level to the next. Nothing on the last level.
  virtual std::optional<int> needExp(int level) const = 0;
  // Shows the new level in an object below m_dialogParent. The page goes on when that object is gone.
  virtual Step<> createLevelUpDialog(BeforeAfter level) = 0;

  void setGauge(const BeforeAfter& exp, const BeforeAfter& level, const char* atMaximum);
  // Puts each reward into a closed box, as long as there is room, and returns the boxes.
  std::vector<Object*> setItems(const ResultViewState::Rewards& rewards);

 private:
  struct Box {
    Ref<Image> lid;
    Ref<Object> reward;
  };
  void showGauge(int level, float exp, const char* atMaximum);
  void fitRewards();  // hides the places that stay empty
  Step<> sliderAnimation();
  Step<> openBoxes();

  BeforeAfter exp_, level_;
  std::vector<Box> m_boxes;
};

}  // namespace Orvane
