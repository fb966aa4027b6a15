/*
 * Fills the rows that describe trophies. TrophyReward::of() resolves a trophy's reward through the
 * master tables, and text() formats it. AchievedItem first lets its base class fill the common
 * part, then sets either the badge and received mark of an earned trophy or the progress of one
 * still to earn.
 */
#include "game/rewards/AchievedItem.h"
#include <fmt/format.h>
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/ui/texts/Wording.h"

using namespace Orvane;

COMPONENT(TrophyRewardItem)
COMPONENT(AchievedItem)

namespace {

// For example "1/7 9:05まで"; empty when the text in the table is no date.
std::string deadlineOf(const MasterTrophyInfo& trophy) {
  DateTime end;
  if (trophy.ToDate.empty() || !TextForm<DateTime>::parse(end, trophy.ToDate)) return "";
  end = Util::fromJapan(end);
  // Cutting at midnight leaves the time of day as the remainder, which gives hours and minutes.
  const auto day = std::chrono::floor<std::chrono::days>(end);
  const std::chrono::year_month_day date(day);
  const std::chrono::hh_mm_ss time(end - day);
  return fmt::format("{}/{} {}:{:02}まで", static_cast<unsigned>(date.month()),
                     static_cast<unsigned>(date.day()), time.hours().count(), time.minutes().count());
}

}  // namespace

TrophyReward TrophyReward::of(const MasterTrophyInfo& trophy) {
  const MasterGameInfo& master = game().master;
  const MasterTrophyRewardInfo* reward = master.getTrophyRewardInfo(trophy.DropID);
  // Without a record the reward has no name and a count of 0.
  if (!reward) return {};
  if (reward->isPassiveSkill()) {
    const MasterPassiveSkillInfo* skill = master.getPassiveSkillInfo(reward->ItemID, 1);
    // The text of a skill is in its effect record, reached through the skill. The count stays 0,
    // which text() takes as "no count".
    const MasterPassiveSkillStateInfo* effect =
        skill ? master.getPassiveSkillStateInfo(skill->skillEffectID) : nullptr;
    return {effect ? effect->desc : ""};
  }
  const std::string id = std::to_string(reward->ItemID);
  if (reward->ItemCategory == static_cast<int>(ITEMTYPE::MONSTER)) {
    const MonsterInfo* monster = master.getMonsterInfo(id);
    return {monster ? monster->name : "モンスター", reward->Num, true};
  }
  const ItemInfo* item = master.getItemInfo(id);
  return {item ? item->itemNamePrintable : "null", reward->Num};
}

std::string TrophyReward::text() const {
  // Only one part is gold: the name when there is no count, otherwise the suffix, such as " ×3".
  return count == 0 ? inGold(name) : name + inGold(" ×" + std::to_string(count));
}

void showTrophyRank(Object& icons, int rank) {
  constexpr const char* names[] = {"bronze", "silver", "gold", "event"};
  // Icons are matched by object name; a rank outside 1 to 4 hides them all.
  for (const auto& icon : icons.children())
    icon->setActive(rank >= 1 && rank <= 4 && icon->name == names[rank - 1]);
}

// The reward's box is anchored to the row and grows with it.
void TrophyRewardItem::SetAchieveData(const MasterTrophyInfo& info) {
  constexpr float addHeight = 25;
  m_achieveDesc->text = withLineBreaks(info.Desc);
  m_rewardText->text = TrophyReward::of(info).text();
  showTrophyRank(*m_trophyIcons, info.TrophyRank);
  if (info.Title.empty()) return;
  m_rewardTitleText->text = "「" + info.Title + "」";
  // Adds to the present size, so filling a row twice would make it grow twice.
  object().setSize(object().size() + Vec2{0, addHeight});
}

void AchievedItem::SetAchieveData(bool achievement, const MasterTrophyInfo& info, int now_level,
                                  bool is_newAchieve) {
  // Only the address is kept, so the record must outlive the row; ReceiveAllReward() reads it
  // later.
  trophy = &info;
  TrophyRewardItem::SetAchieveData(info);
  if (achievement) {
    m_newBadge->setActive(is_newAchieve);
    // An earned trophy that isn't new counts as received.
    SetStatusReceived(!is_newAchieve);
    return;
  }
  if (info.DateFlg != 0) m_remaining->text = deadlineOf(info);
  m_progressNum->text = std::to_string(now_level) + "/" + std::to_string(info.TrophyLevel);
  // The casts avoid integer division, and a level of 0 is raised to 1 as divisor. Level 2 of 5
  // fills 0.4 of the bar.
  m_progressBar->set(static_cast<float>(now_level) / static_cast<float>(std::max(info.TrophyLevel, 1)));
}
