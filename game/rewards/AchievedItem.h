#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "game/base/Engine.h"
#include "game/data/master/ShopMasters.h"

// The reward of a trophy. A passive skill has no count.
struct TrophyReward {
  std::string name;
  int count = 0;
  bool isMonster = false;

  static TrophyReward of(const Orvane::MasterTrophyInfo& trophy);
  std::string text() const;
};

// Shows only the child that belongs to the rank: "bronze", "silver", "gold" or "event".
void showTrophyRank(Object& icons, int rank);

// A row that describes a trophy and its reward.
class TrophyRewardItem : public Component {
 public:
  Ref<Text> m_achieveDesc, m_rewardText, m_rewardTitleText;
  Ref<Object> m_trophyIcons;
  FIELDS(m_achieveDesc, m_rewardText, m_rewardTitleText, m_trophyIcons)

  void SetAchieveData(const Orvane::MasterTrophyInfo& info);
};

// A row in the lists of trophies: shows the player's progress, or whether an earned trophy is new.
class AchievedItem : public TrophyRewardItem {
 public:
  Ref<Text> m_remaining, m_progressNum;  // only for trophies still to earn
  Ref<Slider> m_progressBar;
  Ref<Object> m_rewardReceieved, m_newBadge;  // only for earned trophies
  FIELDS_OF(TrophyRewardItem, m_remaining, m_progressNum, m_progressBar, m_rewardReceieved, m_newBadge)

  const Orvane::MasterTrophyInfo* trophy = nullptr;

  void SetAchieveData(bool achievement, const Orvane::MasterTrophyInfo& info, int now_level,
                      bool is_newAchieve);
  void SetStatusReceived(bool status) { m_rewardReceieved->setActive(status); }
  bool isReceived() const { return m_rewardReceieved->activeSelf(); }
};
