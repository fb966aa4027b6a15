#pragma once
#include <array>
#include "engine/ui/ScrollRect.h"
#include "game/net/api/TrophyCalls.h"
#include "game/rewards/AchievedItem.h"

// The eight lists of the trophy screen: four categories, each with the trophies still to earn and those
// earned.
class AchieveListManager : public Component {
 public:
  enum AchieveType { MONSTER, BATTLE, EVENT, OTHER };
  using Status = Orvane::Net::Api::TrophyStatus::Response;

  AchieveType m_nowType = MONSTER;
  Template m_noAcievedPrefab, m_AcievedPrefab;
  std::vector<Ref<ScrollRect>> m_noAchievedLists, m_AchievedLists;  // by category
  Ref<Object> m_emptyText;
  FIELDS(m_nowType, m_noAcievedPrefab, m_AcievedPrefab, m_noAchievedLists, m_AchievedLists, m_emptyText)

  // Builds the rows, a few in each frame. `status` must stay valid until the end.
  Step<> CreateTrophyList(const Status* status);
  void ChangeAchieveTab(bool achieved);
  void ChangeAchieveType(AchieveType type);

  int GetNewAchieveCount(AchieveType type) const {
    const auto index = static_cast<std::size_t>(type);
    return index < newTrophyTypeCount_.size() ? newTrophyTypeCount_[index] : 0;
  }
  bool GetNewAchieve() const { return !newRows_.empty(); }
  bool hasRewards() const { return GetNewAchieve() && !newRows_.front()->isReceived(); }
  // Plays the production for the new trophies and lists their rewards, which are already in the present box.
  Step<> ReceiveAllReward();

 private:
  void showList();

  bool achieved_ = false;
  std::array<int, 4> newTrophyTypeCount_{};
  std::vector<Ref<AchievedItem>> newRows_;
};

// The four category buttons, with a badge for the new trophies of each.
class AchieveTypeSwitch : public Component {
 public:
  std::vector<Ref<Object>> m_bOns;  // highlighted buttons, shown for the selected category
  std::vector<Ref<Button>> m_bOffs;
  std::vector<Ref<Text>> m_badges;  // number of new trophies
  Ref<AchieveListManager> m_alManager;
  FIELDS(m_bOns, m_bOffs, m_badges, m_alManager)

  void EnableNewAchieveTypeBadge(bool enable);

 protected:
  void started() override;

 private:
  void ChangeAchieveType(AchieveListManager::AchieveType type);
};
