/*
 * Provides three trophy dialogs: the rewards of new trophies, the number of trophies by rank, and
 * a list of rewards to confirm. Each function loads its body from the trophy bundle, opens a
 * dialog around it, fills the component in the opened body and waits for the answer. If the body
 * is missing no dialog opens and the wait is given null. The parameters are taken by value because
 * the coroutines use them only after the first wait.
 */
#include "game/rewards/TrophyDialogs.h"
#include <array>
#include "game/core/GameManager.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/widgets/CountLine.h"

using namespace Orvane;

namespace {

// The body of showNewTrophies().
class TrophyRewardResult : public Component {
 public:
  Template m_rewardElementPrefab;
  Ref<Object> m_content, m_monsterGetText;
  FIELDS(m_rewardElementPrefab, m_content, m_monsterGetText)

  void SetRewardTrophyIDs(const std::vector<std::int64_t>& trophy_ids) {
    for (const std::int64_t id : trophy_ids) {
      const MasterTrophyInfo* trophy = game().master.getTrophyIDInfo(id);
      // An id that the master tables lack gives no row.
      if (!trophy) continue;
      m_rewardElementPrefab.instantiate<TrophyRewardItem>(m_content.get()).SetAchieveData(*trophy);
      // Only ever switched on, so a single monster among the rewards is enough to show the text.
      if (TrophyReward::of(*trophy).isMonster) m_monsterGetText->setActive(true);
    }
  }
};

// A row of showTrophyCounts(): the number of trophies of one rank.
class TrophyTypeCountItem : public Component {
 public:
  Ref<Object> m_trophyIcons;
  Ref<Text> m_countText, m_trophyTypeNameText;
  FIELDS(m_trophyIcons, m_countText, m_trophyTypeNameText)

  void SetData(int rank, const char* name, int count) {
    showTrophyRank(*m_trophyIcons, rank);
    m_trophyTypeNameText->text = name;
    m_countText->text = std::to_string(count);
  }
};

// The body of showTrophyCounts().
class TrophyCountList : public Component {
 public:
  Template m_itemPrefab;
  Ref<Object> m_content, m_noneText;
  FIELDS(m_itemPrefab, m_content, m_noneText)

  void SetTrophyIDs(const std::vector<std::int64_t>& trophy_ids) {
    // The place of a name in the list below is its rank, from 1 for bronze to 4 for event
    // trophies, so reordering the names would mislabel the counts.
    int rank = 0;
    for (const char* name : {"銅のトロフィー", "銀のトロフィー", "金のトロフィー", "イベントトロフィー"}) {
      ++rank;
      int count = 0;
      // The comparison adds 1 or 0. Trophies of ranks 2, 1 and 2 give a bronze row with 1 and a
      // silver row with 2, and no row for the other ranks.
      for (const std::int64_t id : trophy_ids)
        if (const MasterTrophyInfo* trophy = game().master.getTrophyIDInfo(id))
          count += trophy->TrophyRank == rank;
      if (count > 0)
        m_itemPrefab.instantiate<TrophyTypeCountItem>(m_content.get()).SetData(rank, name, count);
    }
    // Judged by the rows and not by the ids, so the text also appears when none of the ids is
    // known.
    m_noneText->setActive(m_content->children().empty());
  }
};

// The body of showTrophyRewards().
class AchieveRewardDialog_Multi : public Component {
 public:
  Template receivedItem_Prefab;
  Ref<Object> content;
  FIELDS(receivedItem_Prefab, content)

  // `itemNum` 0: shows no count, as for passive skills.
  void AddReceivedItem(const std::string& itemName, int itemNum) {
    // Without a count the number is an empty text, but the line is still added.
    CountLine::add(receivedItem_Prefab, *content, itemName, itemNum > 0 ? "×" + std::to_string(itemNum) : "");
  }
};

}  // namespace

COMPONENT(TrophyRewardResult)
COMPONENT(TrophyTypeCountItem)
COMPONENT(TrophyCountList)
COMPONENT(AchieveRewardDialog_Multi)

Step<> showNewTrophies(std::vector<std::int64_t> trophy_ids) {
  const Template body = co_await bundleAsset("ui/trophy", "TrophyRewardResult");
  Dialog dialog(UIDialog::LARGE);
  const Ref<UIDialog> open = body ? dialog.head("トロフィー獲得報酬").body(body).open() : nullptr;
  // The body exists only once the dialog is open, so it is filled after open().
  if (open) dialog.openedBody()->get<TrophyRewardResult>().SetRewardTrophyIDs(trophy_ids);
  co_await answerTo(open);
}

Step<> showTrophyCounts(std::vector<std::int64_t> trophy_ids) {
  const Template body = co_await bundleAsset("ui/trophy", "TrophyCountList");
  Dialog dialog(UIDialog::MEDIUM);
  const Ref<UIDialog> open = body ? dialog.head("獲得トロフィー").body(body).open() : nullptr;
  if (open) dialog.openedBody()->get<TrophyCountList>().SetTrophyIDs(trophy_ids);
  co_await answerTo(open);
}

Step<bool> showTrophyRewards(std::vector<TrophyReward> rewards) {
  const Template body = co_await bundleAsset("ui/trophy", "AchieveRewardDialog_Multi");
  Dialog dialog(UIDialog::MEDIUM);
  dialog.head("トロフィー報酬").body(body, true).ok(UIPageFooter::ENTER).cancel(UIPageFooter::CANCEL);
  // The dialog is set up above in any case but opened only when its body was loaded.
  const Ref<UIDialog> open = body ? dialog.open() : nullptr;
  if (open)
    for (const TrophyReward& reward : rewards)
      dialog.openedBody()->get<AchieveRewardDialog_Multi>().AddReceivedItem(reward.name, reward.count);
  // Passes the player's choice between the two buttons back to the caller; nothing is claimed
  // here.
  co_return co_await answerTo(open);
}
