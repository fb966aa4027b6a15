/*
 * Loads the portal boss fights, shows running and ended ones in two lists, and collects waiting
 * rewards. Initialize() passes the reply to show(), and each BossRow then calls back into its list
 * for the time format, the end of the fight and the extra details. The two subclasses answer these
 * calls differently, so a change to a row's look may belong here and not in BossRow. Opening the
 * right list while the badge is on starts takeRewards(), and PortalBossBonus shows what came in.
 */
#include "game/portal/boss/FightLists.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/map/MapController.h"
#include "game/portal/boss/BossRow.h"
#include "game/portal/lists/RowList.h"
#include "game/portal/world/PortalUtils.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/icons/RewardItemIcon.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/widgets/UINumber.h"

namespace Orvane {

using namespace Net::Api;

Step<> FightList::Initialize() {
  const auto call = send<GetPortalBossList>(nullptr);
  co_await replyTo(call);
  object().get<UIController>().startFadeIn();
  if (!call->GetResponse().success) {
    // The error may be answered after this screen has gone, so the way back is guarded by
    // whileAlive().
    AppManager::getInstance().checkError(whileAlive([this] { OnBackButtonClick(); }), {},
                                         &call->GetResponse());
    co_return;
  }
  // The base version is called on purpose: the override would play the tap sound and could request
  // the rewards.
  ListView::OnViewChange(true);
  show(call->GetResponse());
  m_badge->setActive(game().commonEventInfo.checkFlag(CommonEventInfo::fNotReceivedPortalBossRewards));
  game().footerMenu->updateBadge(false);
}

void FightList::show(const GetPortalBossListResponse& fights) {
  const auto fill = [this](Object& frame, const std::vector<Detail>& list) {
    // Captures a copy of the list, so filling a row does not depend on the reply still being
    // there.
    frame.get<RowList>().fill(list.size(), [this, list](Object& row, std::size_t i) {
      // The row keeps a reference to this list and asks it for the time in each frame while the
      // fight runs.
      row.get<BossRow>().setData(list[i], *this);
    });
  };
  fill(*LeftFrame, fights.battle_bosslist);
  fill(*RightFrame, fights.finish_bosslist);
}

std::string FightList::ago(std::int64_t seconds) const {
  // Whole units, rounded down: 90000 seconds give 1 day, 7300 give 2 hours and 59 give 0 minutes.
  // A negative age, possible when the clocks differ, counts as 0.
  if (seconds >= 86400) return fmt::format("{}日前", seconds / 86400);
  if (seconds >= 3600) return fmt::format("{}時間前", seconds / 3600);
  return fmt::format("{}分前", std::max<std::int64_t>(seconds, 0) / 60);
}

void FightList::OnViewChange(bool left) {
  playSE(tapSound);
  ListView::OnViewChange(left);
  // takeRewards() hides the badge once it succeeds, so the request is not repeated at every
  // switch.
  if (!left && m_badge->activeSelf()) run(takeRewards());
}

// The request itself credits the rewards to the player, so it is sent only when the player opens the list to
// see them.
Step<> FightList::takeRewards() {
  const auto call = send<GetPortalBattleRewards>(nullptr, 0);
  co_await replyTo(call);
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    // Leaves the badge on, so that opening the right list again makes another attempt.
    AppManager::getInstance().checkError({}, {}, &reply);
    co_return;
  }
  m_badge->setActive(false);
  // Must come before the header and the badge are refreshed, or they would show the old state.
  reply.updated.apply();
  game().updateUIHeader();
  game().footerMenu->updateBadge(false);
  if (reply.hasRewards()) PortalBossBonus::Create(reply);
}

void FightList::OnBackButtonClick() { game().footerMenu->returnToMainScene(); }

namespace {

// As the map measures it, so that a boss in the east is no farther away than one in the north.
float metresTo(const PortalData2::PortalInfo2& portal) {
  // Without a map there is nothing to measure with, and the distance is given as 0.
  if (!MapController::instance) return 0;
  const GeoPos place{portal.latitude, portal.longitude};
  // Measured from the centre of the map, in the map's local units, which pixelDistance turns into
  // metres.
  return MapController::CoordToLocal(place, MapController::instance->GetMapCenterCoord()).length() *
         MapController::pixelDistance;
}

std::string inGold(const std::string& number) { return "<color=#ffc000ff>" + number + "</color>"; }

// The list opened from the map's bar and from the home: who needs help, and how many players are fighting.
class UIReliefList : public FightList {
 public:
  Ref<Text> m_haveMoney;
  FIELDS_OF(FightList, m_haveMoney)

 protected:
  void frame() override { m_haveMoney->text = UINumber::grouped(game().user->money); }

 private:
  // At exactly 0 seconds this list still counts the fight as running and shows "00:00".
  // PortalBossInfoList already counts it as over.
  bool isOver(std::int64_t secondsLeft) const override { return secondsLeft < 0; }
  std::string timeLeft(std::int64_t seconds) const override {
    // Minutes are not split into hours: 125 seconds give "02:05" and 3725 give "62:05".
    return isOver(seconds) ? "終了" : fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
  }
  std::string ago(std::int64_t seconds) const override {
    // Adds seconds below one minute, where the base version would say 0 minutes: 45 seconds stay
    // 45 seconds.
    return seconds >= 60 ? FightList::ago(seconds)
                         : fmt::format("{}秒前", std::max<std::int64_t>(seconds, 0));
  }
  void describe(BossRow& row, const Detail& fight) const override {
    const std::string& prefecture = fight.boss_info.portal_info.prefecture;
    row.place->text = prefecture.empty() ? "不明" : prefecture;
    // The level is written on the boss's cell, which is missing when the master tables have no
    // picture.
    if (row.icon()) row.icon()->TextSet(std::to_string(fight.boss_info.boss_level), true);
    // Only for running fights; for ended ones the note is left as it is.
    if (!fight.boss_stat.finished)
      row.setNote("person", std::to_string(fight.boss_stat.battlers.size()) + "/9");
  }
};

// The list opened from the portal menu: how far away the bosses are, and how much the player has contributed.
class PortalBossInfoList : public FightList {
  bool isOver(std::int64_t secondsLeft) const override { return secondsLeft <= 0; }
  std::string timeLeft(std::int64_t seconds) const override {
    // The minutes have no leading zero here: 125 seconds give "2:05".
    return isOver(seconds) ? "00:00" : fmt::format("{}:{:02}", seconds / 60, seconds % 60);
  }
  void describe(BossRow& row, const Detail& fight) const override {
    const auto distance = PortalUtils::GetDistanceData(metresTo(fight.boss_info.portal_info));
    row.place->text = inGold(distance.number()) + distance.unit;
    if (row.icon()) row.icon()->SetRarity(row.icon()->_Info->rare);
    // The button opens a text that is read from the icon's monster, so it must stay off without an
    // icon.
    row.description->setActive(row.icon() != nullptr);
    const auto& stat = fight.boss_stat;
    // A running fight shows by an icon whether the player takes part; an ended one shows the
    // points in the note instead.
    if (!stat.finished) {
      row.joinTypeIcon->object().setActive(true);
      row.joinTypeIcon->sprite = game().GetTextureSet().GetPortalElement(
          stat.is_helped ? "icon_participation" : "icon_non_participation");
      row.joinTypeIcon->setNativeSize();
      return;
    }
    // Stays 0 if the player is not in the list of helpers.
    int points = 0;
    for (const auto& helper : stat.helpers)
      if (helper.user_id == game().user->userInfo.userID) points = helper.contribution;
    row.setNote("star", inGold(std::to_string(points)) + "pt");
  }
};

// The body of the dialog with the rewards.
class PortalBossBonusList : public Component {
 public:
  // Each section's rows are inserted before its note.
  Ref<Object> noFinderReward, noContributionReward, noDropReward;
  Template rewardItemElement;
  FIELDS(noFinderReward, noContributionReward, noDropReward, rewardItemElement)

  void fill(Object& emptyNote, const std::vector<RewardData::RewardItem>& rewards) const {
    emptyNote.setActive(rewards.empty());
    OrderedMap<std::string, UserItem> sums;  // several fights can bring the same item
    for (const auto& item : rewards) {
      // An entry without item data has no id to add it up under and no name to show, so it is
      // passed over.
      if (!item.reward.itemInfo) continue;
      UserItem& sum = sums[item.reward.itemInfo->itemID];
      // The value starts at 0 for a new id, so 3 and 5 of one item end as one row with "×8".
      sum.itemInfo = item.reward.itemInfo, sum.value += item.reward.value;
    }
    for (const auto& [id, sum] : sums) {
      Object& row = rewardItemElement.instantiate(emptyNote.parent());
      // The row takes the note's place and the note moves down by one, so the next row lands after
      // this one.
      row.setSiblingIndex(emptyNote.siblingIndex());
      // The icon is always given the amount 1, as the sum stands in the text beside it.
      row.findInChildren<RewardItemIcon>(true)->SetItemData(id, 1);
      row.findInChildren<Text>(true)->text = sum.itemInfo->itemName() + " ×" + std::to_string(sum.value);
    }
  }

  void onTrasitionPresent() {
    // The dialog is closed first, as if by its OK button, and then the screen changes.
    object().findInParents<UIDialog>()->InvokeOKButton();
    game().setUITransition(MENUTYPE::PRESENT);
  }
  void operations(Operations& list) override { OPERATION(onTrasitionPresent) }
};

}  // namespace

COMPONENT(UIReliefList)
COMPONENT(PortalBossInfoList)
COMPONENT(PortalBossBonusList)

void PortalBossBonus::Create(const GetPortalBattleRewardsResponse& response) {
  Dialog dialog(UIDialog::LARGE);
  dialog.head("ボスの報酬").body(Template("Prefabs/UI/PortalDetail/PortalBossBonus")).close().open();
  // openedBody() is usable only after open(), so the three sections are filled last.
  const auto& list = dialog.openedBody()->get<PortalBossBonusList>();
  list.fill(*list.noFinderReward, response.reward_finder);
  list.fill(*list.noContributionReward, response.reward_attack);
  list.fill(*list.noDropReward, response.reward_drop);
}

}  // namespace Orvane
