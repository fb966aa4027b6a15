/*
 * Builds the rows of the trophy screen and switches between its lists. rowsOf() joins the master
 * table with the status from the server, and CreateTrophyList() puts each row into the list for
 * its category and state while noting the new ones. AchieveTypeSwitch passes taps on to the
 * manager and reads its counts for the badges, which are therefore complete only after
 * CreateTrophyList() has ended. ReceiveAllReward() works on the new rows noted there.
 */
#include "game/rewards/AchieveListManager.h"
#include <algorithm>
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/rewards/TrophyDialogs.h"
#include "game/rewards/TrophyProduction.h"
#include "game/ui/dialogs/Awaited.h"

using namespace Orvane;
using AchieveType = AchieveListManager::AchieveType;

COMPONENT(AchieveListManager)
COMPONENT(AchieveTypeSwitch)

namespace {

struct Row {
  const MasterTrophyInfo* trophy;
  AchieveType type;
  int level;  // the level that the player has reached in this group
  bool achieved, isNew;
};

std::optional<AchieveType> categoryOf(const MasterTrophyInfo& trophy) {
  // The table's order differs from the enum's: category 3 is OTHER and 4 is EVENT, so a plain cast
  // would swap them.
  constexpr AchieveType types[] = {AchieveType::MONSTER, AchieveType::BATTLE, AchieveType::OTHER,
                                   AchieveType::EVENT};
  if (trophy.TrophyCategory < 1 || trophy.TrophyCategory > 4) return {};
  return types[trophy.TrophyCategory - 1];
}

// The rows of all lists, new trophies first. Of the trophies still to earn, a group shows only the next one,
// unless the table says that all are shown.
std::vector<Row> rowsOf(const AchieveListManager::Status& status) {
  const auto has = [](const std::vector<std::int64_t>& ids, const MasterTrophyInfo* trophy) {
    return std::ranges::find(ids, trophy->TrophyID) != ids.end();
  };
  std::vector<Row> rows;
  for (const auto& [id, records] : *game().master.dicTrophyInfo) {
    const auto* group = status.trophy_group_list.get(id);
    if (!group) continue;
    std::vector<const MasterTrophyInfo*> steps;
    for (const MasterTrophyInfo& record : records) steps.push_back(&record);
    // With levels ascending, the first unearned trophy met below is the next one to earn.
    std::ranges::stable_sort(steps, {}, &MasterTrophyInfo::TrophyLevel);
    bool next = true;
    for (const MasterTrophyInfo* trophy : steps) {
      const bool achieved = trophy->TrophyLevel <= group->now_level;
      // The level alone is not enough: the server must also name the trophy in the matching id
      // list.
      if (!has(achieved ? group->achieved_trophy_ids : group->notachieved_trophy_ids, trophy)) continue;
      // The order of the tests matters: earned trophies must not use up `next`, and the first
      // unearned one must clear it whatever its Display. At level 2, step 3 is listed, and step 4
      // only if its Display is not 0.
      if (!achieved && !std::exchange(next, false) && trophy->Display == 0) continue;
      if (const auto type = categoryOf(*trophy))
        rows.push_back(
            {trophy, *type, group->now_level, achieved, achieved && has(status.new_trophy, trophy)});
    }
  }
  // Being stable, this keeps the table's order among the new rows and among the others.
  std::ranges::stable_partition(rows, &Row::isNew);
  return rows;
}

}  // namespace

Step<> AchieveListManager::CreateTrophyList(const Status* status) {
  constexpr int InstanceLimit_of_Frame = 10;
  // Nothing is cleared beforehand, so a second run would add the same rows and counts again.
  const std::vector<Row> rows = rowsOf(*status);
  int made = 0;
  for (const Row& row : rows) {
    const ScrollRect& list = *(row.achieved ? m_AchievedLists : m_noAchievedLists).at(row.type);
    auto& item =
        (row.achieved ? m_AcievedPrefab : m_noAcievedPrefab).instantiate<AchievedItem>(list.content.get());
    item.SetAchieveData(row.achieved, *row.trophy, row.level, row.isNew);
    if (row.isNew) {
      ++newTrophyTypeCount_.at(row.type);
      newRows_.push_back(item);
    }
    if (++made > InstanceLimit_of_Frame) {
      made = 0;
      // Spreads a long list over several frames so that no single one stalls.
      co_await nextFrame();
    }
  }
  // Whether the empty text shows depends on the rows, so this is decided again once all exist.
  showList();
}

void AchieveListManager::ChangeAchieveTab(bool achieved) {
  achieved_ = achieved;
  showList();
}

void AchieveListManager::ChangeAchieveType(AchieveType type) {
  m_nowType = type;
  showList();
}

void AchieveListManager::showList() {
  const Ref<ScrollRect> shown = (achieved_ ? m_AchievedLists : m_noAchievedLists).at(m_nowType);
  // Goes through both tabs, so exactly one list stays active whichever of tab or category has
  // changed.
  for (const auto* lists : {&m_noAchievedLists, &m_AchievedLists})
    for (const Ref<ScrollRect>& list : *lists) list->object().setActive(list == shown);
  m_emptyText->setActive(shown->content->children().empty());
}

Step<> AchieveListManager::ReceiveAllReward() {
  std::int64_t best = 0;
  std::vector<TrophyReward> rewards;
  for (const Ref<AchievedItem>& row : newRows_) {
    // The highest trophy id among the new rows decides the grade of the production.
    best = std::max(best, row->trophy->TrophyID);
    rewards.push_back(TrophyReward::of(*row->trophy));
    // Marked before the first wait, so hasRewards() is already false while the production plays.
    row->SetStatusReceived(true);
  }
  co_await TrophyProduction::Create(TrophyProduction::gradeOf(best));
  const bool toPresents = co_await showTrophyRewards(std::move(rewards));
  if (toPresents) game().setUITransition(MENUTYPE::PRESENT);
}

// --- the category buttons

void AchieveTypeSwitch::started() {
  for (std::size_t i = 0; i < m_bOffs.size(); ++i)
    m_bOffs[i]->onClick.add(*this, [this, i] {
      playSE(tapSound);
      // The position of a button is its category, so the buttons must be in the enum's order.
      ChangeAchieveType(static_cast<AchieveType>(i));
    });
}

void AchieveTypeSwitch::ChangeAchieveType(AchieveType type) {
  m_alManager->ChangeAchieveType(type);
  for (std::size_t i = 0; i < m_bOffs.size(); ++i) {
    // Each button needs its highlighted partner at the same index; at() throws if there are fewer.
    m_bOns.at(i)->setActive(i == type);
    m_bOffs[i]->object().setActive(i != type);
  }
}

void AchieveTypeSwitch::EnableNewAchieveTypeBadge(bool enable) {
  for (std::size_t i = 0; i < m_badges.size(); ++i) {
    const int count = m_alManager->GetNewAchieveCount(static_cast<AchieveType>(i));
    m_badges[i]->text = std::to_string(count);
    // Switches the text's parent, so the whole badge disappears with a count of 0.
    m_badges[i]->object().parent()->setActive(enable && count > 0);
  }
}
