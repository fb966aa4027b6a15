/*
 * Loads the portal boss fights and shows them in two lists, the running ones on the left and the
 * ended ones on the right. Initialize() fetches them for show(), which fills each row and lets the
 * subclass add its own words through describe(). Switching to the right list while the badge is on
 * starts takeRewards(), whose reply updates the player's data and may open a dialog with the
 * rewards added up by item.
 */
#include "game/portal/FightLists.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/portal/BossRow.h"
#include "game/portal/PortalUtils.h"
#include "game/portal/RowList.h"
#include "game/ui/Connecting_Anim.h"
#include "game/ui/FooterMenu.h"
#include "game/ui/RewardItemIcon.h"
#include "game/ui/UIController.h"
#include "game/ui/UIDialog.h"
#include "game/ui/UINumber.h"

namespace Orvane {

using namespace Net::Api;

Step<> FightList::Initialize() {
  const auto call = send<GetPortalBossList>(nullptr);
  {
    // The block limits the life of `busy` to the wait, so it is gone before the screen fades in.
    const Connecting busy;
    co_await *call;
  }
  object().get<UIController>().startFadeIn();
  if (!call->GetResponse().success) {
    // The way back is wrapped in whileAlive() because the error may be answered after this screen
    // has gone.
    AppManager::getInstance().checkError(whileAlive([this] { OnBackButtonClick(); }), {},
                                         &call->GetResponse());
    co_return;
  }
  // Calls the base version directly, so opening the screen neither plays the tap sound nor asks
  // for rewards.
  ListView::OnViewChange(true);
  show(call->GetResponse());
  m_badge->setActive(game().commonEventInfo.checkFlag(CommonEventInfo::fNotReceivedPortalBossRewards));
  game().footerMenu->updateBadge(false);
}

void FightList::show(const GetPortalBossListResponse& fights) {
  const auto fill = [this](Object& frame, const std::vector<Detail>& list) {
    // The list is captured by value, so the function does not depend on the reply staying alive.
    frame.get<RowList>().fill(list.size(), [this, list](Object& row, std::size_t i) {
      row.get<BossRow>().setData(list[i]);
      // Runs after setData(), so the subclass has the last word on what the row shows.
      describe(row.get<BossRow>(), list[i]);
    });
  };
  fill(*LeftFrame, fights.battle_bosslist);
  fill(*RightFrame, fights.finish_bosslist);
}

void FightList::OnViewChange(bool left) {
  playSE(tapSound);
  ListView::OnViewChange(left);
  // The badge doubles as the mark that rewards are waiting. takeRewards() hides it, so later
  // switches send no further request.
  if (!left && m_badge->activeSelf()) run(takeRewards());
}

// Asking for them books them, so they are asked for only when the player is there to see them.
Step<> FightList::takeRewards() {
  const auto call = send<GetPortalBattleRewards>(nullptr, 0);
  {
    const Connecting busy;
    co_await *call;
  }
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    // The badge stays on after a failure, so the next switch to the right list asks again.
    AppManager::getInstance().checkError({}, {}, &reply);
    co_return;
  }
  m_badge->setActive(false);
  // The new data must be in place before the header and the footer's badge are refreshed.
  reply.updated.apply();
  game().updateUIHeader();
  game().footerMenu->updateBadge(false);
  if (reply.hasRewards()) PortalBossBonus::Create(reply);
}

void FightList::OnBackButtonClick() { game().footerMenu->returnToMainScene(); }

namespace {

// From the map's bar and from home: who needs help, and how many are there already.
class UIReliefList : public FightList {
 public:
  Ref<Text> m_haveMoney;
  FIELDS_OF(FightList, m_haveMoney)

 protected:
  void frame() override { m_haveMoney->text = UINumber::grouped(game().user->money); }

 private:
  void describe(BossRow& row, const Detail& fight) const override {
    const std::string& prefecture = fight.boss_info.portal_info.prefecture;
    row.place->text = prefecture.empty() ? "不明" : prefecture;
    // With three fighters the note reads "3/9". An ended fight gets no note here.
    if (!fight.boss_stat.finished) row.note->text = std::to_string(fight.boss_stat.battlers.size()) + "/9";
  }
};

// From the portal menu: how far away they are, and what the player has given.
class PortalBossInfoList : public FightList {
  void describe(BossRow& row, const Detail& fight) const override {
    const auto distance = PortalUtils::GetDistanceData(PortalUtils::metresTo(fight.boss_info.portal_info));
    row.place->text = distance.number() + distance.unit;
    // Stays 0 when the player is not among the helpers.
    int points = 0;
    for (const auto& helper : fight.boss_stat.helpers)
      if (helper.user_id == game().user->userInfo.userID) points = helper.contribution;
    // An ended fight shows the points, a running one only whether the player takes part.
    row.note->text = fight.boss_stat.finished    ? UINumber::grouped(points) + "pt"
                     : fight.boss_stat.is_helped ? "参加"
                                                 : "未参加";
  }
};

class PortalBossBonusList : public Component {
 public:
  Ref<Object> noFinderReward, noContributionReward, noDropReward;  // the rows of a section stand before these
  Template rewardItemElement;
  FIELDS(noFinderReward, noContributionReward, noDropReward, rewardItemElement)

  void fill(Object& emptyNote, const std::vector<RewardData::RewardItem>& rewards) const {
    // Shows the note only when the section has no rewards.
    emptyNote.setActive(rewards.empty());
    OrderedMap<std::string, UserItem> sums;  // several fights give the same things
    for (const auto& item : rewards) {
      if (!item.reward.itemInfo) continue;
      // A new entry starts with the value 0. Two fights that give 3 and 5 of one item make a
      // single row with "×8".
      UserItem& sum = sums[item.reward.itemInfo->itemID];
      sum.itemInfo = item.reward.itemInfo, sum.value += item.reward.value;
    }
    for (const auto& [id, sum] : sums) {
      Object& row = rewardItemElement.instantiate(emptyNote.parent());
      // Taking the note's index puts the row just before it and pushes the note down, so the rows
      // keep the order of `sums`.
      row.setSiblingIndex(emptyNote.siblingIndex());
      row.findInChildren<RewardItemIcon>(true)->SetItemData(id, 1);
      row.findInChildren<Text>(true)->text = sum.itemInfo->itemName() + " ×" + std::to_string(sum.value);
    }
  }

  void onTrasitionPresent() {
    // Closes the reward dialog through its OK button before the change to the presents screen.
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
  // The body exists only once the dialog is open, so the sections are filled after open().
  const auto& list = dialog.openedBody()->get<PortalBossBonusList>();
  list.fill(*list.noFinderReward, response.reward_finder);
  list.fill(*list.noContributionReward, response.reward_attack);
  list.fill(*list.noDropReward, response.reward_drop);
}

}  // namespace Orvane
